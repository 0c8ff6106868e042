/*
 * Asks the shared period query for `refunds-discounts` and types the answer. The three lists get
 * an empty value here, while amounts, counts and rates get none. Both rates may be null, as may a
 * row's reason or approver, so readers must handle null before they show them.
 */
import type { ServerAmount } from '@/domain/orders/types';
import {
  type Percent,
  type Period,
  type PeriodReportOptions,
  type ReportRangeParams,
  usePeriodReport,
} from './periodReport';

type ReasonRow = { reason: string | null; count: number; amount: ServerAmount };

export type RefundsDiscountsReport = Period & {
  grossSales: ServerAmount;
  refundTotal: ServerAmount;
  refundCount: number;
  refundRatePct: Percent | null;
  discountTotal: ServerAmount;
  discountRatePct: Percent | null;
  refundsByReason: ReasonRow[];
  discountsByReason: ReasonRow[];
  authorizedBy: { approverUserId: string | null; approverName: string | null; count: number }[];
};

export const useRefundsDiscounts = (params: ReportRangeParams, options?: PeriodReportOptions) =>
  usePeriodReport<RefundsDiscountsReport>(
    'refunds-discounts',
    { refundsByReason: [], discountsByReason: [], authorizedBy: [] },
    params,
    options,
  );
