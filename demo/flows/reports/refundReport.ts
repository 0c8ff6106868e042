/*
 * Tells how much went back to customers and how much was taken off prices, each by its reason, and
 * who approved the refunds. Refunds are picked by their own date and discounts by the sales of the
 * days, so the two don't need to concern the same orders. Discounts are shared among their reasons
 * within the limit of what discountOf gives for the sale.
 */
import { Decimal } from 'decimal.js';
import type { RefundsDiscountsReport } from '@/domain/reports/useRefundsDiscounts';
import type { Refund } from '../../records/sales';
import { type Branch, rowsOf, type State } from '../../state';
import { adjustedBase, adjustmentAmount } from '../pricing';
import { type Asked, groupBy, largestFirst, percentOf, personNamed, pesos } from './asked';
import { type Days, type Sale, salesOf, sumOf, totalOf, within } from './sales';
import { discountOf } from './salesReports';

/** What went back to customers in those days, whenever they had bought. */
export function refundsOf(state: State, branch: Branch, days: Days): Refund[] {
  // A refund names its order but is matched to the branch through it; one whose order isn't found
  // belongs to no branch and is left out.
  const isInTime = within(branch, days);
  return rowsOf(state.refunds, branch.tenantId).filter(
    ({ posOrderId, createdAt }) =>
      isInTime(createdAt) && state.orders.get(posOrderId)?.locationId === branch.id,
  );
}

type Reasoned = { reason: string | null; amount: Decimal.Value };

/**
 * A reason of null and an empty one fall into the same group, which is given back as null.
 */
const byReason = (entries: readonly Reasoned[]) =>
  [...groupBy(entries, ({ reason }) => reason ?? '')]
    .map(([reason, own]) => ({
      reason: reason || null,
      count: own.length,
      amount: pesos(sumOf(own, ({ amount }) => amount)),
    }))
    .sort(largestFirst(({ amount }) => amount));

/**
 * Nobody takes more off than there is to pay, whatever was keyed in. What a promotion takes off several
 * lines is one discount.
 */
function discountsIn(sale: Sale): Reasoned[] {
  const { order } = sale;
  // Each discount takes from what the earlier ones have left. If 1000 came off in all and two
  // discounts ask for 800 and 700, they get 800 and 200, so the reasons never add up to more than
  // the sale's own discount.
  let left = new Decimal(discountOf(sale));
  const discounts = order.adjustments.filter(({ type }) => type === 'DISCOUNT');
  // An adjustment without a promotion takes its own id as the key and so stays alone, while those
  // of one promotion come together.
  return [...groupBy(discounts, ({ id, promotionId = id }) => promotionId).values()].map((own) => {
    // Each adjustment is reckoned on its own base before they are added up, since a promotion may
    // touch several lines.
    const asked = sumOf(own, (one) => adjustmentAmount(one, adjustedBase(order, one), order));
    const amount = Decimal.min(left, asked);
    left = left.minus(amount);
    return { reason: own[0]?.reason ?? null, amount };
  });
}

export function refundsDiscounts({ state, branch, days }: Asked): RefundsDiscountsReport {
  const sales = salesOf(state, branch, days);
  const refunds = refundsOf(state, branch, days);
  const grossSales = totalOf(sales);
  const refundTotal = sumOf(refunds, ({ amount }) => amount);
  const discountTotal = sumOf(sales, discountOf);
  // The discount rate is taken of what the sales would have been without discounts: 1000 off with
  // 9000 sold is 1000 of 10000. The refund rate is taken of the sales of these days, even if the
  // goods were bought earlier.
  return {
    ...days,
    grossSales: pesos(grossSales),
    refundTotal: pesos(refundTotal),
    refundCount: refunds.length,
    refundRatePct: percentOf(refundTotal, grossSales),
    discountTotal: pesos(discountTotal),
    discountRatePct: percentOf(discountTotal, grossSales.plus(discountTotal)),
    refundsByReason: byReason(refunds),
    discountsByReason: byReason(sales.flatMap(discountsIn)),
    authorizedBy: [...groupBy(refunds, ({ approvedBy = '' }) => approvedBy)].map(([id, own]) => ({
      approverUserId: id || null,
      approverName: id ? personNamed(state, id) : null,
      count: own.length,
    })),
  };
}
