import type { BranchSettings } from '@/domain/branches/types';
import type { CartDiscount } from './types';

/** From when on a discount needs a manager. */
export type LargeDiscountPolicy = Pick<
  BranchSettings,
  | 'requireManagerForLargeDiscount'
  | 'largeDiscountAmountThreshold'
  | 'largeDiscountPercentThreshold'
>;

/** Of the amount, where the branch has set no limit of its own. */
export const LARGE_DISCOUNT_THRESHOLD_PCT = 50;

/** Of an order that is paid later, it would also pay for most of what its guests go on to order. */
export const isMostOfBill = ({ mode, value }: Pick<CartDiscount, 'mode' | 'value'>) =>
  mode === 'PERCENT' && value > LARGE_DISCOUNT_THRESHOLD_PCT;

/** A discount that just reaches a limit is not large. */
export function isLargeDiscount(
  policy: LargeDiscountPolicy | undefined,
  base: number,
  discount: number,
) {
  if (policy && !policy.requireManagerForLargeDiscount) return false;
  if (base <= 0) return false;
  const most = limitOf(policy?.largeDiscountAmountThreshold);
  const percent = limitOf(policy?.largeDiscountPercentThreshold);
  if (most === null && percent === null) {
    return discount > (base * LARGE_DISCOUNT_THRESHOLD_PCT) / 100;
  }
  return (
    (most !== null && discount > most) || (percent !== null && discount > (base * percent) / 100)
  );
}

function limitOf(setting: string | number | null | undefined) {
  const limit = Number(setting);
  return limit > 0 && Number.isFinite(limit) ? limit : null;
}
