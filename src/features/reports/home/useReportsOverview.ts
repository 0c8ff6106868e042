/*
 * Reads the overview for the chosen range and returns it with the range, the right to see it and a
 * heading. The heading is made from the answer, not from the range that was asked for.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { OverviewReport } from '@/domain/reports/useOverview';
import { useOverview } from '@/domain/reports/useOverview';
import { useReportRange } from '../period/useReportRange';
import { periodLabel } from './periodLabel';

/** The sales lead; the other figures follow in the service's order. */
export function splitKpis({ kpis, salesSparkline }: OverviewReport) {
  // Without a `sales` figure `headline` is undefined and `kpis` keeps them all.
  return {
    headline: kpis.find(({ key }) => key === 'sales'),
    kpis: kpis.filter(({ key }) => key !== 'sales'),
    sparkline: salesSparkline,
  };
}

export function useReportsOverview() {
  const range = useReportRange();
  const canSeeKpis = useCan(PERMISSIONS.REPORTS_DAILY);
  const overview = useOverview(range.params, { enabled: canSeeKpis });
  return { range, canSeeKpis, overview, rangeLabel: periodLabel(overview.data) };
}
