/*
 * Fetches revenue, cost and margin for a period, in total and by product or category.
 */
import type { ServerAmount } from '@/domain/orders/types';
import {
  type Change,
  type Figures,
  type Percent,
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type MarginReport = Period & {
  totals: Figures<'revenue' | 'cogs' | 'margin'> & Figures<'marginPct', Percent | null>;
  /**
   * Has no blank, so readers must allow for its absence, and for that of `metrics` within it.
   */
  comparison?: { metrics?: Figures<'margin' | 'revenue', Change> };
  coverage: Figures<'linesMissingCost', number> & Figures<'costCoveragePct', Percent | null>;
  rows: {
    id: string;
    name: string;
    revenue: ServerAmount;
    cogs: ServerAmount;
    margin: ServerAmount;
    marginPct: Percent | null;
    /** What was sold of it without a known cost, which the other figures leave out. */
    revenueMissingCost?: ServerAmount;
  }[];
};

/**
 * `groupBy` goes with the dates into the query key and the request, so each grouping is a query of
 * its own.
 */
export const useMarginReport = (
  params: ReportRangeParams & { groupBy: 'product' | 'category' },
  options?: PeriodReportOptions,
) =>
  usePeriodReport<MarginReport>('margin', { totals: {}, coverage: {}, rows: [] }, params, options);
