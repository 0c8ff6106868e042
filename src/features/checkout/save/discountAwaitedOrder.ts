import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { discountOrder } from '@/domain/sales/checkout/order/orderBenefits';
import { currentSale } from '@/domain/sales/checkout/sale-record/currentSale';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { withPromotions } from '@/domain/sales/discounts/withPromotions';

/**
 * Takes the cart's discount off the order, which may need a manager, and the promotions in force. Answers what
 * it comes to, which the customer gets on paper.
 */
export async function discountAwaitedOrder(saved: PosOrder): Promise<PosOrder> {
  const cart = useActiveOrderStore.getState();
  if (cart.discount) await discountOrder(currentSale(), { cart }, saved, true);
  const order = cart.discount ? await fetchOrderById(saved.id) : saved;
  return pricedInTime(withPromotions(order, [])).catch(() => order);
}
