import { apiClient } from '@/core/api/apiClient';
import { compareNumbered } from '@/core/text/collation';
import { orderPath } from '@/domain/orders/ordersApi';
import type { OrderSplit } from './types';

/** Past the cache: for amounts that are about to be charged. In the order in which people drew the parts. */
export async function fetchOrderSplits(orderId: string, signal?: AbortSignal) {
  const splits = await apiClient.get(orderPath(orderId, 'splits'), { signal }).json<OrderSplit[]>();
  return splits.sort((a, b) => compareNumbered(a.label, b.label));
}
