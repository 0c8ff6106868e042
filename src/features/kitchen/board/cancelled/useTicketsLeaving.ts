import { useEffect, useEffectEvent, useRef } from 'react';
import type { KdsItem, KdsOrder } from '@/domain/kitchen/screens/types';
import { isBegun, lookAfter, noteTakenOff, tellTakenOff } from './leftTickets';
import { takenOffLines } from './takenOffLines';
import { tellUnlessMoved } from './tellUnlessMoved';

type Board = {
  orders: readonly KdsOrder[];
  /** Cooks see it without the server, and no press on it counts: any of its dishes may be begun. */
  isOutdated: boolean;
  /** The other stations of the branch. */
  otherIds: readonly string[];
};

/** Finds out which of a station's tickets, or of their dishes, leave its board while somebody may be at work on them. */
export function useTicketsLeaving(screenId: string, { orders, isOutdated, otherIds }: Board) {
  const shown = useRef({ screenId, orders, isOutdated });
  const compare = useEffectEvent(() => {
    const before = shown.current;
    shown.current = { screenId, orders, isOutdated };
    if (before.screenId !== screenId || before.orders === orders) return;
    const mayBeBegun = (line: KdsItem) => before.isOutdated || isBegun(line);
    const tickets = new Map(orders.map((order) => [order.orderId, order]));
    for (const ticket of before.orders) {
      const now = tickets.get(ticket.orderId);
      if (!now) {
        if (ticket.items.some(mayBeBegun)) lookAfter(ticket);
        continue;
      }
      const lines = takenOffLines(ticket.items, now.items);
      noteTakenOff(lines);
      const begun = lines.filter((line) => line.kdsStatus !== 'READY' && mayBeBegun(line));
      const isLeft = (line: KdsItem) => now.items.some(({ id }) => id === line.id);
      const fewer = begun.filter(isLeft);
      const gone = begun.filter((line) => !isLeft(line));
      if (fewer.length > 0) tellTakenOff({ ...ticket, items: fewer });
      if (gone.length > 0) void tellUnlessMoved({ ...ticket, items: gone }, otherIds);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tickets are compared inside.
  useEffect(() => compare(), [screenId, orders, isOutdated]);
}
