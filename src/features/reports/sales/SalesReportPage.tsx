/*
 * Lets people pick a period and a grouping for the sales trend and shows the report they lead to.
 * The grouping is kept here because both the query and the content need the same one.
 */
import ChartLine from 'lucide-react-native/icons/chart-line';
import { useState } from 'react';
import { useSalesTrend } from '@/domain/reports/useSalesTrend';
import { Segmented } from '@/ui';
import { ReportPage } from '../frame/ReportPage';
import { salesExport } from '../pdf/dailyPdfs';
import { useReportRange } from '../period/useReportRange';
import { SalesContent, type SalesGrouping } from './SalesContent';

/**
 * The type ties each value to a key of `UNITS` in `SalesContent`.
 */
const GROUPINGS: readonly { value: SalesGrouping; label: string }[] = [
  { value: 'day', label: 'Día' },
  { value: 'week', label: 'Semana' },
  { value: 'month', label: 'Mes' },
];

export function SalesReportPage() {
  const range = useReportRange();
  // Kept apart from the period, so choosing other days doesn't reset it.
  const [groupBy, setGroupBy] = useState<SalesGrouping>('day');
  // Empty means an order count of exactly 0. A missing count doesn't match, so the content appears
  // and shows "—" for it.
  return (
    <ReportPage
      title="Ventas"
      description="Tendencia del período"
      range={range}
      query={useSalesTrend({ ...range.params, groupBy })}
      showCompare
      choices={
        <Segmented label="Agrupar por" value={groupBy} options={GROUPINGS} onChange={setGroupBy} />
      }
      toExport={salesExport}
      isEmpty={({ totals }) => totals.orderCount === 0}
      emptyLabel="Sin ventas en el período."
      emptyIcon={ChartLine}
    >
      {(report) => <SalesContent report={report} groupBy={groupBy} />}
    </ReportPage>
  );
}
