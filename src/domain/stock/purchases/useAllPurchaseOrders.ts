/*
 * Loads the purchase orders page by page into one cached list, shared by the screens that ask for
 * it while `enabled` is true.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { fetchAllPages } from '@/core/cache/pagedList';
import { poKeys } from './purchaseOrderQueries';
import type { PurchaseOrder } from './types';

/**
 * Within this time another screen reuses the list without fetching.
 */
const ORDERS_FRESH_MS = 30_000;

const allOrdersQuery = queryOptions({
  queryKey: poKeys.whole(),
  queryFn: ({ signal }) =>
    fetchAllPages<PurchaseOrder>('purchase-orders', {}, signal, { hasNoLimit: true }),
  staleTime: ORDERS_FRESH_MS,
});

/** An order of any age may still be on its way. */
export const useAllPurchaseOrders = (enabled = true) => useQuery({ ...allOrdersQuery, enabled });
