/*
 * Feeds the chosen period into the branch query and lets the report frame show the result through
 * `BranchContent`, or the empty text when the report has no rows.
 */
import Building2 from 'lucide-react-native/icons/building-2';
import { useSalesByBranch } from '@/domain/reports/useSalesByBranch';
import { ReportPage } from '../frame/ReportPage';
import { salesByBranchExport } from '../pdf/dailyPdfs';
import { useReportRange } from '../period/useReportRange';
import { BranchContent } from './BranchContent';

/**
 * The period starts as the current month, the default of `useReportRange`, and lives as long as
 * this page is mounted.
 */
export function SalesByBranchReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Sucursales"
      description="Comparativa de ventas"
      range={range}
      query={useSalesByBranch(range.params)}
      toExport={salesByBranchExport}
      isEmpty={({ rows }) => rows.length === 0}
      emptyLabel="Sin ventas por sucursal en el período."
      emptyIcon={Building2}
    >
      {(report) => <BranchContent report={report} />}
    </ReportPage>
  );
}
