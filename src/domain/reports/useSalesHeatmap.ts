/*
 * Asks the shared period query for `sales-heatmap`, sending the chosen metric along with the
 * range. Only `cells` gets an empty value; both peaks are optional, so a reader must allow for
 * their absence.
 */
import type { ServerAmount } from '@/domain/orders/types';
import {
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type SalesHeatmapReport = Period & {
  /** `dow` is 0 on Sundays. An hour without sales may be missing. */
  cells: { dow: number; hour: number; count: number; revenue: ServerAmount }[];
  peakCount?: number;
  peakRevenue?: ServerAmount;
};

export const useSalesHeatmap = (
  params: ReportRangeParams & { metric: 'revenue' | 'tickets' },
  options?: PeriodReportOptions,
) => usePeriodReport<SalesHeatmapReport>('sales-heatmap', { cells: [] }, params, options);
