import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { sessionKeys } from '@/core/cache/queryKeys';
import type { PosSession } from './types';

const FRESH_MS = 30_000;
/** For a device that can't sell before it knows of a till. */
const RETRY_MS = 10_000;

type Id = string | null | undefined;

const readActive = (signal?: AbortSignal) =>
  apiClient.get('pos-sessions/active', { signal }).json<PosSession | null>();

export const activeSessionQuery = (branchId: Id) =>
  queryOptions({
    queryKey: sessionKeys.active(branchId),
    queryFn: branchId ? ({ signal }) => readActive(signal) : skipToken,
    staleTime: FRESH_MS,
  });

/** As it is now, whatever the cache holds. */
export const fetchActiveSession = () => readActive();

/** The till that the server reports as open at the branch, whoever opened it; null when there is none. */
export const useActiveSession = (branchId: Id, enabled = true) =>
  useQuery({
    ...activeSessionQuery(branchId),
    enabled,
    refetchInterval: ({ state }) => state.data === undefined && RETRY_MS,
  });
