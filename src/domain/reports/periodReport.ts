import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import { rKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { ServerAmount } from '@/domain/orders/types';

const FRESH_MS = 30_000;

/** Whole days "YYYY-MM-DD", both of them included. */
export type ReportRangeParams = {
  dateFrom: string;
  dateTo: string;
  /** Asks for the changes since the period before. Left out otherwise. */
  compare?: true;
};

/** In per cent: 15 is fifteen of a hundred. */
export type Percent = string | number;

/** Null without anything to compare with. */
export type Change = { deltaPct?: Percent | null };

/**
 * Figures that belong together. The service may leave them out, and what nobody knows is not shown as 0.
 */
export type Figures<Name extends string, Figure = ServerAmount> = Partial<Record<Name, Figure>>;

/** The first and the last day that an answer covers. */
export type Period = { dateFrom: string; dateTo: string };

/** The service's reports of a period, by their place there. Their files have the same. */
export type PeriodReport =
  | 'overview'
  | 'sales-trend'
  | 'sales-heatmap'
  | 'product-performance'
  | 'payments-summary'
  | 'sales-by-branch'
  | 'margin'
  | 'cash-variance'
  | 'cross-cashier-settlements'
  | 'cashier-performance'
  | 'refunds-discounts'
  | 'inventory';

type Params = Parameters<typeof listParams>[0];

/**
 * What stands for the parts that the service leaves out: an empty list, and a record without figures. Every
 * part that pages read without asking is named here.
 */
type Blank<Answer> = {
  readonly [Name in keyof Answer as Answer[Name] extends object
    ? Name
    : never]: Answer[Name] extends readonly unknown[] ? [] : Record<string, never>;
};

/** `path` is the report's place in the service. */
export const reportQuery = <Answer>(
  path: PeriodReport | 'z-report',
  blank: Blank<Answer>,
  params: Params,
  branchId: string | null,
) =>
  queryOptions({
    queryKey: rKeys.report(path, params, branchId),
    async queryFn({ signal }) {
      const searchParams = listParams(params);
      const answer = await apiClient
        .get(`reports/${path}`, { searchParams, signal })
        .json<Answer>();
      const missing = Object.entries(blank).filter(([name]) => !answer[name as keyof Answer]);
      return { ...answer, ...Object.fromEntries(missing) } as Answer;
    },
    staleTime: FRESH_MS,
    // Who takes up the phone again wants to know how it stands now.
    refetchOnWindowFocus: true,
  });

export type PeriodReportOptions = { enabled?: boolean };

/** The last answer stays on the screen while the one for another period loads. */
export function usePeriodReport<Answer>(
  path: PeriodReport,
  blank: Blank<Answer>,
  params: ReportRangeParams & Params,
  { enabled = true }: PeriodReportOptions = {},
) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...reportQuery<Answer>(path, blank, params, branchId),
    placeholderData: keepPreviousOf(rKeys.report(path, {}, branchId)),
    enabled,
  });
}
