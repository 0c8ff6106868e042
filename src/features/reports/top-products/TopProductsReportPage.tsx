/*
 * Asks for the best and the least sold products of the chosen period in one query and shows them
 * through `TopContent`.
 */
import Trophy from 'lucide-react-native/icons/trophy';
import { useProductPerformance } from '@/domain/reports/useProductPerformance';
import { ReportPage } from '../frame/ReportPage';
import { productExport } from '../pdf/dailyPdfs';
import { useReportRange } from '../period/useReportRange';
import { TopContent } from './TopContent';

export function TopProductsReportPage() {
  const range = useReportRange();
  // An empty `top` is enough for the empty text, whatever the other lists hold. The limit of 15 is
  // larger than the cuts for bars and least sold in `TopContent`.
  return (
    <ReportPage
      title="Top productos"
      description="Más y menos vendidos"
      range={range}
      query={useProductPerformance({ ...range.params, direction: 'both', limit: 15 })}
      toExport={productExport}
      isEmpty={({ top }) => top.length === 0}
      emptyLabel="Sin ventas de productos en el período."
      emptyIcon={Trophy}
    >
      {(report) => <TopContent report={report} />}
    </ReportPage>
  );
}
