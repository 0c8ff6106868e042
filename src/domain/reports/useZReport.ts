import { useQuery } from '@tanstack/react-query';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { ServerAmount } from '@/domain/orders/types';
import { reportQuery } from './periodReport';

/** The cash closing of one day. */
export type ZReport = {
  cashierName: string;
  openedAt: string;
  orderCount: number;
  totalSales: ServerAmount;
  openingFloat: ServerAmount;
  totalCashIn: ServerAmount;
  totalCashOut: ServerAmount;
  expectedCash: ServerAmount;
  /** Null when nobody counted. */
  countedCash: ServerAmount | null;
  difference: ServerAmount | null;
  paymentBreakdown: {
    paymentMethod: string;
    transactionCount: number;
    amount: ServerAmount;
    tips: ServerAmount;
  }[];
};

/** Answers 404 before the day's closing. */
export function useZReport(params: { date: string }) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...reportQuery<ZReport>('z-report', { paymentBreakdown: [] }, params, branchId),
    retry: false,
    // The till may have closed a moment ago.
    staleTime: 0,
  });
}
