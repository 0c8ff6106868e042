/*
 * Adds up the draft lines, turns a discount into an amount and takes it off a total, all in
 * `Decimal` to avoid binary fractions.
 */
import Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import { draftItemPrice } from '@/domain/orders/linePrice';
import type { DraftItem } from '@/domain/orders/types';
import type { CartDiscount } from './types';

export const cartSubtotal = (items: readonly DraftItem[]) =>
  items.reduce((sum, line) => sum.plus(draftItemPrice(line)), toDecimal(0));

/** A percentage comes out in whole pesos; no discount exceeds the subtotal. */
export function cartDiscountAmount(discount: CartDiscount | null, subtotal: Decimal): Decimal {
  if (!discount) return toDecimal(0);
  if (discount.mode === 'FIXED') return Decimal.min(discount.value, subtotal);
  // The rate is capped at 100 first. 12 % of 9990 is 1198.8, which becomes 1199.
  return subtotal.times(Math.min(discount.value, 100)).div(100).round();
}

export const lessDiscount = (amount: Decimal, discount: Decimal) =>
  Decimal.max(amount.minus(discount), 0);
