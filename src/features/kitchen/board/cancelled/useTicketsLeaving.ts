import { useEffect, useEffectEvent, useRef } from 'react';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { isBegun, lookAfter } from './leftTickets';

type Board = {
  orders: readonly KdsOrder[];
  /** Cooks see it without the server, and no press on it counts: any of its dishes may be begun. */
  isOutdated: boolean;
};

/** Finds out which of a station's tickets leave its board while somebody may be at work on them. */
export function useTicketsLeaving(screenId: string, { orders, isOutdated }: Board) {
  const shown = useRef({ screenId, orders, isOutdated });
  const compare = useEffectEvent(() => {
    const before = shown.current;
    shown.current = { screenId, orders, isOutdated };
    if (before.screenId !== screenId) return;
    const ids = new Set(orders.map(({ orderId }) => orderId));
    for (const ticket of before.orders) {
      if (!ids.has(ticket.orderId) && (before.isOutdated || isBegun(ticket))) lookAfter(ticket);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tickets are compared inside.
  useEffect(() => compare(), [screenId, orders, isOutdated]);
}
