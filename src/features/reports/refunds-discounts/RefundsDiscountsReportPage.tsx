/*
 * Connects the chosen period, the refunds query and the PDF export to the common report frame, and
 * hands the loaded report to `RefundsContent`.
 */
import Undo2 from 'lucide-react-native/icons/undo-2';
import { useRefundsDiscounts } from '@/domain/reports/useRefundsDiscounts';
import { ReportPage } from '../frame/ReportPage';
import { refundsExport } from '../pdf/controlPdfs';
import { useReportRange } from '../period/useReportRange';
import { RefundsContent } from './RefundsContent';

/**
 * The query hook is called inside the JSX, so it must stay unconditional there. A new period
 * changes `range.params` and with it what the hook is asked for.
 */
export function RefundsDiscountsReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Devoluciones y descuentos"
      description="Control de ajustes"
      range={range}
      query={useRefundsDiscounts(range.params)}
      toExport={refundsExport}
      // A period without either is good news, and has its figures.
      isEmpty={() => false}
      emptyLabel="Sin datos en el período."
      emptyIcon={Undo2}
    >
      {(report) => <RefundsContent report={report} />}
    </ReportPage>
  );
}
