import { useEffect, useEffectEvent, useRef } from 'react';
import type { KdsOrder } from '@/domain/kitchen/screens/types';
import { isBegun, lookAfter, tellTakenOff } from './leftTickets';
import { takenOffLines } from './takenOffLines';

type Board = {
  orders: readonly KdsOrder[];
  /** Cooks see it without the server, and no press on it counts: any of its dishes may be begun. */
  isOutdated: boolean;
};

/** Finds out which of a station's tickets, or of their dishes, leave its board while somebody may be at work on them. */
export function useTicketsLeaving(screenId: string, { orders, isOutdated }: Board) {
  const shown = useRef({ screenId, orders, isOutdated });
  const compare = useEffectEvent(() => {
    const before = shown.current;
    shown.current = { screenId, orders, isOutdated };
    if (before.screenId !== screenId || before.orders === orders) return;
    const tickets = new Map(orders.map((order) => [order.orderId, order]));
    for (const ticket of before.orders) {
      const now = tickets.get(ticket.orderId);
      if (!now) {
        if (before.isOutdated || isBegun(ticket)) lookAfter(ticket);
        continue;
      }
      const items = takenOffLines(ticket.items, now.items, before.isOutdated);
      if (items.length > 0) tellTakenOff({ ...ticket, items });
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tickets are compared inside.
  useEffect(() => compare(), [screenId, orders, isOutdated]);
}
