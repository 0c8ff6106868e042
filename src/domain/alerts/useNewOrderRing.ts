import { useEffect, useRef } from 'react';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { alertsUiStore } from './alertsUiStore';
import { announceOnlineOrder, endAnnouncement } from './announceOnlineOrder';
import type { PendingOnlineOrders } from './usePendingOnlineOrders';

type Ring = { start: () => void; stop: () => void };

type Known = { branchId: string | null; ids: ReadonlySet<string> };

/**
 * Rings for every new order, and falls silent once none is left that can be accepted now: one for later
 * rings when its hour comes. Orders that waited before anybody looked don't ring. One that came while the
 * live link was down is announced here, too.
 */
export function useNewOrderRing(
  { isWatched, branchId, waiting }: PendingOnlineOrders,
  { start, stop }: Ring,
) {
  const known = useRef<Known | null>(null);

  useEffect(() => {
    if (!isWatched) {
      known.current = null;
      stop();
      return;
    }
    if (!waiting) return;
    const before = known.current;
    const ids = new Set(waiting.map(({ id }) => id));
    known.current = { branchId, ids };
    // Compared by id and not counted: one may be accepted in the moment in which another comes.
    const added =
      before?.branchId === branchId ? waiting.filter(({ id }) => !before.ids.has(id)) : [];
    const isForNow = (order: OnlineOrder) => !isFutureScheduledOrder(order);
    if (added.some(isForNow)) {
      start();
      alertsUiStore.getState().pulse();
    }
    for (const { id } of added) announceOnlineOrder(id);
    endAnnouncement([...(before?.ids ?? [])].filter((id) => !ids.has(id)));
    if (!waiting.some(isForNow)) stop();
  }, [isWatched, branchId, waiting, start, stop]);
}
