/*
 * Fetches the sales, refunds and discounts of a period by cashier. Missing rows arrive as an empty
 * list, but a missing total stays undefined, as only lists and records get a blank.
 */
import type { ServerAmount } from '@/domain/orders/types';
import { type Period, type ReportRangeParams, usePeriodReport } from './periodReport';

export type CashierPerformanceReport = Period & {
  totalSales: ServerAmount;
  totalRefunds: ServerAmount;
  totalDiscounts: ServerAmount;
  /** In ranked order. */
  rows: {
    userId: string;
    userName: string;
    orderCount: number;
    salesTotal: ServerAmount;
    avgTicket: ServerAmount;
    refundTotal: ServerAmount;
    flagged: boolean;
  }[];
};

export const useCashierPerformance = (params: ReportRangeParams) =>
  usePeriodReport<CashierPerformanceReport>('cashier-performance', { rows: [] }, params);
