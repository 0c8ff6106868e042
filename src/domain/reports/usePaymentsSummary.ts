/*
 * Feeds one report path and one set of empty lists to the shared period query and returns its
 * result unchanged. Only `methods` and `tipsByStaff` get an empty value here; the three totals get
 * none.
 */
import type { ServerAmount } from '@/domain/orders/types';
import { type Period, type ReportRangeParams, usePeriodReport } from './periodReport';

export type PaymentsSummaryReport = Period & {
  /** Without tips. */
  totalAmount: ServerAmount;
  totalTips: ServerAmount;
  totalSurcharge: ServerAmount;
  methods: {
    paymentMethod: string;
    transactionCount: number;
    totalAmount: ServerAmount;
    totalTips: ServerAmount;
  }[];
  tipsByStaff: {
    staffUserId: string;
    staffName: string;
    allocationCount: number;
    amount: ServerAmount;
  }[];
};

export const usePaymentsSummary = (params: ReportRangeParams) =>
  usePeriodReport<PaymentsSummaryReport>(
    'payments-summary',
    { methods: [], tipsByStaff: [] },
    params,
  );
