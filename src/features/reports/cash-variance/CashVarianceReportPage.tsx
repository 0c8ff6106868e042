/*
 * Connects the cash variance query to the common report frame. The range has to be read first, as
 * its params feed the query. The frame gets range, query, export and the test for emptiness, and
 * hands a report to the content.
 */
import Scale from 'lucide-react-native/icons/scale';
import { useCashVariance } from '@/domain/reports/useCashVariance';
import { ReportPage } from '../frame/ReportPage';
import { cashVarianceExport } from '../pdf/controlPdfs';
import { useReportRange } from '../period/useReportRange';
import { CashVarianceContent } from './CashVarianceContent';

export function CashVarianceReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Arqueo de caja"
      description="Descuadre por cajero"
      range={range}
      query={useCashVariance(range.params)}
      toExport={cashVarianceExport}
      isEmpty={({ rows }) => rows.length === 0}
      emptyLabel="Sin sesiones conciliadas en el período."
      emptyIcon={Scale}
    >
      {(report) => <CashVarianceContent report={report} />}
    </ReportPage>
  );
}
