/*
 * Checks how much of a refund an order owes again, one table row per situation. A row gives the
 * order as it stands now, its payments and what was noted at the refund; the test body fills in
 * the rest and compares the result. Expected values tell three things apart: an amount still owed,
 * 0 for a refund that is there but owes nothing, and null for one that the payments don't show
 * yet.
 */
import type { OrderPayment } from '@/domain/sales/payments/types';
import { owedAgain } from './owedAgain';

type Case = {
  total: number;
  /**
   * What the order itself counts as paid now. After 4000 of 20.000 went back, 16.000 means that
   * the refund was subtracted, and 20.000 that it still counts as paid.
   */
  amountPaid: number;
  /** Each with what went back of it. */
  payments: [amount: number, refunded: number][];
  /**
   * Noted when the refund was made. Total is needed only where the order's total has changed
   * since.
   */
  refund: { amount: number; refundedBefore?: number; total?: number };
  /** Taken off since. */
  discountTotal?: number;
  /**
   * Part of amountPaid without an entry in payments: 15.000 here and 1000 left of a payment of
   * 5000 make up 16.000.
   */
  paidOnWeb?: number;
  status?: 'COMPLETED';
};

/**
 * The basic case: paid before, the order was short of nothing; with 16.000 of 20.000 it is short
 * of 4000, all due to the refund.
 */
const DISH_BACK = { total: 20_000, amountPaid: 16_000, refund: { amount: 4000 } };

test.each<[string, Case, number | null]>([
  ['a paid order', { ...DISH_BACK, payments: [[20_000, 4000]] }, 4000],
  [
    'one at a service that goes on counting it',
    { ...DISH_BACK, amountPaid: 20_000, payments: [[20_000, 4000]] },
    0,
  ],
  [
    'a half paid order, whose rest was owed before',
    { ...DISH_BACK, amountPaid: 6000, payments: [[10_000, 4000]] },
    4000,
  ],
  [
    'the same at a service that goes on counting it',
    { ...DISH_BACK, amountPaid: 10_000, payments: [[10_000, 4000]] },
    0,
  ],
  [
    'an order that got more dishes meanwhile',
    {
      ...DISH_BACK,
      total: 25_000,
      payments: [[20_000, 4000]],
      refund: { amount: 4000, total: 20_000 },
    },
    4000,
  ],
  [
    'what was paid twice, while more dishes came',
    {
      total: 25_000,
      amountPaid: 20_000,
      payments: [
        [20_000, 0],
        [20_000, 20_000],
      ],
      refund: { amount: 20_000, total: 20_000 },
    },
    0,
  ],
  [
    'an order of which guests have paid some of it again',
    {
      ...DISH_BACK,
      amountPaid: 19_000,
      payments: [
        [20_000, 4000],
        [3000, 0],
      ],
    },
    1000,
  ],
  [
    'an order that had a refund before, which was taken off',
    {
      total: 16_000,
      amountPaid: 13_000,
      payments: [[20_000, 7000]],
      refund: { amount: 3000, refundedBefore: 4000 },
    },
    3000,
  ],
  [
    'an order that was paid on the web, too',
    { ...DISH_BACK, payments: [[5000, 4000]], paidOnWeb: 15_000 },
    4000,
  ],
  [
    'an order from which somebody has taken it off, and that got more dishes',
    {
      total: 21_000,
      discountTotal: 4000,
      amountPaid: 16_000,
      payments: [[20_000, 4000]],
      refund: { amount: 4000, total: 20_000 },
    },
    0,
  ],
  [
    'an order from which a colleague has taken off what they gave back after it',
    {
      total: 11_100,
      discountTotal: 8900,
      amountPaid: 2200,
      payments: [[20_000, 17_800]],
      refund: { amount: 8900, total: 20_000 },
    },
    8900,
  ],
  [
    'an order from which a colleague has taken off what they gave back before it',
    {
      total: 12_100,
      discountTotal: 7900,
      amountPaid: 3200,
      payments: [[20_000, 16_800]],
      refund: { amount: 8900, refundedBefore: 7900, total: 20_000 },
    },
    8900,
  ],
  [
    'an order from which a colleague has taken off both',
    {
      total: 3200,
      discountTotal: 16_800,
      amountPaid: 3200,
      payments: [[20_000, 16_800]],
      refund: { amount: 8900, total: 20_000 },
    },
    0,
  ],
  ['a closed order', { ...DISH_BACK, payments: [[20_000, 4000]], status: 'COMPLETED' }, 0],
  ['an order that has not given it back', { ...DISH_BACK, payments: [[16_000, 0]] }, null],
])(
  'a refund of %s is owed again as far as it is',
  (_case, { payments, refund, ...order }, owed) => {
    // The status follows from the numbers: 0 back is COMPLETED, 4000 of 20.000 PARTIALLY_REFUNDED,
    // 20.000 of 20.000 REFUNDED. Amounts become strings, as payments carry them.
    const paid = payments.map(([amount, refunded]) => ({
      amount: String(amount),
      refundedAmount: String(refunded),
      status: refunded === 0 ? 'COMPLETED' : refunded < amount ? 'PARTIALLY_REFUNDED' : 'REFUNDED',
    })) as OrderPayment[];
    // Spread last, so a row's own values win over the defaults of no earlier refund and an
    // unchanged total.
    const known = { refundedBefore: 0, total: order.total, discount: 0, ...refund };
    expect(owedAgain({ status: 'PREPARING', discountTotal: 0, ...order }, paid, known)).toBe(owed);
  },
);
