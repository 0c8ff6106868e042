/*
 * Ties the chosen date range, the inventory query and the PDF export to one ReportPage, whose
 * child function turns a report into InventoryContent. The same range goes to the frame and, as
 * range.params, to the query, so both follow one choice.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import { useInventoryReport } from '@/domain/reports/useInventoryReport';
import { ReportPage } from '../frame/ReportPage';
import { inventoryExport } from '../pdf/controlPdfs';
import { useReportRange } from '../period/useReportRange';
import { InventoryContent } from './InventoryContent';

export function InventoryReportPage() {
  const range = useReportRange();
  return (
    <ReportPage
      title="Inventario"
      description="Valorización y bajo stock"
      range={range}
      query={useInventoryReport(range.params)}
      toExport={inventoryExport}
      // The stock is worth something, whether or not anything moved.
      isEmpty={() => false}
      emptyLabel="Sin datos de inventario."
      emptyIcon={Boxes}
    >
      {(report) => <InventoryContent report={report} />}
    </ReportPage>
  );
}
