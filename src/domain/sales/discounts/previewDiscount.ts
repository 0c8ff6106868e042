import { toDecimal } from '@/core/money/money';
import { cartDiscountAmount } from '../cart/cartTotals';
import type { CartDiscount } from '../cart/types';
import { isLargeDiscount, type LargeDiscountPolicy } from './largeDiscount';

/** What a discount comes to while it is typed. */
export function previewDiscount(
  mode: CartDiscount['mode'],
  text: string,
  base: number,
  policy: LargeDiscountPolicy | undefined,
) {
  const typed = Number(text);
  const isValid = typed > 0 && Number.isFinite(typed);
  const value = isValid ? typed : 0;
  const amount = cartDiscountAmount({ mode, value }, toDecimal(base)).toNumber();
  return {
    amount,
    isValid,
    isLarge: isValid && isLargeDiscount(policy, base, amount),
  };
}
