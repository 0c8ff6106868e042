import { toDecimal } from '@/core/money/money';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import type { useActiveOrderStore } from '../../cart/activeOrderStore';

type Cart = ReturnType<typeof useActiveOrderStore.getState>;

/** The cart as tickets show it, taken before it is cleared. */
export function printCart(cart: Cart, payable?: number) {
  const subtotal = cart.subtotal();
  const discountTotal = cart.discountAmount(subtotal);
  const total =
    payable === undefined ? cart.grandTotal(subtotal, discountTotal) : toDecimal(payable);
  return buildOfflinePrintOrder({ ...cart, subtotal, discountTotal, total });
}
