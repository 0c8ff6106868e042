/*
 * Tells what payments came in over some days, by tender and by who gets the tips, and which of
 * them were charged by someone other than the person who took the order. Both reports start from
 * paymentsIn, which pairs each payment with its order, because the waiter and the surcharges are
 * kept on the order while the till and the tip are on the payment. Amounts stay exact while they
 * are summed and turn into pesos at the end.
 */
import { Decimal } from 'decimal.js';
import type { CrossCashierSettlementsReport } from '@/domain/reports/useCrossCashierSettlements';
import type { PaymentsSummaryReport } from '@/domain/reports/usePaymentsSummary';
import type { Payment } from '../../records/sales';
import { type Branch, rowsOf, type State } from '../../state';
import { isReceived, PAID_ONLINE } from '../pricing';
import { type Asked, groupBy, largestFirst, personNamed, pesos } from './asked';
import { type Days, dayAt, sumOf, within } from './sales';
import { shareOut } from './soldLines';

/** The money that came in in those days, also for what is still owed in part. */
export function paymentsIn(state: State, branch: Branch, days: Days) {
  // The time of the payment decides, not that of the order. An order paid half today and half
  // tomorrow gives one payment to each day.
  const isInTime = within(branch, days);
  return rowsOf(state.orders, branch.tenantId)
    .filter(({ locationId }) => locationId === branch.id)
    .flatMap((order) =>
      order.payments
        .filter((payment) => isReceived(payment) && isInTime(payment.createdAt))
        .map((payment) => ({ order, payment })),
    );
}

/**
 * A payment whose method isn't among those of the state goes under the name of online payment.
 */
const tenderName = (state: State, { paymentMethodId }: Payment) =>
  state.paymentMethods.get(paymentMethodId)?.name ?? PAID_ONLINE.name;

type Paid = ReturnType<typeof paymentsIn>;

export const tipsIn = (payments: Paid) => sumOf(payments, ({ payment }) => payment.tip);

/**
 * Surcharges are adjustments of the order that carry the id of the payment they were made for;
 * adjustments with another paymentId or none are left out.
 */
const surchargeWith = ({ order, payment }: Paid[number]) =>
  sumOf(
    order.adjustments.filter(({ paymentId }) => paymentId === payment.id),
    ({ value }) => value,
  );

/**
 * An empty id stands for a till that isn't found. The pool drops such ids before it shares
 * anything out.
 */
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

type TipShare = { staffUserId: string; count: number; amount: Decimal };

const servedBy = (state: State, { order, payment }: Paid[number]) =>
  order.waiterId ?? tillOwner(state, payment);

/** The tips of each day, in equal parts for whoever worked on it. */
function pooledTips(state: State, branch: Branch, payments: Paid): TipShare[] {
  // Payments and shifts go through the same reckoning of days, so that a payment after midnight
  // can still meet the shift of the evening before.
  const dayOf = (instant: string) => dayAt(branch, Date.parse(instant));
  const shifts = rowsOf(state.staffShifts, branch.tenantId).filter(
    ({ locationId }) => locationId === branch.id,
  );
  // Each day is shared out by itself, so tips of one day don't reach people who worked on another
  // one alone.
  return [...groupBy(payments, ({ payment }) => dayOf(payment.createdAt))].flatMap(([day, own]) => {
    // Whoever served or charged is on the team even without a shift on record.
    const sellers = own.flatMap((paid) => [servedBy(state, paid), chargedBy(state, paid.payment)]);
    // A shift belongs to the day on which it was clocked in, even if it runs on into the next.
    const others = shifts.filter(({ clockedInAt }) => dayOf(clockedInAt) === day);
    // The set gives one part to a person who served, charged and clocked in on the same day.
    const team = [...new Set([...sellers, ...others.map(({ userId }) => userId)])].filter(Boolean);
    // Equal weights make equal parts: 1500 among a team of four is 375 each. The parts come back
    // in the order of the team, which the index below relies on.
    const parts = shareOut(
      tipsIn(own),
      team.map(() => new Decimal(1)),
    );
    // Everyone on the team gets the full number of tipped payments of that day, so these counts
    // add up to more than there were payments once the team has more than one person.
    const count = own.filter(hasTip).length;
    return parts.map((amount, index) => ({ staffUserId: team[index] ?? '', count, amount }));
  });
}

const hasTip = ({ payment }: Paid[number]) => Number(payment.tip) > 0;

/** What people get of the tips, as the branch shares them out. */
function tipShares(state: State, branch: Branch, payments: Paid): TipShare[] {
  // A branch that has set nothing shares its tips as a pool.
  const mode = branch.settings.tipsDistributionMode ?? 'POOLED';
  // Nobody is listed then, though totalTips still tells what was left.
  if (mode === 'NONE') return [];
  if (mode === 'POOLED') return pooledTips(state, branch, payments);
  // In the remaining case a tip goes whole to whoever served. Payments without a tip come along
  // with an amount of 0 and a count of 0.
  return payments.map((paid) => ({
    staffUserId: servedBy(state, paid),
    count: Number(hasTip(paid)),
    amount: new Decimal(paid.payment.tip),
  }));
}

export function paymentsSummary({ state, branch, days }: Asked): PaymentsSummaryReport {
  const payments = paymentsIn(state, branch, days);
  // Drops shares of nothing, so that nobody is listed who got no tip.
  const shares = tipShares(state, branch, payments).filter(({ amount }) => !amount.isZero());
  return {
    ...days,
    totalAmount: pesos(sumOf(payments, ({ payment }) => payment.amount)),
    totalTips: pesos(tipsIn(payments)),
    totalSurcharge: pesos(sumOf(payments, surchargeWith)),
    methods: byTender(
      state,
      payments.map(({ payment }) => payment),
    ).map(({ amount, tips, ...row }) => ({ ...row, totalAmount: amount, totalTips: tips })),
    tipsByStaff: [...groupBy(shares, ({ staffUserId }) => staffUserId)]
      .map(([staffUserId, own]) => ({
        staffUserId,
        staffName: personNamed(state, staffUserId),
        allocationCount: own.reduce((sum, { count }) => sum + count, 0),
        amount: pesos(sumOf(own, ({ amount }) => amount)),
      }))
      .sort(largestFirst(({ amount }) => amount)),
  };
}

/** Whoever charged; payments of earlier days know only their till. */
export const chargedBy = (state: State, payment: Payment) =>
  payment.chargedBy ?? tillOwner(state, payment);

/** What waiters take is always charged by others, and what guests paid on the web by nobody. */
function isCrossed({ members }: State, { order: { waiterId }, payment }: Paid[number]): boolean {
  // Reads the field itself and not the function chargedBy, whose fallback to the owner of the till
  // would present a guess as a fact. A payment that doesn't say who charged it is never counted as
  // crossed.
  if (!waiterId || !payment.chargedBy || waiterId === payment.chargedBy) return false;
  // Somebody no longer found among the members counts as crossed, since undefined isn't 'WAITER'.
  return members.get(waiterId)?.userType !== 'WAITER';
}

/** Charged by another cashier than the one who took the order, also where both work with one till. */
export function crossCashierSettlements(asked: Asked): CrossCashierSettlementsReport {
  const { state, branch, days } = asked;
  // The filter has already made a new array, so sorting in place leaves the state as it was.
  // Latest payments come first.
  const rows = paymentsIn(state, branch, days)
    .filter((paid) => isCrossed(state, paid))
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
      takenCashierName: personNamed(state, order.waiterId ?? ''),
      chargedCashierName: personNamed(state, chargedBy(state, payment)),
    })),
  };
}
