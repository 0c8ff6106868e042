import { keepPreviousData, queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import type { PoConfig, PurchaseOrder } from './types';

const ORDERS_FRESH_MS = 30_000;
const CONFIG_FRESH_MS = 60_000;

type OrderFilters = { page?: number; limit?: number };

export const poKeys = {
  all: ['purchase-orders'],
  list: (filters: OrderFilters) => ['purchase-orders', 'list', filters],
  detail: (id: string) => ['purchase-orders', 'detail', id],
  whole: () => ['purchase-orders', 'whole'],
  config: () => ['purchase-orders', 'config'],
} as const;

export const orderPath = (id: string, step?: string) =>
  `purchase-orders/${encodeURIComponent(id)}${step ? `/${step}` : ''}`;

const purchaseOrdersQuery = (filters: OrderFilters) =>
  queryOptions({
    queryKey: poKeys.list(filters),
    queryFn: ({ signal }) =>
      apiClient
        .get('purchase-orders', { searchParams: listParams(filters), signal })
        .json<PagedList<PurchaseOrder>>(),
    staleTime: ORDERS_FRESH_MS,
    placeholderData: keepPreviousData,
  });

export const usePurchaseOrders = (filters: OrderFilters = {}, enabled = true) =>
  useQuery({ ...purchaseOrdersQuery(filters), enabled });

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
