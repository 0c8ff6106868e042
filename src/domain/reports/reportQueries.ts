import { type QueryKey, queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { rKeys } from './reportKeys';
import type {
  CashierPerformanceReport,
  CashVarianceReport,
  CrossCashierSettlementsReport,
  InventoryReport,
  MarginReport,
  OverviewReport,
  PaymentsSummaryReport,
  ProductPerformanceReport,
  RefundsDiscountsReport,
  SalesByBranchReport,
  SalesHeatmapReport,
  SalesTrendReport,
  ZReport,
} from './types';

const FRESH_MS = 30_000;

/** Whole days "YYYY-MM-DD", both of them included. */
export type ReportRangeParams = {
  dateFrom: string;
  dateTo: string;
  /** Asks for the changes since the period before. Left out otherwise. */
  compare?: true;
};

type Params = Parameters<typeof listParams>[0];
type Options = { enabled?: boolean };

/** The key names the branch: a report left open would else show its figures under the name of another. */
const reportQuery = <Answer>(path: string, queryKey: QueryKey, params: Params) =>
  queryOptions({
    queryKey,
    queryFn: ({ signal }) =>
      apiClient.get(`reports/${path}`, { searchParams: listParams(params), signal }).json<Answer>(),
    staleTime: FRESH_MS,
  });

/** The last answer stays on the screen while the one for another period loads. */
function usePeriodReport<Answer>(
  path: string,
  keyOf: (params: Params) => QueryKey,
  params: ReportRangeParams & Params,
  { enabled = true }: Options = {},
) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...reportQuery<Answer>(path, [...keyOf(params), branchId], params),
    placeholderData: keepPreviousOf([...keyOf({}), branchId]),
    enabled,
  });
}

export const useOverview = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<OverviewReport>('overview', rKeys.overview, params, options);

export const useSalesTrend = (
  params: ReportRangeParams & { groupBy: 'day' | 'week' | 'month' },
  options?: Options,
) => usePeriodReport<SalesTrendReport>('sales-trend', rKeys.salesTrend, params, options);

export const useSalesHeatmap = (
  params: ReportRangeParams & { metric: 'revenue' | 'tickets' },
  options?: Options,
) => usePeriodReport<SalesHeatmapReport>('sales-heatmap', rKeys.heatmap, params, options);

export const useMarginReport = (
  params: ReportRangeParams & { groupBy: 'product' | 'category' },
  options?: Options,
) => usePeriodReport<MarginReport>('margin', rKeys.margin, params, options);

/** `limit` is the length of each list; "both" asks for the least sold, too. */
export const useProductPerformance = (
  params: ReportRangeParams & { direction?: 'both'; limit: number },
  options?: Options,
) =>
  usePeriodReport<ProductPerformanceReport>(
    'product-performance',
    rKeys.productPerf,
    params,
    options,
  );

export const useCashVariance = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<CashVarianceReport>('cash-variance', rKeys.cashVariance, params, options);

export const useCrossCashierSettlements = (params: ReportRangeParams) =>
  usePeriodReport<CrossCashierSettlementsReport>(
    'cross-cashier-settlements',
    rKeys.crossCashierSettlements,
    params,
  );

export const usePaymentsSummary = (params: ReportRangeParams) =>
  usePeriodReport<PaymentsSummaryReport>('payments-summary', rKeys.paymentsSummary, params);

export const useRefundsDiscounts = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<RefundsDiscountsReport>(
    'refunds-discounts',
    rKeys.refundsDiscounts,
    params,
    options,
  );

export const useInventoryReport = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<InventoryReport>('inventory', rKeys.inventory, params, options);

export const useSalesByBranch = (params: ReportRangeParams) =>
  usePeriodReport<SalesByBranchReport>('sales-by-branch', rKeys.salesByBranch, params);

export const useCashierPerformance = (params: ReportRangeParams) =>
  usePeriodReport<CashierPerformanceReport>(
    'cashier-performance',
    rKeys.cashierPerformance,
    params,
  );

/** Answers 404 before the day's closing. */
export function useZReport(params: { date: string }) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...reportQuery<ZReport>('z-report', [...rKeys.zReport(params), branchId], params),
    retry: false,
  });
}
