/*
 * Asks the shared period query for `sales-trend`, sending `groupBy` along with the range. The
 * three lists and `totals` get empty values here, but `comparison` gets none. Both it and its
 * `metrics` are optional, so a reader has to check each level before reaching a change.
 */
import type { ServerAmount } from '@/domain/orders/types';
import {
  type Change,
  type Figures,
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type SalesTrendReport = Period & {
  totals: Figures<'total' | 'avgTicket' | 'discountTotal'> & Figures<'orderCount', number>;
  comparison?: { metrics?: Figures<'total' | 'orderCount' | 'avgTicket', Change> };
  /** A day, week or month each, the earliest first. */
  points: { period: string; total: ServerAmount }[];
  byChannel: { channel: string; total: ServerAmount }[];
  /** The largest first. */
  byCategory: { categoryName: string; total: ServerAmount }[];
};

export const useSalesTrend = (
  params: ReportRangeParams & { groupBy: 'day' | 'week' | 'month' },
  options?: PeriodReportOptions,
) =>
  usePeriodReport<SalesTrendReport>(
    'sales-trend',
    { totals: {}, points: [], byChannel: [], byCategory: [] },
    params,
    options,
  );
