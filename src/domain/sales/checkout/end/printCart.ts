/*
 * Turns the cart's current state into an order for printing: totals are worked out first, then
 * built in, and tax fields are added last, unless the branch's mode is INCLUSIVE.
 */
import { toDecimal } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { buildOfflinePrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import type { useActiveOrderStore } from '../../cart/activeOrderStore';
import { cartDeposits, cartTaxes, taxModeOfBranch } from '../../cart/cartTotals';

type Cart = ReturnType<typeof useActiveOrderStore.getState>;

/** The cart as tickets show it, taken before it is cleared. */
export function printCart(cart: Cart, payable?: number) {
  const subtotal = cart.subtotal();
  const discountTotal = cart.discountAmount(subtotal);
  // A `payable` of 0 still counts; only undefined falls back to the cart's own total.
  const total =
    payable === undefined ? cart.grandTotal(subtotal, discountTotal) : toDecimal(payable);
  const depositTotal = cartDeposits(cart.items);
  // `subtotal` has to follow the spread, since in `cart` that name is a method, not an amount.
  const order = buildOfflinePrintOrder({ ...cart, subtotal, discountTotal, depositTotal, total });
  const user = useCurrentUserStore.getState();
  const taxMode = taxModeOfBranch(user);
  if (taxMode === 'INCLUSIVE') return order;
  const { tax } = cartTaxes(cart.items, subtotal, { taxRate: user.taxRate, taxMode });
  return { ...order, taxTotal: tax.toFixed(2), taxModeSnapshot: taxMode };
}
