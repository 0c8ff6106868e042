import { toDecimal } from '@/core/money/money';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import type { useActiveOrderStore } from '../../cart/activeOrderStore';
import { cartDeposits } from '../../cart/cartTotals';

type Cart = ReturnType<typeof useActiveOrderStore.getState>;

/** The cart as tickets show it, taken before it is cleared. */
export function printCart(cart: Cart, payable?: number) {
  const subtotal = cart.subtotal();
  const discountTotal = cart.discountAmount(subtotal);
  const total =
    payable === undefined ? cart.grandTotal(subtotal, discountTotal) : toDecimal(payable);
  const depositTotal = cartDeposits(cart.items);
  return buildOfflinePrintOrder({ ...cart, subtotal, discountTotal, depositTotal, total });
}
