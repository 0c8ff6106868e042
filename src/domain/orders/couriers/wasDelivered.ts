import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { deliveryByOrderQuery } from './courierQueries';

/** Whether a courier says that the customer has the order, which may stay as it was before the trip. */
export const wasDelivered = async (client: QueryClient, orderId: string) =>
  (await lookNow(client, deliveryByOrderQuery(orderId)))?.status === 'DELIVERED';
