/*
 * Shows activity by day and hour, with a switch between revenue and tickets below the period. The
 * metric lives here because two places need it: the query's params and the content, which picks
 * the figures to draw.
 */
import Flame from 'lucide-react-native/icons/flame';
import { useState } from 'react';
import { useSalesHeatmap } from '@/domain/reports/useSalesHeatmap';
import { Segmented } from '@/ui';
import { ReportPage } from '../frame/ReportPage';
import { heatmapExport } from '../pdf/dailyPdfs';
import { useReportRange } from '../period/useReportRange';
import { HeatmapContent } from './HeatmapContent';

/**
 * The values stay literal through "as const", so HeatmapMetric follows this list: an entry added
 * here widens the type, and HeatmapContent has to accept it too.
 */
const METRICS = [
  { value: 'revenue', label: 'Ingresos' },
  { value: 'tickets', label: 'Tickets' },
] as const;

type HeatmapMetric = (typeof METRICS)[number]['value'];

export function HeatmapReportPage() {
  const range = useReportRange();
  const [metric, setMetric] = useState<HeatmapMetric>('revenue');
  return (
    <ReportPage
      title="Mapa de calor"
      description="Horas y días de mayor actividad"
      range={range}
      query={useSalesHeatmap({ ...range.params, metric })}
      choices={<Segmented label="Métrica" value={metric} options={METRICS} onChange={setMetric} />}
      toExport={heatmapExport}
      isEmpty={({ cells }) => cells.length === 0}
      emptyLabel="Sin actividad en el período."
      emptyIcon={Flame}
    >
      {(report) => <HeatmapContent report={report} metric={metric} />}
    </ReportPage>
  );
}
