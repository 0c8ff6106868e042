import type { StatDirection } from '@/ui/stat/StatTile';
import {
  type Change,
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type ReportKpi = Change & {
  /** "sales", "avgTicket", "margin", "refunds", "tips", "cash", "inventory", or one that is new. */
  key: string;
  label: string;
  /** Worded by the service: never formatted again. */
  value: string;
  direction?: StatDirection;
};

export type OverviewReport = Period & {
  kpis: ReportKpi[];
  salesSparkline: number[];
};

export const useOverview = (params: ReportRangeParams, options?: PeriodReportOptions) =>
  usePeriodReport<OverviewReport>('overview', { kpis: [], salesSparkline: [] }, params, options);
