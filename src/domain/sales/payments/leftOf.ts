import { toDecimal, toSafeDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import type { OrderPayment } from './types';

export const isPaymentRefundable = ({ status }: OrderPayment) =>
  status === 'COMPLETED' || status === 'PARTIALLY_REFUNDED';

/** What is left of a payment to give back. */
export const availableOf = ({ amount, refundedAmount }: OrderPayment) =>
  toDecimal(Number(amount) || 0).minus(Number(refundedAmount) || 0);

/** What is left of all payments together. */
export const leftOf = (payments: readonly OrderPayment[]) =>
  payments
    .filter(isPaymentRefundable)
    .reduce((sum, one) => sum.plus(availableOf(one)), toDecimal(0));

/** What went back of all payments together. */
export const refundedOf = (payments: readonly OrderPayment[]) =>
  payments.reduce((sum, one) => sum.plus(toSafeDecimal(one.refundedAmount)), toDecimal(0));

/** What people have paid beyond the total, and not got back yet. */
export function paidInExcess(
  { total, paidOnWeb }: Pick<PosOrder, 'total' | 'paidOnWeb'>,
  payments: readonly OrderPayment[],
): number {
  const excess = leftOf(payments)
    .plus(paidOnWeb ?? 0)
    .minus(total);
  return excess.greaterThanOrEqualTo(1) ? excess.toNumber() : 0;
}
