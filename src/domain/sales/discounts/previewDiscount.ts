import { toDecimal } from '@/core/money/money';
import { cartDiscountAmount } from '../cart/cartTotals';
import { isLargeDiscount, type LargeDiscountPolicy } from '../cart/largeDiscount';
import type { CartDiscount } from '../cart/types';

/** As it is sent. The service refuses what is more than all of it, and the sale with that. */
export const typedDiscount = (mode: CartDiscount['mode'], text: string) => ({
  mode,
  value: mode === 'PERCENT' ? Math.min(Number(text), 100) : Number(text),
});

/**
 * What a discount comes to while it is typed. `taken` is what came off before: whether a manager has to
 * agree hangs on all of it.
 */
export function previewDiscount(
  mode: CartDiscount['mode'],
  text: string,
  base: number,
  policy: LargeDiscountPolicy | undefined,
  taken = 0,
) {
  const typed = Number(text);
  const isValid = typed > 0 && Number.isFinite(typed);
  const value = isValid ? typed : 0;
  const amount = cartDiscountAmount({ mode, value }, toDecimal(base)).toNumber();
  return {
    amount,
    isValid,
    isLarge: isValid && isLargeDiscount(policy, base + taken, amount + taken),
  };
}
