import {
  hashKey,
  notifyManager,
  type QueryKey,
  type QueryState,
  useQueryClient,
} from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { serviceNow } from '@/core/dates/serviceClock';

/** A slow line and the odd failure needn't alarm anybody. */
const PATIENCE_MS = 10_000;

/**
 * Since when a list that was read before can't be read again, whatever the cause; null while it can.
 * Changes that were only shown on it don't count. It follows the cache by itself: with what `useQuery` tells of a
 * reading, the screen would be drawn anew each time that one begins or ends.
 */
export function useUnreadSince(queryKey: QueryKey) {
  const cache = useQueryClient().getQueryCache();
  const hash = hashKey(queryKey);
  const [since, setSince] = useState<number | null>(null);
  useEffect(() => {
    let isOver = false;
    let known: number | null = null;
    let timer: ReturnType<typeof setTimeout> | undefined;
    /** Every answer begins another wait. */
    function follow() {
      if (isOver) return;
      const state = cache.get(hash)?.state;
      const answeredAt = state && isWaiting(state) ? state.dataUpdatedAt : null;
      if (answeredAt === known) return;
      known = answeredAt;
      clearTimeout(timer);
      setSince(null);
      if (answeredAt === null) return;
      const start = serviceNow();
      timer = setTimeout(() => setSince(start), PATIENCE_MS);
    }
    follow();
    // The cache tells while it is still at work, and while other screens are being drawn.
    const followLater = notifyManager.batchCalls(follow);
    const stop = cache.subscribe(({ query }) => {
      if (query.queryHash === hash) followLater();
    });
    return () => {
      isOver = true;
      stop();
      clearTimeout(timer);
      setSince(null);
    };
  }, [cache, hash]);
  return since;
}

const isWaiting = ({ dataUpdatedAt, errorUpdatedAt, fetchStatus }: QueryState) =>
  dataUpdatedAt > 0 && (fetchStatus === 'fetching' || errorUpdatedAt > dataUpdatedAt);
