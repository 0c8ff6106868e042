/*
 * Lists the orders that one cashier took and another charged over a chosen period. One range
 * object goes both to the page's toolbar and, through its params, to the query, so that the
 * figures asked for follow the days picked. An answer without rows counts as empty.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import { useCrossCashierSettlements } from '@/domain/reports/useCrossCashierSettlements';
import { ReportPage } from '../frame/ReportPage';
import { crossCashierExport } from '../pdf/controlPdfs';
import { useReportRange } from '../period/useReportRange';
import { CrossCashierContent } from './CrossCashierContent';

export function CrossCashierReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Cobros entre cajas"
      description="Órdenes tomadas y cobradas por distintos cajeros"
      range={range}
      query={useCrossCashierSettlements(range.params)}
      toExport={crossCashierExport}
      isEmpty={({ rows }) => rows.length === 0}
      emptyLabel="Sin cobros cruzados en el período."
      emptyIcon={ArrowLeftRight}
    >
      {(report) => <CrossCashierContent report={report} />}
    </ReportPage>
  );
}
