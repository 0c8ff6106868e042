import { apiClient } from '@/core/api/apiClient';
import { orderPath } from '@/domain/orders/ordersApi';
import type { OrderSplit } from './types';

/** Past the cache: for amounts that are about to be charged. */
export const fetchOrderSplits = (orderId: string, signal?: AbortSignal) =>
  apiClient.get(orderPath(orderId, 'splits'), { signal }).json<OrderSplit[]>();
