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

/**
 * What stands for the parts that the service leaves out: an empty list, and a record without figures. Every
 * part that pages read without asking is named here.
 */
type Blank<Answer> = {
  readonly [Name in keyof Answer as Answer[Name] extends object
    ? Name
    : never]: Answer[Name] extends readonly unknown[] ? [] : Record<string, never>;
};

/** The key names the branch: a report left open would else show its figures under the name of another. */
const reportQuery = <Answer>(
  path: string,
  queryKey: QueryKey,
  params: Params,
  blank: Blank<Answer>,
) =>
  queryOptions({
    queryKey,
    async queryFn({ signal }) {
      const searchParams = listParams(params);
      const answer = await apiClient
        .get(`reports/${path}`, { searchParams, signal })
        .json<Answer>();
      const missing = Object.entries(blank).filter(([name]) => !answer[name as keyof Answer]);
      return { ...answer, ...Object.fromEntries(missing) } as Answer;
    },
    staleTime: FRESH_MS,
  });

/** The last answer stays on the screen while the one for another period loads. */
function usePeriodReport<Answer>(
  path: string,
  keyOf: (params: Params) => QueryKey,
  blank: Blank<Answer>,
  params: ReportRangeParams & Params,
  { enabled = true }: Options = {},
) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...reportQuery<Answer>(path, [...keyOf(params), branchId], params, blank),
    placeholderData: keepPreviousOf([...keyOf({}), branchId]),
    enabled,
  });
}

export const useOverview = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<OverviewReport>(
    'overview',
    rKeys.overview,
    { kpis: [], salesSparkline: [] },
    params,
    options,
  );

export const useSalesTrend = (
  params: ReportRangeParams & { groupBy: 'day' | 'week' | 'month' },
  options?: Options,
) =>
  usePeriodReport<SalesTrendReport>(
    'sales-trend',
    rKeys.salesTrend,
    { totals: {}, points: [], byChannel: [], byCategory: [] },
    params,
    options,
  );

export const useSalesHeatmap = (
  params: ReportRangeParams & { metric: 'revenue' | 'tickets' },
  options?: Options,
) =>
  usePeriodReport<SalesHeatmapReport>(
    'sales-heatmap',
    rKeys.heatmap,
    { cells: [] },
    params,
    options,
  );

export const useMarginReport = (
  params: ReportRangeParams & { groupBy: 'product' | 'category' },
  options?: Options,
) =>
  usePeriodReport<MarginReport>(
    'margin',
    rKeys.margin,
    { totals: {}, coverage: {}, rows: [] },
    params,
    options,
  );

/** `limit` is the length of each list; "both" asks for the least sold, too. */
export const useProductPerformance = (
  params: ReportRangeParams & { direction?: 'both'; limit: number },
  options?: Options,
) =>
  usePeriodReport<ProductPerformanceReport>(
    'product-performance',
    rKeys.productPerf,
    { top: [], bottom: [], neverSold: [] },
    params,
    options,
  );

export const useCashVariance = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<CashVarianceReport>(
    'cash-variance',
    rKeys.cashVariance,
    { rows: [] },
    params,
    options,
  );

export const useCrossCashierSettlements = (params: ReportRangeParams) =>
  usePeriodReport<CrossCashierSettlementsReport>(
    'cross-cashier-settlements',
    rKeys.crossCashierSettlements,
    { rows: [] },
    params,
  );

export const usePaymentsSummary = (params: ReportRangeParams) =>
  usePeriodReport<PaymentsSummaryReport>(
    'payments-summary',
    rKeys.paymentsSummary,
    { methods: [], tipsByStaff: [] },
    params,
  );

export const useRefundsDiscounts = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<RefundsDiscountsReport>(
    'refunds-discounts',
    rKeys.refundsDiscounts,
    { refundsByReason: [], discountsByReason: [], authorizedBy: [] },
    params,
    options,
  );

export const useInventoryReport = (params: ReportRangeParams, options?: Options) =>
  usePeriodReport<InventoryReport>(
    'inventory',
    rKeys.inventory,
    { valuation: {}, lowStock: [], movements: [] },
    params,
    options,
  );

export const useSalesByBranch = (params: ReportRangeParams) =>
  usePeriodReport<SalesByBranchReport>(
    'sales-by-branch',
    rKeys.salesByBranch,
    { rows: [] },
    params,
  );

export const useCashierPerformance = (params: ReportRangeParams) =>
  usePeriodReport<CashierPerformanceReport>(
    'cashier-performance',
    rKeys.cashierPerformance,
    { rows: [] },
    params,
  );

/** Answers 404 before the day's closing. */
export function useZReport(params: { date: string }) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...reportQuery<ZReport>('z-report', [...rKeys.zReport(params), branchId], params, {
      paymentBreakdown: [],
    }),
    retry: false,
    // It has no period to press, and the till may be closed while it waits in another window.
    refetchOnWindowFocus: true,
  });
}
