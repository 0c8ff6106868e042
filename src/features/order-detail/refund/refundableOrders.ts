import { queryOptions, useQuery } from '@tanstack/react-query';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { orderKeys } from '@/core/cache/queryKeys';
import { isRefundable } from '@/domain/orders/orderActions';
import { searchOrders } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';

/** First what was paid and still waits for the kitchen or its hand-over, then the latest closed sales. */
async function readRefundable(
  locationId: string | null,
  limit: number,
  signal: AbortSignal,
): Promise<PagedList<PosOrder>> {
  const [open, closed] = await Promise.all([
    // Colleagues add to it while it is read.
    fetchAllPages<PosOrder>('pos-orders', listParams({ open: true, locationId }), signal, {
      hasNoLimit: true,
    }),
    searchOrders({ status: 'COMPLETED', locationId, limit }, signal),
  ]);
  // One that was closed between the two answers is in both.
  const closedIds = new Set(closed.items.map(({ id }) => id));
  const paidEarly = open.items.filter(
    ({ id, status, amountPaid }) => isRefundable(status, amountPaid) && !closedIds.has(id),
  );
  return {
    items: [...paidEarly, ...closed.items],
    meta: { ...closed.meta, total: closed.meta.total + paidEarly.length },
  };
}

const refundableQuery = (locationId: string | null, limit: number) =>
  queryOptions({
    queryKey: [...orderKeys.lists(), { locationId, limit, isRefundable: true }],
    queryFn: ({ signal }) => readRefundable(locationId, limit, signal),
  });

export const useRefundableOrders = (locationId: string | null, limit: number) =>
  useQuery(refundableQuery(locationId, limit));
