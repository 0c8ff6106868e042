import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { openingCountKeys } from '@/core/cache/queryKeys';
import { useCanAny } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { OpeningCountEntry, OpeningCountStatus } from './types';

const HISTORY_FRESH_MS = 5 * 60_000;
const AWAITED_POLL_MS = 5000;

/** Any of them, in the active branch. */
const STATUS_READ = [
  PERMISSIONS.INVENTORY_OPENING_COUNT,
  PERMISSIONS.POS_OPEN_SESSION,
  PERMISSIONS.INVENTORY_VIEW,
];
const HISTORY_READ = [PERMISSIONS.INVENTORY_VIEW, PERMISSIONS.REPORTS_FINANCIAL_DETAILED];

type Id = string | null | undefined;

export const openingCountStatusQuery = (branchId: Id) =>
  queryOptions({
    queryKey: openingCountKeys.status(branchId),
    queryFn: branchId
      ? ({ signal }) => apiClient.get('pos/opening-count', { signal }).json<OpeningCountStatus>()
      : skipToken,
    // Every sale changes it, and a colleague may have counted.
    staleTime: 0,
  });

/** Of the active branch, whose id names the answer in the cache. */
export function useOpeningCountStatus(branchId: Id, enabled = true) {
  const mayRead = useCanAny(STATUS_READ);
  return useQuery({ ...openingCountStatusQuery(branchId), enabled: enabled && mayRead });
}

/** For whoever gets no further before a colleague has counted, which no event tells. */
export const useAwaitedCount = (branchId: Id, isAwaited: boolean) =>
  useQuery({
    ...openingCountStatusQuery(branchId),
    enabled: isAwaited,
    staleTime: AWAITED_POLL_MS,
    refetchInterval: AWAITED_POLL_MS,
  });

export const openingCountHistoryQuery = queryOptions({
  queryKey: openingCountKeys.history({}),
  queryFn: ({ signal }) =>
    apiClient.get('pos/opening-count/history', { signal }).json<OpeningCountEntry[]>(),
  staleTime: HISTORY_FRESH_MS,
});

export function useOpeningCountHistory() {
  const mayRead = useCanAny(HISTORY_READ);
  return useQuery({ ...openingCountHistoryQuery, enabled: mayRead });
}
