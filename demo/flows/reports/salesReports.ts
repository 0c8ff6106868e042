/*
 * Works out the sales trend, the heatmap and the comparison of branches from the sales that
 * salesOf finds for a branch and its days. The sales are grouped by a key, such as a working day,
 * a channel or an hour, then added up as Decimals and turned into pesos for the answer. The
 * grouping by day and the shares are exported too, so that other reports can split sales in the
 * same way. Nothing is stored between calls.
 */
import { Decimal } from 'decimal.js';
import { addDays, SHORT_MONTHS, shortDay, shortDayAndYear } from '@/core/dates/calendarDate';
import type { SalesByBranchReport } from '@/domain/reports/useSalesByBranch';
import type { SalesHeatmapReport } from '@/domain/reports/useSalesHeatmap';
import type { SalesTrendReport } from '@/domain/reports/useSalesTrend';
import { mayDo } from '../../engine/access';
import { type Branch, rowsOf, type State } from '../../state';
import { totalsOf } from '../pricing';
import { type Asked, changesSince, groupBy, largestFirst, pesos } from './asked';
import { averageOf, clockAt, type Days, dayAt, type Sale, salesOf, sumOf, totalOf } from './sales';
import { categoryIdOf, categoryNamed, extrasIn, linesOf, revenueOf } from './soldLines';

export const discountOf = ({ order }: Sale) =>
  order.adjustments.length ? totalsOf(order).discountTotal : 0;

function mondayOf(day: string): string {
  const weekday = new Date(`${day}T00:00:00Z`).getUTCDay();
  // getUTCDay counts from Sunday as 0. A Sunday goes back (0 + 6) % 7 = 6 days, a Monday (1 + 6) %
  // 7 = 0.
  return addDays(day, -((weekday + 6) % 7));
}

/** What a day belongs to where it doesn't stand for itself. */
const BUCKETS: Record<string, (day: string) => string> = {
  week: mondayOf,
  month: (day) => day.slice(0, 7),
};

/**
 * Months are written from 01 but SHORT_MONTHS is indexed from 0, so '03' picks entry 2.
 */
const monthAndYear = (month: string) =>
  `${SHORT_MONTHS[Number(month.slice(5)) - 1]} ${month.slice(0, 4)}`;

/** The first and last day of a year would have one name. */
function nameOf({ days, query }: Asked) {
  // A week goes on to the names for days, since its key is its Monday.
  if (query.groupBy === 'month') return monthAndYear;
  const isOneYear = days.dateFrom.slice(0, 4) === days.dateTo.slice(0, 4);
  return isOneYear ? shortDay : shortDayAndYear;
}

/**
 * Days are compared as text, which works because year, month and day stand in that order with
 * leading zeros. The list is empty when dateFrom comes after dateTo.
 */
export function daysIn({ dateFrom, dateTo }: Days): string[] {
  const days: string[] = [];
  for (let day = dateFrom; day <= dateTo; day = addDays(day, 1)) days.push(day);
  return days;
}

export const salesPerDay = (sales: readonly Sale[], branch: Branch) =>
  groupBy(sales, ({ soldAt }) => dayAt(branch, Date.parse(soldAt)));

function pointsOf(sales: readonly Sale[], asked: Asked) {
  const perDay = salesPerDay(sales, asked.branch);
  // The days of the range are grouped, not the sales, so a period without sales still gets its
  // point, at 0. Without a known groupBy, String leaves each day as its own key.
  const groups = groupBy(daysIn(asked.days), BUCKETS[asked.query.groupBy ?? ''] ?? String);
  const wordsOf = nameOf(asked);
  return [...groups].map(([key, members]) => ({
    period: wordsOf(key),
    total: pesos(sumOf(members, (day) => totalOf(perDay.get(day) ?? []))),
  }));
}

/**
 * Left as Decimals, the form in which salesTrend hands both periods to changesSince.
 */
function figuresOf(sales: readonly Sale[]) {
  const total = totalOf(sales);
  return {
    total,
    orderCount: new Decimal(sales.length),
    avgTicket: averageOf(total, sales.length),
  };
}

/** Each of the two lists adds up to the sales. */
export function sharesOf(
  state: State,
  sales: readonly Sale[],
): Pick<SalesTrendReport, 'byChannel' | 'byCategory'> {
  const channels = groupBy(sales, ({ order }) => order.channel);
  const categories = groupBy(linesOf(sales), ({ item }) => categoryIdOf(state, item));
  const goods = [...categories].map(([id, lines]) => ({
    name: categoryNamed(state, id),
    total: revenueOf(lines),
  }));
  // Deposits, deliveries and surcharges belong to no product; without them the categories would
  // fall short of the sales.
  const extras = extrasIn(sales).filter(({ total }) => !total.isZero());
  return {
    byChannel: [...channels]
      .map(([channel, own]) => ({ channel, total: pesos(totalOf(own)) }))
      .sort(largestFirst(({ total }) => total)),
    byCategory: [...goods, ...extras]
      .map(({ name, total }) => ({ categoryName: name, total: pesos(total) }))
      .sort(largestFirst(({ total }) => total)),
  };
}

/**
 * The earlier period is read only when compare is 'true'; otherwise the answer has no comparison
 * key at all.
 */
export function salesTrend(asked: Asked): SalesTrendReport {
  const { state, branch, days, before, query } = asked;
  const sales = salesOf(state, branch, days);
  const figures = figuresOf(sales);
  return {
    ...days,
    totals: {
      total: pesos(figures.total),
      orderCount: sales.length,
      avgTicket: pesos(figures.avgTicket),
      discountTotal: pesos(sumOf(sales, discountOf)),
    },
    ...(query.compare === 'true' && {
      comparison: { metrics: changesSince(figuresOf(salesOf(state, branch, before)), figures) },
    }),
    points: pointsOf(sales, asked),
    ...sharesOf(state, sales),
  };
}

export function salesHeatmap({ state, branch, days }: Asked): SalesHeatmapReport {
  const slots = groupBy(salesOf(state, branch, days), (sale) => {
    // The weekday is that of the working day, the hour that of the clock. If the day starts at 5,
    // a sale at 01:00 on a Sunday belongs to Saturday and gets the key '6 1'.
    const weekday = new Date(dayAt(branch, Date.parse(sale.soldAt))).getUTCDay();
    return `${weekday} ${clockAt(sale, branch).getUTCHours()}`;
  });
  const cells = [...slots].map(([slot, sales]) => {
    const [dow = 0, hour = 0] = slot.split(' ').map(Number);
    return { dow, hour, count: sales.length, revenue: pesos(totalOf(sales)) };
  });
  // The 0 stands in for the peaks when there are no cells; Math.max of nothing would be -Infinity.
  return {
    ...days,
    cells,
    peakCount: Math.max(0, ...cells.map(({ count }) => count)),
    peakRevenue: pesos(Decimal.max(0, ...cells.map(({ revenue }) => revenue))),
  };
}

/** The only report on more than the caller's branch: on all whose reports the caller may read. */
export function salesByBranch({ caller, state, branch, days }: Asked): SalesByBranchReport {
  // The permission is asked for each branch by putting its id into a copy of the caller.
  const branches = rowsOf(state.branches, branch.tenantId).filter(
    ({ id, deletedAt }) => !deletedAt && mayDo({ ...caller, branchId: id }, 'REPORTS_DAILY'),
  );
  const rows = branches
    .map((one) => {
      // Passing `one` measures the days by that branch's own time zone and start of day.
      const sales = salesOf(state, one, days);
      const total = totalOf(sales);
      return {
        locationId: one.id,
        locationName: one.name,
        orderCount: sales.length,
        salesTotal: pesos(total),
        avgTicket: pesos(averageOf(total, sales.length)),
      };
    })
    .sort(largestFirst(({ salesTotal }) => salesTotal));
  return { ...days, totalSales: pesos(sumOf(rows, ({ salesTotal }) => salesTotal)), rows };
}
