import type { UseQueryResult } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { serviceNow } from '@/core/dates/serviceClock';

/** A slow line and the odd failure needn't alarm anybody. */
const PATIENCE_MS = 10_000;

type Reading = Pick<UseQueryResult, 'isFetching' | 'dataUpdatedAt' | 'errorUpdatedAt'>;

/**
 * Since when a list that was read before can't be read again, whatever the cause; null while it can.
 * Changes that were only shown on it don't count.
 */
export function useUnreadSince({ isFetching, dataUpdatedAt, errorUpdatedAt }: Reading) {
  const [since, setSince] = useState<number | null>(null);
  const isWaiting = dataUpdatedAt > 0 && (isFetching || errorUpdatedAt > dataUpdatedAt);
  // biome-ignore lint/correctness/useExhaustiveDependencies: every answer begins another wait
  useEffect(() => {
    if (!isWaiting) return;
    const start = serviceNow();
    const timer = setTimeout(() => setSince(start), PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setSince(null);
    };
  }, [isWaiting, dataUpdatedAt]);
  return since;
}
