import Decimal from 'decimal.js';
import { roundMoney, toDecimal } from '@/core/money/money';
import type { PosOrder, PosOrderItem, ServerAmount } from '@/domain/orders/types';
import { availableOf, isRefundable, leftOf } from '@/domain/sales/payments/leftOf';
import type { OrderPayment } from '@/domain/sales/payments/types';

/** How many units of each line the customer gives back, by the line's id. */
export type ReturnedUnits = Readonly<Record<string, number>>;

/** Missing and unreadable amounts count as 0. */
const amountOf = (amount: ServerAmount | null | undefined) => toDecimal(Number(amount) || 0);

const sumOf = (amounts: readonly Decimal[]) =>
  amounts.reduce((sum, amount) => sum.plus(amount), toDecimal(0));

/** What each method gives back when all of it returns the way it came. */
export function leftByMethod(payments: readonly OrderPayment[]) {
  const refundable = payments.filter(isRefundable);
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
    (payment) => isRefundable(payment) && (paymentId === null || payment.id === paymentId),
  );
  const isGivenBack = (payment: OrderPayment) => {
    const left = amount === null ? 0 : Decimal.max(availableOf(payment).minus(amount), 0);
    const after = now.find(({ id }) => id === payment.id);
    return after !== undefined && availableOf(after).lessThanOrEqualTo(left);
  };
  return affected.length > 0 && affected.every(isGivenBack);
}

type PaidOrder = Pick<
  PosOrder,
  'items' | 'discountTotal' | 'depositTotal' | 'taxTotal' | 'taxModeSnapshot'
>;

const netOf = ({ lineTotal, discountTotal }: PosOrderItem) =>
  amountOf(lineTotal).minus(amountOf(discountTotal));

/** What was taken off the whole order, and off no line of it. */
export const orderDiscount = ({
  items,
  discountTotal,
}: Pick<PaidOrder, 'items' | 'discountTotal'>) =>
  Decimal.max(
    amountOf(discountTotal).minus(sumOf(items.map((item) => amountOf(item.discountTotal)))),
    0,
  );

/**
 * What the customer paid for the returned units: with their options and deposits, less the discounts of
 * their line and their share of those of the whole order. Other lines may have earned those: then it was
 * more, up to `most`.
 */
export function worthOfUnits(
  order: PaidOrder,
  units: ReturnedUnits,
): { worth: number; most: number } {
  const { items } = order;
  const returnedOf = (item: PosOrderItem, sum: Decimal) =>
    sum.times(units[item.id] ?? 0).div(item.quantity);
  // Containers come back at what was left for them: no discount ever took anything off that.
  const deposit = sumOf(items.map((item) => returnedOf(item, amountOf(item.depositTotal))));
  const isDepositKnown = items.some(({ depositTotal }) => depositTotal != null);
  const mostDeposit = isDepositKnown ? deposit : amountOf(order.depositTotal);
  const net = sumOf(items.map(netOf));
  if (net.lessThanOrEqualTo(0)) {
    return { worth: roundMoney(deposit), most: roundMoney(mostDeposit) };
  }
  const taxOnTop = amountOf(order.taxModeSnapshot === 'EXCLUSIVE' ? order.taxTotal : 0);
  const paid = Decimal.max(net.minus(orderDiscount(order)), 0).plus(taxOnTop);
  const returned = sumOf(items.map((item) => returnedOf(item, netOf(item))));
  const shareOf = (sum: Decimal) => returned.times(sum).div(net);
  return {
    worth: roundMoney(shareOf(paid).plus(deposit)),
    most: roundMoney(Decimal.min(shareOf(net.plus(taxOnTop)), paid).plus(mostDeposit)),
  };
}
