/*
 * Reads up to eight reports side by side and turns their answers into advice. Two rights decide
 * which queries run, four for each. The running ones are pooled for loading, failure and
 * refetching, while `buildInsights` receives the answers of those that didn't fail. One failed
 * report thus costs only the advice that rests on it.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useHasSeveralBranches } from '@/domain/branches/useHasSeveralBranches';
import type { ReportRangeParams } from '@/domain/reports/periodReport';
import { useCashVariance } from '@/domain/reports/useCashVariance';
import { useInventoryReport } from '@/domain/reports/useInventoryReport';
import { useMarginReport } from '@/domain/reports/useMarginReport';
import { useOverview } from '@/domain/reports/useOverview';
import { useProductPerformance } from '@/domain/reports/useProductPerformance';
import { useRefundsDiscounts } from '@/domain/reports/useRefundsDiscounts';
import { useSalesHeatmap } from '@/domain/reports/useSalesHeatmap';
import { useSalesTrend } from '@/domain/reports/useSalesTrend';
import { readTogether } from '@/shell/pages/pageQuery';
import { useFiguresAtReturn } from '../frame/useFiguresAtReturn';
import { buildInsights } from './buildInsights';

/** A report that could not be read again says nothing rather than something that may be wrong. */
const answerOf = <Report>({ data, isError }: UseQueryResult<Report>) =>
  isError ? undefined : data;

/** Advice from as many reports as the user may see. `periodPhrase`: "este mes". */
export function useBusinessInsights(params: ReportRangeParams, periodPhrase: string) {
  const canDaily = useCan(PERMISSIONS.REPORTS_DAILY);
  const canDetailed = useCan(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  const daily = { enabled: canDaily };
  const detailed = { enabled: canDetailed };

  // Hooks have to run in the same order on each render, so all eight are called and `enabled`
  // holds back those the user may not read.
  const overview = useOverview(params, daily);
  const sales = useSalesTrend({ ...params, groupBy: 'day', compare: true }, daily);
  const products = useProductPerformance({ ...params, direction: 'both', limit: 15 }, daily);
  const heatmap = useSalesHeatmap({ ...params, metric: 'revenue' }, daily);
  const margin = useMarginReport({ ...params, groupBy: 'product' }, detailed);
  const cash = useCashVariance(params, detailed);
  const refunds = useRefundsDiscounts(params, detailed);
  const inventory = useInventoryReport(params, detailed);

  // The keys are words for the user, as `unread` carries them into a sentence. They must differ
  // across both groups, or one report would replace another in the merged object.
  const dailyReports = { resumen: overview, ventas: sales, productos: products, horas: heatmap };
  const detailedReports = {
    margen: margin,
    'arqueo de caja': cash,
    devoluciones: refunds,
    inventario: inventory,
  };
  // Spreading `false` adds nothing, so a missing right leaves out its four reports. They have to
  // be out: a disabled query without data stays pending and would keep the page loading for good.
  const reports = { ...(canDaily && dailyReports), ...(canDetailed && detailedReports) };
  const running = Object.values(reports);
  const reading = readTogether(...running);
  // `every` is true for an empty list, so without the check on length a user with neither right
  // would see an error.
  const isError = running.length > 0 && running.every((query) => query.isError);

  // The sales of a month are not called those of today while today's are on their way.
  const [shownPhrase, setShownPhrase] = useState(periodPhrase);
  // Setting state while rendering makes React render again at once. The two phrases are equal by
  // then, so it doesn't loop.
  if (shownPhrase !== periodPhrase && !overview.isPlaceholderData) setShownPhrase(periodPhrase);

  useFiguresAtReturn(reading);
  const hasOtherBranches = useHasSeveralBranches();

  // Loading lasts until no running query is pending, so the cards don't reshuffle as reports
  // arrive; a retry after total failure counts as loading again. With only one of the two rights,
  // `lockedReports` is 8 - 4 = 4.
  return {
    insights: buildInsights({
      // What was read before a right was taken away is still in memory.
      ...(canDaily && {
        overview: answerOf(overview),
        sales: answerOf(sales),
        products: answerOf(products),
        heatmap: answerOf(heatmap),
      }),
      ...(canDetailed && {
        margin: answerOf(margin),
        cash: answerOf(cash),
        refunds: answerOf(refunds),
        inventory: answerOf(inventory),
      }),
      hasOtherBranches,
      periodLabel: shownPhrase,
      money: formatCLP,
    }),
    isLoading: running.some((query) => query.isPending) || (isError && reading.isFetching),
    isError,
    /** The reports that say nothing here because they could not be read. */
    unread: Object.entries(reports).flatMap(([name, query]) => (query.isError ? [name] : [])),
    isRefreshing: running.some((query) => query.isFetching && query.data !== undefined),
    lockedReports: Object.keys({ ...dailyReports, ...detailedReports }).length - running.length,
    // `void` drops the promise, so this can serve directly as a press handler.
    refetch: () => void reading.refetch(),
  };
}
