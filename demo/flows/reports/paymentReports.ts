import type { CrossCashierSettlementsReport, PaymentsSummaryReport } from '@/domain/reports/types';
import type { Payment } from '../../records/sales';
import { type Branch, rowsOf, type State } from '../../state';
import { isReceived, PAID_ONLINE } from '../pricing';
import { type Asked, groupBy, largestFirst, personNamed, pesos } from './asked';
import { type Days, sumOf, within } from './sales';

/** The money that came in in those days, also for what is still owed in part. */
export function paymentsIn(state: State, branch: Branch, days: Days) {
  const isInTime = within(branch, days);
  return rowsOf(state.orders, branch.tenantId)
    .filter(({ locationId }) => locationId === branch.id)
    .flatMap((order) =>
      order.payments
        .filter((payment) => isReceived(payment) && isInTime(payment.createdAt))
        .map((payment) => ({ order, payment })),
    );
}

const tenderName = (state: State, { paymentMethodId }: Payment) =>
  state.paymentMethods.get(paymentMethodId)?.name ?? PAID_ONLINE.name;

type Paid = ReturnType<typeof paymentsIn>;

export const tipsIn = (payments: Paid) => sumOf(payments, ({ payment }) => payment.tip);

const surchargeWith = ({ order, payment }: Paid[number]) =>
  sumOf(
    order.adjustments.filter(({ paymentId }) => paymentId === payment.id),
    ({ value }) => value,
  );

const tillOwner = (state: State, { sessionId }: Pick<Payment, 'sessionId'>) =>
  state.tills.get(sessionId)?.userId ?? '';

/** What a list of payments comes to by tender. The closing of a till words it the same way. */
export const byTender = (state: State, payments: readonly Payment[]) =>
  [...groupBy(payments, (payment) => tenderName(state, payment))]
    .map(([paymentMethod, own]) => ({
      paymentMethod,
      transactionCount: own.length,
      amount: pesos(sumOf(own, ({ amount }) => amount)),
      tips: pesos(sumOf(own, ({ tip }) => tip)),
    }))
    .sort(largestFirst(({ amount }) => amount));

export function paymentsSummary({ state, branch, days }: Asked): PaymentsSummaryReport {
  const payments = paymentsIn(state, branch, days);
  const tipped = payments.filter(({ payment }) => Number(payment.tip) > 0);
  const receivers = groupBy(
    tipped,
    ({ order, payment }) => order.waiterId ?? tillOwner(state, payment),
  );
  return {
    ...days,
    totalAmount: pesos(sumOf(payments, ({ payment }) => payment.amount)),
    totalTips: pesos(tipsIn(payments)),
    totalSurcharge: pesos(sumOf(payments, surchargeWith)),
    methods: byTender(
      state,
      payments.map(({ payment }) => payment),
    ).map(({ amount, tips, ...row }) => ({ ...row, totalAmount: amount, totalTips: tips })),
    tipsByStaff: [...receivers]
      .map(([staffUserId, own]) => ({
        staffUserId,
        staffName: personNamed(state, staffUserId),
        allocationCount: own.length,
        amount: pesos(sumOf(own, ({ payment }) => payment.tip)),
      }))
      .sort(largestFirst(({ amount }) => amount)),
  };
}

/** Whoever charged; payments of earlier days know only their till. */
export const chargedBy = (state: State, payment: Payment) =>
  payment.chargedBy ?? tillOwner(state, payment);

/** Paid into the till of another cashier than the one who took the order. */
export function crossCashierSettlements(asked: Asked): CrossCashierSettlementsReport {
  const { state, branch, days } = asked;
  const rows = paymentsIn(state, branch, days)
    .filter(({ order, payment }) => tillOwner(state, payment) !== tillOwner(state, order))
    .sort((a, b) => b.payment.createdAt.localeCompare(a.payment.createdAt));
  return {
    ...days,
    count: rows.length,
    totalAmount: pesos(sumOf(rows, ({ payment }) => payment.amount)),
    rows: rows.map(({ order, payment }) => ({
      paymentId: payment.id,
      orderId: order.id,
      orderNumber: order.orderNumber,
      amount: payment.amount,
      takenCashierName: personNamed(state, tillOwner(state, order)),
      chargedCashierName: personNamed(state, tillOwner(state, payment)),
    })),
  };
}
