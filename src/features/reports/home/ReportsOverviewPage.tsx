/*
 * Opens the reports section with the period, the key figures and the menu of reports. The hook
 * supplies the range, the query and the right to see figures. Without that right the figures and
 * the pull to refresh are left out, while the toolbar and the menu stay.
 */
import { router } from 'expo-router';
import { PlainPage } from '@/shell/pages/PlainPage';
import { useAppColor } from '@/ui';
import { ReportAnswer } from '../frame/ReportAnswer';
import { usePulledReport } from '../frame/usePulledReport';
import { ReportToolbar } from '../period/ReportToolbar';
import { KpiGrid } from './KpiGrid';
import { OverviewHero } from './OverviewHero';
import { ReportsMenu } from './ReportsMenu';
import { splitKpis, useReportsOverview } from './useReportsOverview';

export function ReportsOverviewPage() {
  const color = useAppColor();
  const { range, canSeeKpis, overview, rangeLabel } = useReportsOverview();
  // Called whatever the permission, since hooks must run in the same order at each render; only
  // its result is held back below.
  const pulling = usePulledReport(overview);
  return (
    <PlainPage
      title="Reportes"
      description={rangeLabel}
      // Pulled, it would ask for figures that the service refuses.
      pulling={canSeeKpis ? pulling : undefined}
    >
      <ReportToolbar range={range} />
      {canSeeKpis ? (
        <ReportAnswer
          query={overview}
          skeletonRows={7}
          errorLabel="No se pudieron cargar los reportes."
          isEmpty={({ kpis }) => kpis.length === 0}
          emptyLabel="Todavía no hay datos para el período."
        >
          {(report) => {
            // Either part may be missing: without a headline the grid stands alone, and with
            // nothing but a headline there is no grid.
            const { headline, kpis, sparkline } = splitKpis(report);
            return (
              <>
                {headline ? (
                  <OverviewHero
                    kpi={headline}
                    sparkline={sparkline}
                    rangeLabel={rangeLabel}
                    tone={color}
                    onPress={() => router.navigate('/reports/sales')}
                  />
                ) : null}
                {kpis.length > 0 ? <KpiGrid kpis={kpis} /> : null}
              </>
            );
          }}
        </ReportAnswer>
      ) : null}
      <ReportsMenu below={overview.status} />
    </PlainPage>
  );
}
