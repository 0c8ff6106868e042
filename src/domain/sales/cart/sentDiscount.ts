import type Decimal from 'decimal.js';
import { cartDiscountAmount } from './cartTotals';
import type { CartDiscount } from './types';

/**
 * What an order gets of the cart's discount: no more than its dishes cost, as the service refuses the rest. For an
 * account that others have, too, it is the sum that was on the screen: a percentage would lower all of their bill.
 */
export const sentDiscount = <Discount extends Pick<CartDiscount, 'mode' | 'value'>>(
  discount: Discount,
  subtotal: Decimal,
  isForAccount = false,
): Discount =>
  discount.mode === 'PERCENT' && !isForAccount
    ? discount
    : { ...discount, mode: 'FIXED', value: cartDiscountAmount(discount, subtotal).toNumber() };
