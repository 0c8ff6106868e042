import type { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';

type Cart = ReturnType<typeof useActiveOrderStore.getState>;

/** The cart as tickets show it, taken before it is cleared. */
export function printCart(cart: Cart, surcharge = 0) {
  const subtotal = cart.subtotal();
  const discountTotal = cart.discountAmount(subtotal);
  const total = cart.grandTotal(subtotal, discountTotal).plus(surcharge);
  return buildOfflinePrintOrder({ ...cart, subtotal, discountTotal, total });
}
