/*
 * Puts together the key figures of a branch for some days, each with its change against the
 * earlier days, and a small curve of sales. The same figuresOf runs over both spans, so that now
 * and then are measured alike, and kpi words each pair for the screen. A figure that is null
 * travels through as unknown and ends as a dash without a change.
 */
import type { Decimal } from 'decimal.js';
import { formatCLP } from '@/core/money/money';
import { dayStartHour } from '@/domain/branches/dayStartHour';
import type { OverviewReport, ReportKpi } from '@/domain/reports/useOverview';
import { mayDo } from '../../engine/access';
import type { Branch, State } from '../../state';
import { stockOf } from '../inventoryItems';
import type { Asked } from './asked';
import { closingsOf, missingOrLeft } from './cashReports';
import { stockValue } from './inventoryReport';
import { marginLines } from './marginLines';
import { marginOf } from './marginReport';
import { paymentsIn, tipsIn } from './paymentReports';
import { refundsOf } from './refundReport';
import {
  averageOf,
  changeSince,
  clockAt,
  type Days,
  directionOf,
  type Sale,
  salesOf,
  sumOf,
  totalOf,
} from './sales';
import { daysIn, salesPerDay } from './salesReports';

/** Null stands for what nobody knows. */
type Known = Decimal | null;

/**
 * A Decimal of zero is still an object and so truthy, which means that the checks here catch null
 * and not zero: no sales at all show as an amount, an unknown margin as a dash. With null on
 * either side changeSince isn't called and deltaPct is null.
 */
const kpi = (key: string, label: string, now: Known, before: Known): ReportKpi => {
  const change = now && before && changeSince(before, now);
  return {
    key,
    label,
    value: now ? formatCLP(now.toFixed()) : '—',
    deltaPct: change?.toFixed() ?? null,
    direction: directionOf(change),
  };
};

/**
 * The sales themselves are handed back beside the sums, so that the curve is drawn from the very
 * list that the total comes from.
 */
function figuresOf(state: State, branch: Branch, days: Days) {
  const sales = salesOf(state, branch, days);
  const total = totalOf(sales);
  const { margin, revenue } = marginOf(marginLines(state, branch, days));
  return {
    sales,
    total,
    avgTicket: averageOf(total, sales.length),
    tips: tipsIn(paymentsIn(state, branch, days)),
    refunds: sumOf(refundsOf(state, branch, days), ({ amount }) => amount),
    // Without any cost, a day of sales would seem to have earned nothing.
    margin: revenue.isZero() && sales.length > 0 ? null : margin,
    miscounted: missingOrLeft(closingsOf(state, branch, days)),
  };
}

/** A single day by its hours, from the first sale to the last. */
export function sparklineOf(sales: readonly Sale[], branch: Branch, days: Days): number[] {
  // Several days give one number for each day of the span, with 0 for a day without sales.
  if (days.dateFrom !== days.dateTo) {
    const perDay = salesPerDay(sales, branch);
    return daysIn(days).map((day) => totalOf(perDay.get(day) ?? []).toNumber());
  }
  if (sales.length === 0) return [];
  // An hour after midnight comes behind those of the evening.
  const start = dayStartHour(branch.settings);
  // Counts hours from the start of the business day. With a start at 5, a sale at 20 h becomes 15
  // and one at half past midnight (0 - 5 + 24) % 24 = 19. Adding 24 keeps the remainder from going
  // negative.
  const hours = sales.map((sale) => (clockAt(sale, branch).getUTCHours() - start + 24) % 24);
  const first = Math.min(...hours);
  // Quiet hours between the first and last sale stay in as 0. Sales at 15 and 19 give a length of
  // 19 - 15 + 1 = 5, with zeros in the middle three places.
  return Array.from({ length: Math.max(...hours) - first + 1 }, (_, index) =>
    totalOf(sales.filter((_sale, at) => hours[at] === first + index)).toNumber(),
  );
}

export function overview({ caller, state, branch, days, before }: Asked): OverviewReport {
  const now = figuresOf(state, branch, days);
  const then = figuresOf(state, branch, before);
  const kpis = [
    kpi('sales', 'Ventas', now.total, then.total),
    kpi('avgTicket', 'Ticket prom.', now.avgTicket, then.avgTicket),
    kpi('tips', 'Propinas', now.tips, then.tips),
    kpi('refunds', 'Devoluciones', now.refunds, then.refunds),
  ];
  // Callers without this permission get the list without these entries, not with blank ones.
  if (mayDo(caller, 'REPORTS_FINANCIAL_DETAILED')) {
    kpis.push(
      kpi('margin', 'Margen', now.margin, then.margin),
      kpi('cash', 'Descuadre', now.miscounted, then.miscounted),
      // Nobody knows what the stock was worth earlier.
      kpi('inventory', 'Valor del stock', stockValue(stockOf(state, branch.tenantId)), null),
    );
  }
  return { ...days, kpis, salesSparkline: sparklineOf(now.sales, branch, days) };
}
