import { useEffect, useEffectEvent, useRef } from 'react';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { lookAfter } from './leftTickets';

const isStarted = ({ items }: KdsOrder) => items.some(({ kdsStatus }) => kdsStatus !== 'PENDING');

/** Finds out which of a station's tickets leave its board with a dish begun. */
export function useTicketsLeaving(screenId: string, orders: readonly KdsOrder[]) {
  const shown = useRef({ screenId, orders });
  const compare = useEffectEvent(() => {
    const before = shown.current;
    shown.current = { screenId, orders };
    if (before.screenId !== screenId) return;
    const ids = new Set(orders.map(({ orderId }) => orderId));
    for (const ticket of before.orders) {
      if (!ids.has(ticket.orderId) && isStarted(ticket)) lookAfter(ticket);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tickets are compared inside.
  useEffect(() => compare(), [screenId, orders]);
}
