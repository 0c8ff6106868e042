/*
 * Reads payment methods through TanStack Query, from one catalogue and from the list of a single
 * branch, and posts a method's surcharge onto an order. Each query has its own builder, which ties
 * the cache key to the request, and a small hook that runs it.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { paymentMethodKeys } from '@/core/cache/queryKeys';
import { orderPath } from '@/domain/orders/ordersApi';
import type { BranchPaymentMethod, PosPaymentMethod } from './types';

const CATALOGUE_FRESH_MS = 10 * 60_000;
/**
 * Half as long as the catalogue: data older than this counts as stale and may be fetched again.
 */
const BRANCH_FRESH_MS = 5 * 60_000;

const catalogueQuery = (branchId?: string) =>
  queryOptions({
    queryKey: [...paymentMethodKeys.all, 'catalog', branchId ?? 'all'],
    // An answer without `items` becomes an empty list, since a query function must not resolve to
    // undefined.
    queryFn: async ({ signal }) => {
      const searchParams = branchId ? { locationId: branchId } : undefined;
      const answer = await apiClient
        .get('pos-payment-methods', { searchParams, signal })
        .json<{ items?: PosPaymentMethod[] }>();
      return answer.items ?? [];
    },
    staleTime: CATALOGUE_FRESH_MS,
  });

export const usePosPaymentMethods = (enabled = true, branchId?: string) =>
  useQuery({ ...catalogueQuery(branchId), enabled });

/**
 * An empty id sends no request: `skipToken` leaves the query pending with undefined data, so
 * callers need their own fallback.
 */
const branchMethodsQuery = (branchId: string) =>
  queryOptions({
    queryKey: paymentMethodKeys.branch(branchId),
    queryFn: branchId
      ? ({ signal }) =>
          apiClient
            .get(`locations/${branchId}/payment-methods`, { signal })
            .json<BranchPaymentMethod[]>()
      : skipToken,
    staleTime: BRANCH_FRESH_MS,
  });

export const useBranchPaymentMethods = (branchId: string) => useQuery(branchMethodsQuery(branchId));

/** Puts the method's surcharge on the order, in place of one that it already has. */
export const applyPaymentSurcharge = (orderId: string, paymentMethodId: string) =>
  apiClient
    .post(orderPath(orderId, 'payment-surcharge'), { json: { paymentMethodId } })
    .json<unknown>();
