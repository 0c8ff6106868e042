/*
 * Ties the date range, the payments query and the PDF export to one ReportPage, and draws the
 * loaded report with PaymentsContent. A report without methods counts as empty, even if it should
 * hold tips by staff.
 */
import CreditCard from 'lucide-react-native/icons/credit-card';
import { usePaymentsSummary } from '@/domain/reports/usePaymentsSummary';
import { ReportPage } from '../frame/ReportPage';
import { paymentsExport } from '../pdf/dailyPdfs';
import { useReportRange } from '../period/useReportRange';
import { PaymentsContent } from './PaymentsContent';

export function PaymentMethodsReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Pagos y propinas"
      description="Cómo cobra el negocio"
      range={range}
      query={usePaymentsSummary(range.params)}
      toExport={paymentsExport}
      isEmpty={({ methods }) => methods.length === 0}
      emptyLabel="Sin cobros en el período."
      emptyIcon={CreditCard}
    >
      {(report) => <PaymentsContent report={report} />}
    </ReportPage>
  );
}
