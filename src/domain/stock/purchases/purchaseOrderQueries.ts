/*
 * Holds the cache keys, paths and reads for purchase orders: the paged list, a single order and
 * the configuration. The writes build on the same keys and paths, so what they invalidate matches
 * what is read here.
 */
import {
  infiniteQueryOptions,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { LIST_PAGE_LIMIT } from '@/ui';
import type { PoConfig, PurchaseOrder } from './types';

const ORDERS_FRESH_MS = 30_000;
const CONFIG_FRESH_MS = 60_000;

/**
 * Each key starts with the one in `all`, so invalidating that prefix reaches the list, the details
 * and the configuration alike.
 */
export const poKeys = {
  all: ['purchase-orders'],
  list: () => ['purchase-orders', 'list'],
  detail: (id: string) => ['purchase-orders', 'detail', id],
  whole: () => ['purchase-orders', 'whole'],
  config: () => ['purchase-orders', 'config'],
} as const;

/**
 * The id is encoded, so a slash in it can't add a path segment; `orderPath('7', 'cancel')` gives
 * `purchase-orders/7/cancel`.
 */
export const orderPath = (id: string, step?: string) =>
  `purchase-orders/${encodeURIComponent(id)}${step ? `/${step}` : ''}`;

const purchaseOrdersQuery = infiniteQueryOptions({
  queryKey: poKeys.list(),
  ...loadsOn((page, signal) =>
    apiClient
      .get('purchase-orders', { searchParams: { page, limit: LIST_PAGE_LIMIT }, signal })
      .json<PagedList<PurchaseOrder>>(),
  ),
  staleTime: ORDERS_FRESH_MS,
});

/** The latest first. */
export const usePurchaseOrders = () => useInfiniteQuery(purchaseOrdersQuery);

/**
 * An empty id sends no request: the query stays pending.
 */
export const purchaseOrderQuery = (id: string) =>
  queryOptions({
    queryKey: poKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(orderPath(id), { signal }).json<PurchaseOrder>()
      : skipToken,
  });

export const usePurchaseOrder = (id: string) => useQuery(purchaseOrderQuery(id));

const configQuery = queryOptions({
  queryKey: poKeys.config(),
  queryFn: ({ signal }) => apiClient.get('purchase-orders/config', { signal }).json<PoConfig>(),
  staleTime: CONFIG_FRESH_MS,
});

export const usePoConfig = () => useQuery(configQuery);
