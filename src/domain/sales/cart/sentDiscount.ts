import type Decimal from 'decimal.js';
import { cartDiscountAmount } from './cartTotals';
import { isMostOfBill } from './largeDiscount';
import type { CartDiscount } from './types';

export type SentFor = {
  /** An account that others have, too: a percentage would lower all of their bill. */
  isOthersToo?: boolean;
  /** Its guests may order more before they pay. */
  isPaidLater?: boolean;
};

/**
 * What an order gets of the cart's discount: no more than its dishes cost, as the service refuses the rest. Where a
 * percentage would lower what it wasn't given for, it is the sum that was on the screen.
 */
export const sentDiscount = <Discount extends Pick<CartDiscount, 'mode' | 'value'>>(
  discount: Discount,
  subtotal: Decimal,
  { isOthersToo = false, isPaidLater = false }: SentFor = {},
): Discount =>
  discount.mode === 'PERCENT' && !isOthersToo && !(isPaidLater && isMostOfBill(discount))
    ? discount
    : { ...discount, mode: 'FIXED', value: sumOf(discount, subtotal).toNumber() };

/** All of it has its centavos, too: rounded, it would be more than the dishes cost, or leave some to pay. */
const sumOf = (discount: Pick<CartDiscount, 'mode' | 'value'>, subtotal: Decimal) =>
  discount.mode === 'PERCENT' && discount.value >= 100
    ? subtotal
    : cartDiscountAmount(discount, subtotal);
