import { useEffect, useRef } from 'react';
import { alertsUiStore } from './alertsUiStore';
import type { PendingOnlineOrders } from './usePendingOnlineOrders';

type Ring = { start: () => void; stop: () => void };

/** Orders that waited before anybody looked don't ring; only one more than last time does. */
const shouldRingOnCountChange = (previous: number | null, count: number) =>
  previous !== null && count > previous;

/** Rings for every new order, and falls silent once none is left to accept. */
export function useNewOrderRing(
  { isWatched, count }: Pick<PendingOnlineOrders, 'isWatched' | 'count'>,
  { start, stop }: Ring,
) {
  const lastCount = useRef<number | null>(null);

  useEffect(() => {
    if (!isWatched) {
      lastCount.current = null;
      stop();
      return;
    }
    if (count === null) return;
    if (shouldRingOnCountChange(lastCount.current, count)) {
      start();
      alertsUiStore.getState().pulse();
    }
    lastCount.current = count;
    if (count === 0) stop();
  }, [isWatched, count, start, stop]);
}
