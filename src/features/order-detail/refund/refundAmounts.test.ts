/*
 * Pins down the edges of the refund sums: cents that the screen hides, payments that hold no money
 * to give back, and sales of $0.
 */
import { toDecimal } from '@/core/money/money';
import { paidInExcess } from '@/domain/sales/payments/leftOf';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { leftByMethod, showRefund, withLastCents } from './refundAmounts';

// The limit is a difference below one peso: 10155 is 0.79 away and becomes 10154.21, while 9999 of
// 10.000 is exactly 1 away and stays. Asking for 0 stays 0, even with 0.21 left.
test.each([
  ['10155, which is all of it as shown', 10155, '10154.21', 10154.21],
  ['10154, which leaves only cents', 10154, '10154.21', 10154.21],
  ['a peso less', 9999, '10000.00', 9999],
  ['a peso too much', 10001, '10000.00', 10001],
  ['nothing', 0, '0.21', 0],
])('whoever asks for %s', (_case, asked, available, given) => {
  expect(withLastCents(asked, toDecimal(available))).toBe(given);
});

/**
 * The amount doubles as id, so two payments of the same amount in one test would be taken for the
 * same one.
 */
const payment = (status: OrderPayment['status'], amount: string, refundedAmount = '0.00') =>
  ({ id: amount, status, amount, refundedAmount, paymentMethodId: 'card' }) as OrderPayment;

test('nobody gives back money that never came, or that has gone back already', () => {
  const payments = [
    payment('COMPLETED', '6000.00'),
    payment('PENDING', '5000.00'),
    payment('PARTIALLY_REFUNDED', '3000.00', '1000.00'),
    payment('REFUNDED', '2000.00'),
  ];
  // 6000 plus the 2000 left of 3000; the pending and the refunded payment add nothing.
  expect(leftByMethod(payments)).toEqual([{ methodId: 'card', amount: toDecimal(8000) }]);
  expect(paidInExcess({ total: '7000.00' }, payments)).toBe(1000);
  // Half a peso too much doesn't count as excess.
  expect(paidInExcess({ total: '7999.50' }, payments)).toBe(0);
  expect(paidInExcess({ total: '9000.00', paidOnWeb: 2000 }, payments)).toBe(1000);
});

test('a sale that has cost nothing is given back once its payment says so', () => {
  const before = [payment('COMPLETED', '0.00')];
  const all = { paymentId: null, amount: null };
  // With $0 available before and after, amounts can't show a refund, so only the change of status
  // does.
  expect(showRefund(before, before, all)).toBe(false);
  expect(showRefund([payment('REFUNDED', '0.00')], before, all)).toBe(true);
});
