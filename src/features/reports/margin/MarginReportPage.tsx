/*
 * Ties the date range, the grouping and the margin query to one ReportPage, and draws the loaded
 * report with MarginContent. The grouping is the page's own state: the segmented control sets it,
 * the query takes it along with the range, and the content picks its title by it.
 */
import Percent from 'lucide-react-native/icons/percent';
import { useState } from 'react';
import { useMarginReport } from '@/domain/reports/useMarginReport';
import { Segmented } from '@/ui';
import { ReportPage } from '../frame/ReportPage';
import { marginExport } from '../pdf/controlPdfs';
import { useReportRange } from '../period/useReportRange';
import { MarginContent, type MarginGrouping } from './MarginContent';

/**
 * The values are typed as MarginGrouping, so an option that the query and the content don't know
 * fails to compile.
 */
const GROUPINGS: readonly { value: MarginGrouping; label: string }[] = [
  { value: 'product', label: 'Producto' },
  { value: 'category', label: 'Categoría' },
];

export function MarginReportPage() {
  const range = useReportRange();
  const [groupBy, setGroupBy] = useState<MarginGrouping>('product');
  return (
    <ReportPage
      title="Margen"
      description="Rentabilidad del período"
      range={range}
      query={useMarginReport({ ...range.params, groupBy })}
      showCompare
      choices={
        <Segmented label="Agrupar por" value={groupBy} options={GROUPINGS} onChange={setGroupBy} />
      }
      toExport={marginExport}
      isEmpty={({ rows }) => rows.length === 0}
      emptyLabel="Sin datos de margen en el período."
      emptyIcon={Percent}
    >
      {(report) => <MarginContent report={report} groupBy={groupBy} />}
    </ReportPage>
  );
}
