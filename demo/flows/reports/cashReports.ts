/*
 * Builds three reports on the work at the tills: the differences found at closing, what each
 * cashier sold and gave back, and the last closing of one day. The first and the third start from
 * closingsOf, which picks the tills of a branch that were counted and closed in the period. The
 * second starts from the sales and refunds of the period and joins them by person. Nothing is
 * stored, and sums stay Decimal until pesos writes them into the answer.
 */
import { Decimal } from 'decimal.js';
import { isCalendarDate } from '@/core/dates/calendarDate';
import type { CashierPerformanceReport } from '@/domain/reports/useCashierPerformance';
import type { CashVarianceReport } from '@/domain/reports/useCashVariance';
import type { ZReport } from '@/domain/reports/useZReport';
import { found, Refusal } from '../../engine/refusal';
import type { Service } from '../../engine/service';
import type { Till } from '../../records/sales';
import { type Branch, rowsOf, type State } from '../../state';
import { cashMoved } from '../cashMovements';
import { isReceived } from '../pricing';
import { expectedCash, paymentsOf } from '../tills';
import { type Asked, groupBy, largestFirst, personNamed, pesos } from './asked';
import { byTender, chargedBy } from './paymentReports';
import { refundsOf } from './refundReport';
import { averageOf, type Days, type Sale, salesOf, sumOf, totalOf, within } from './sales';
import { discountOf } from './salesReports';

/** From this many pesos on, a cashier's differences are worth a look. */
const WORTH_A_LOOK = 5000;
/** The same for what a cashier gave back, as a part of what they sold. */
const MANY_REFUNDS = 0.1;

/**
 * A till that was closed, counted and compared. Only past isClosing may the three fields be read
 * without a null check.
 */
type Closing = Till & { closedAt: string; countedCash: string; difference: string };

const isClosing = (till: Till): till is Closing =>
  till.closedAt !== null && till.countedCash !== null && till.difference !== null;

/**
 * The closing time decides, so a till opened the evening before and closed after midnight belongs
 * to the later day.
 */
export function closingsOf(state: State, branch: Branch, days: Days): Closing[] {
  const isInTime = within(branch, days);
  return rowsOf(state.tills, branch.tenantId)
    .filter(isClosing)
    .filter(({ locationId, closedAt }) => locationId === branch.id && isInTime(closedAt));
}

/**
 * Adds the differences without their signs, so that a surplus can't hide a shortage: -3000 and
 * 2000 make 5000 here, but -1000 as a plain sum.
 */
export const missingOrLeft = (closings: readonly Closing[]) =>
  sumOf(closings, ({ difference }) => new Decimal(difference).abs());

export function cashVariance({ state, branch, days }: Asked): CashVarianceReport {
  // Totals and rows come from this one list, so they agree with each other. A cashier is flagged
  // by the sum without signs, from exactly WORTH_A_LOOK on, even if their plain difference is
  // small.
  const closings = closingsOf(state, branch, days);
  return {
    ...days,
    totalDifference: pesos(sumOf(closings, ({ difference }) => difference)),
    totalAbsDifference: pesos(missingOrLeft(closings)),
    reconciledSessions: closings.length,
    rows: [...groupBy(closings, ({ userId }) => userId)]
      .map(([userId, own]) => ({
        userId,
        userName: personNamed(state, userId),
        sessionCount: own.length,
        shortSessions: own.filter(({ difference }) => Number(difference) < 0).length,
        expectedCash: pesos(sumOf(own, (till) => expectedCash(state, till))),
        countedCash: pesos(sumOf(own, ({ countedCash }) => countedCash)),
        difference: pesos(sumOf(own, ({ difference }) => difference)),
        absDifference: pesos(missingOrLeft(own)),
        flagged: missingOrLeft(own).greaterThanOrEqualTo(WORTH_A_LOOK),
      }))
      .sort(largestFirst(({ absDifference }) => absDifference)),
  };
}

/** Several cashiers may have charged one order. */
function chargesIn(state: State, sales: readonly Sale[]) {
  // Makes one entry per received payment, so an order paid in two parts can count for two
  // cashiers, each with their own amount.
  return sales.flatMap(({ order }) => {
    const payments = order.payments.filter(isReceived).map((payment) => ({
      order,
      userId: chargedBy(state, payment),
      amount: payment.amount,
    }));
    // Given away whole.
    const userId = state.tills.get(order.sessionId)?.userId ?? '';
    // Without this entry of zero, an order that nobody paid for would be missing from the order
    // count. It goes to the user of the till where the order was made.
    return payments.length ? payments : [{ order, userId, amount: '0' }];
  });
}

export function cashierPerformance({ state, branch, days }: Asked): CashierPerformanceReport {
  const sales = salesOf(state, branch, days);
  const refunds = refundsOf(state, branch, days);
  const charged = groupBy(chargesIn(state, sales), ({ userId }) => userId);
  // A refund counts for who gave it back, and only when that isn't recorded for the user of its
  // till.
  const givenBack = groupBy(
    refunds,
    ({ refundedBy, sessionId }) => refundedBy ?? state.tills.get(sessionId)?.userId ?? '',
  );
  // Also who sold nothing may have given money back.
  const rows = [...new Set([...charged.keys(), ...givenBack.keys()])].map((userId) => {
    const own = charged.get(userId) ?? [];
    const total = sumOf(own, ({ amount }) => amount);
    // Counts orders, not payments: two cards on one order make two entries but one order, and the
    // average ticket is divided by that.
    const orderCount = new Set(own.map(({ order }) => order)).size;
    // Flagged above a tenth of the sales, not at it: with 10000 sold, 1000 given back passes and
    // 1001 is flagged. For someone who sold nothing the limit is zero, so any amount given back
    // flags them.
    const refunded = sumOf(givenBack.get(userId) ?? [], ({ amount }) => amount);
    return {
      userId,
      userName: personNamed(state, userId),
      orderCount,
      salesTotal: pesos(total),
      avgTicket: pesos(averageOf(total, orderCount)),
      refundTotal: pesos(refunded),
      flagged: refunded.greaterThan(total.times(MANY_REFUNDS)),
    };
  });
  // These totals are summed from the sales and refunds themselves, not from the rows.
  return {
    ...days,
    totalSales: pesos(totalOf(sales)),
    totalRefunds: pesos(sumOf(refunds, ({ amount }) => amount)),
    totalDiscounts: pesos(sumOf(sales, discountOf)),
    rows: rows.sort(largestFirst(({ salesTotal }) => salesTotal)),
  };
}

/** The last closing of a day. */
export function zReport({ state }: Service, branch: Branch, date: string): ZReport {
  if (!isCalendarDate(date)) throw new Refusal(400, null, 'La fecha no es válida.');
  const closings = closingsOf(state, branch, { dateFrom: date, dateTo: date });
  // Sorts a copy by closing time and takes the latest. On a day without closings this is
  // undefined, which found has to deal with before the till is used.
  const last = closings.toSorted((a, b) => a.closedAt.localeCompare(b.closedAt)).at(-1);
  const till = found(last, 'un cierre de ese día');
  const payments = paymentsOf(state, till);
  const { cashIn, cashOut } = cashMoved(state, till);
  // Orders without any payment don't show up in the payments of the till, so they are looked up by
  // its session to be counted.
  const givenAway = rowsOf(state.orders, till.tenantId)
    .filter(({ sessionId, status }) => sessionId === till.id && status === 'COMPLETED')
    .filter((order) => order.payments.length === 0)
    .map(({ id }) => id);
  // The set counts an order once however it was paid: three payments on two orders and one order
  // given away make 3.
  return {
    cashierName: personNamed(state, till.userId),
    openedAt: till.openedAt,
    orderCount: new Set([...payments.map(({ posOrderId }) => posOrderId), ...givenAway]).size,
    totalSales: pesos(sumOf(payments, ({ amount }) => amount)),
    openingFloat: till.openingFloat,
    totalCashIn: pesos(cashIn),
    totalCashOut: pesos(cashOut),
    expectedCash: pesos(expectedCash(state, till)),
    countedCash: till.countedCash,
    difference: till.difference,
    paymentBreakdown: byTender(state, payments),
  };
}
