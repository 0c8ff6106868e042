/*
 * Reads the cash movements of one till through React Query: the hook uses the query options, and
 * these use the path.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { fetchAllPages } from '@/core/cache/pagedList';
import { cashMovementKeys } from '@/core/cache/queryKeys';
import type { CashMovement } from '@/domain/open-till/types';

export const cashMovementsPath = (sessionId: string) =>
  `pos-sessions/${encodeURIComponent(sessionId)}/cash-movements`;

/**
 * Without an id, skipToken keeps the query from running, so no request goes out for a till that
 * isn't known yet.
 */
export const cashMovementsQuery = (sessionId: string | null | undefined) =>
  queryOptions({
    queryKey: cashMovementKeys.list(sessionId),
    queryFn: sessionId
      ? ({ signal }) => fetchAllPages<CashMovement>(cashMovementsPath(sessionId), {}, signal)
      : skipToken,
  });

export const useCashMovements = (sessionId: string | null | undefined) =>
  useQuery(cashMovementsQuery(sessionId));
