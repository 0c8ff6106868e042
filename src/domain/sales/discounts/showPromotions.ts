import type { QueryClient } from '@tanstack/react-query';
import { orderKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { fetchOrderSplits } from '../order-splits/fetchOrderSplits';
import { withPromotions } from './withPromotions';

/**
 * Puts the promotions in force on an account that was made or changed, so that tables, lists and papers name
 * the sum that its charge will ask for. Nobody has to wait for it: without an answer, the charge asks again.
 */
export const showPromotions = (
  client: QueryClient,
  orderId: string,
  price = withPromotions,
): Promise<void> => apply(client, orderId, price).catch(() => undefined);

async function apply(client: QueryClient, orderId: string, price: typeof withPromotions) {
  const order = await fetchOrderById(orderId);
  const { total } = await price(order, await fetchOrderSplits(orderId));
  if (Number(total) !== Number(order.total)) refresh(client, orderKeys.lists(), tableKeys.all);
  await client.invalidateQueries({ queryKey: orderKeys.detail(orderId) });
}
