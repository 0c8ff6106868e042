/*
 * Checks the sums and limits behind a discount without drawing anything: what is previewed, what
 * is sent and what the approver reads.
 */
import { discountText } from '../approvals/approvedTexts';
import type { LargeDiscountPolicy } from '../cart/largeDiscount';
import { previewDiscount, typedDiscount } from './previewDiscount';

/**
 * Without limits of its own, such a policy calls a discount large above half of the base.
 */
const manager = (limits: Partial<LargeDiscountPolicy> = {}): LargeDiscountPolicy => ({
  requireManagerForLargeDiscount: true,
  ...limits,
});

// The last two columns are the expected amount and whether it is large. A limit has to be passed,
// not just reached: 8000 at a limit of 8000 is not large. One of two is enough: 21% passes 20%
// although 2100 is below 8000. A limit of 0 or an empty one counts as none, and half applies
// again.
test.each<[string, 'FIXED' | 'PERCENT', string, LargeDiscountPolicy | undefined, number, boolean]>([
  ['half of the amount', 'FIXED', '5000', manager(), 5000, false],
  ['a peso more than half', 'FIXED', '5001', manager(), 5001, true],
  ['the same, before the settings are there', 'PERCENT', '51', undefined, 5100, true],
  ['nearly all, where no manager is asked', 'PERCENT', '99', {}, 9900, false],
  [
    'more than half, just at the own limit',
    'FIXED',
    '8000',
    manager({ largeDiscountAmountThreshold: '8000.00' }),
    8000,
    false,
  ],
  [
    'a small one above one of two limits',
    'PERCENT',
    '21',
    manager({ largeDiscountAmountThreshold: 8000, largeDiscountPercentThreshold: '20' }),
    2100,
    true,
  ],
  [
    'one measured by limits that are none',
    'FIXED',
    '5001',
    manager({ largeDiscountAmountThreshold: 0, largeDiscountPercentThreshold: '' }),
    5001,
    true,
  ],
  ['more than there is', 'FIXED', '12000', {}, 10000, false],
  ['more than all of it', 'PERCENT', '150', {}, 10000, false],
  ['nothing', 'FIXED', '', manager(), 0, false],
])('of $10.000, %s', (_case, mode, text, policy, amount, isLarge) => {
  expect(previewDiscount(mode, text, 10_000, policy)).toEqual({
    amount,
    isLarge,
    isValid: amount > 0,
  });
});

it('sends no more than all of it, which the service refuses', () => {
  expect(typedDiscount('PERCENT', '150')).toEqual({ mode: 'PERCENT', value: 100 });
});

it('tells the approver what all of it comes to', () => {
  // `base` is what was left after `taken`: 1500 + 3500 = 5000, out of 6500 + 3500 = 10.000, hence
  // 50%.
  expect(discountText({ amount: 1500, base: 6500, taken: 3500 })).toBe(
    'Descuento de $1.500: en total, $5.000 (50%)',
  );
});

it('counts what came off before: many small discounts make a large one', () => {
  const ofLeft = (taken: number) =>
    previewDiscount('FIXED', '1500', 10_000 - taken, manager(), taken).isLarge;
  // 1500 on top of 3500 is exactly half of 10.000 and passes. On top of 3501 it makes 5001, which
  // is large.
  expect([0, 3500, 3501].map(ofLeft)).toEqual([false, false, true]);
});
