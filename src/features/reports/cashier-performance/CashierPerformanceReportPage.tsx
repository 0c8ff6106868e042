/*
 * Connects the cashier performance query to the common report frame. The chosen range supplies the
 * query's params, so a new range means a new query. A report without rows counts as empty; the
 * content is drawn from the report handed back.
 */
import UserCheck from 'lucide-react-native/icons/user-check';
import { useCashierPerformance } from '@/domain/reports/useCashierPerformance';
import { ReportPage } from '../frame/ReportPage';
import { cashierExport } from '../pdf/controlPdfs';
import { useReportRange } from '../period/useReportRange';
import { CashierContent } from './CashierContent';

export function CashierPerformanceReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Rendimiento por cajero"
      description="Ventas, devoluciones y alertas"
      range={range}
      query={useCashierPerformance(range.params)}
      toExport={cashierExport}
      isEmpty={({ rows }) => rows.length === 0}
      emptyLabel="Sin actividad de cajeros en el período."
      emptyIcon={UserCheck}
    >
      {(report) => <CashierContent report={report} />}
    </ReportPage>
  );
}
