import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { ActiveOrder } from '../../cart/types';
import { useSentCarts } from '../sale-record/sentCarts';
import { isUnanswered } from './unansweredCharge';

/**
 * Another discount makes another sale of the cart, but not once a part of it is paid: the rest is due in the order
 * that has the money, and there the customer would lose the discount. Answers whether that order takes it.
 */
export function discountsRest(cart: ActiveOrder, before: ActiveOrder): boolean {
  const isOnlyChange = cart.items === before.items && cart.discount !== before.discount;
  if (!isOnlyChange || cart.committedOfflineId !== null) return false;
  const { carts } = useSentCarts.getState();
  const sale = carts.find(({ cartId }) => cartId === before.committedOfflineId);
  if (!sale?.isPartPaid || sale.isPaid || sale.hasDiscount || isUnanswered(sale)) return false;
  // What has no answer was sent for the old total.
  const isHeard = sale.parts.every(({ sent, isPaid, earlier }) => isPaid || !(sent ?? earlier));
  const left = sale.dueWithoutSurcharge ?? sale.due ?? 0;
  if (!isHeard || useActiveOrderStore.getState().discountAmount().greaterThanOrEqualTo(left)) {
    return false;
  }
  useActiveOrderStore.setState({ committedOfflineId: sale.cartId });
  return true;
}
