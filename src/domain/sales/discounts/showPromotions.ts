import type { QueryClient } from '@tanstack/react-query';
import { orderKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { dueOf } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { accountName } from '../cart/accountName';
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
): Promise<void> =>
  apply(client, orderId, price).then(
    () => undefined,
    () => undefined,
  );

/** The same for whoever has just saved an order or a round to it: they may have told its guests another sum. */
export const showPromotionsOfSaved = (
  client: QueryClient,
  orderId: string,
  tableLabel: string | null,
): Promise<void> =>
  apply(client, orderId, withPromotions).then(
    ([before, now]) => tellOfLostDiscount(before, now, tableLabel),
    () => undefined,
  );

/** Somebody has switched one off, or a cheaper dish is now the free one. */
function tellOfLostDiscount(before: PosOrder, now: PosOrder, tableLabel: string | null) {
  const lost = toDecimal(before.discountTotal).minus(now.discountTotal);
  if (lost.lessThan(1)) return;
  const account = accountName({ attachedOrder: now, tableLabel });
  addToast({
    // A long name is cut, and not the sum.
    title: `Ahora son ${formatCLP(dueOf(now))}: subió ${account}`,
    description: `Sus promociones descuentan ${formatCLP(lost)} menos que antes. Avisale al cliente.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: `lost discount ${now.id}`,
  });
}

async function apply(client: QueryClient, orderId: string, price: typeof withPromotions) {
  const order = await fetchOrderById(orderId);
  const priced = await price(order, await fetchOrderSplits(orderId));
  const hasChanged = Number(priced.total) !== Number(order.total);
  if (hasChanged) refresh(client, orderKeys.lists(), tableKeys.all);
  await client.invalidateQueries({ queryKey: orderKeys.detail(orderId) });
  return [order, priced] as const;
}
