/*
 * Fetches the cash counted against the cash expected, by user, over a period. usePeriodReport puts
 * an empty list for missing rows, while the totals stay as the service sent them.
 */
import type { ServerAmount } from '@/domain/orders/types';
import {
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

export type CashVarianceReport = Period & {
  totalDifference: ServerAmount;
  totalAbsDifference: ServerAmount;
  reconciledSessions: number;
  rows: {
    userId: string;
    userName: string;
    sessionCount: number;
    shortSessions: number;
    expectedCash: ServerAmount;
    countedCash: ServerAmount;
    /** Counted less expected: negative where money is missing. */
    difference: ServerAmount;
    absDifference: ServerAmount;
    flagged: boolean;
  }[];
};

/**
 * With `enabled` false in the options, nothing is requested on mounting.
 */
export const useCashVariance = (params: ReportRangeParams, options?: PeriodReportOptions) =>
  usePeriodReport<CashVarianceReport>('cash-variance', { rows: [] }, params, options);
