import Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import type { PosOrder, ServerAmount } from '@/domain/orders/types';
import { availableOf, isPaymentRefundable, leftOf } from '@/domain/sales/payments/leftOf';
import type { OrderPayment } from '@/domain/sales/payments/types';

/** Missing and unreadable amounts count as 0. */
export const amountOf = (amount: ServerAmount | null | undefined) => toDecimal(Number(amount) || 0);

export const sumOf = (amounts: readonly Decimal[]) =>
  amounts.reduce((sum, amount) => sum.plus(amount), toDecimal(0));

/** What each method gives back when all of it returns the way it came. */
export function leftByMethod(payments: readonly OrderPayment[]) {
  const refundable = payments.filter(isPaymentRefundable);
  const methodIds = new Set(refundable.map(({ paymentMethodId }) => paymentMethodId));
  return [...methodIds].map((methodId) => ({
    methodId,
    amount: leftOf(refundable.filter(({ paymentMethodId }) => paymentMethodId === methodId)),
  }));
}

/**
 * What is asked for, or all that is left of a payment when that is less than a peso away: amounts show
 * without their cents, and nobody comes back for cents that stay behind.
 */
export function withLastCents(asked: number, available: Decimal): number {
  const isAll = asked > 0 && available.minus(asked).abs().lessThan(1);
  return isAll ? available.toNumber() : asked;
}

/** Whether the payments show that a refund was made since `before`. */
export function showRefund(
  now: readonly OrderPayment[],
  before: readonly OrderPayment[],
  /** Null stands for every payment, and for all that was left of it. */
  { paymentId, amount }: { paymentId: string | null; amount: number | null },
) {
  const affected = before.filter(
    (payment) => isPaymentRefundable(payment) && (paymentId === null || payment.id === paymentId),
  );
  const isGivenBack = (payment: OrderPayment) => {
    const left = amount === null ? 0 : Decimal.max(availableOf(payment).minus(amount), 0);
    const after = now.find(({ id }) => id === payment.id);
    if (!after) return false;
    // Of a payment of $0, only its status tells.
    const isFree = availableOf(payment).isZero();
    return isFree ? !isPaymentRefundable(after) : availableOf(after).lessThanOrEqualTo(left);
  };
  return affected.length > 0 && affected.every(isGivenBack);
}

/** What was taken off the whole order, and off no line of it. */
export const orderDiscount = ({
  items,
  discountTotal,
}: Pick<PosOrder, 'items' | 'discountTotal'>) =>
  Decimal.max(
    amountOf(discountTotal).minus(sumOf(items.map((item) => amountOf(item.discountTotal)))),
    0,
  );
