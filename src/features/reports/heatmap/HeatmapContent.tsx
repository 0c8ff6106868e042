/*
 * Turns the cells of a heatmap answer into plain values for the chosen metric and draws them in a
 * card. Changing the metric only picks another field of the same cells, along with its peak and
 * its formatter.
 */
import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import type { SalesHeatmapReport } from '@/domain/reports/useSalesHeatmap';
import { ChartCard } from '../charts/ChartCard';
import { heatmapPeak } from '../charts/chartMath';
import { HeatmapView } from '../charts/HeatmapView';
import { countOrNone } from '../rows/reportTexts';

type HeatmapContentProps = { report: SalesHeatmapReport; metric: 'revenue' | 'tickets' };

/** Every answer has both figures, so that the other one shows at once. */
export function HeatmapContent({ report, metric }: HeatmapContentProps) {
  const { cells, peakRevenue, peakCount } = report;
  // Set by the view through onFit; once true, the hint to swipe goes away.
  const [areAllInSight, setAllInSight] = useState(false);
  const isMoney = metric === 'revenue';
  const data = cells.map(({ dow, hour, revenue, count }) => ({
    dow,
    hour,
    value: isMoney ? Number(revenue) : count,
  }));
  // Where the service gives no peak, the highest of the mapped cells takes its place. A peak of 0
  // is kept, since only null and undefined fall through.
  const peak = isMoney ? peakRevenue : peakCount;
  return (
    <ChartCard
      title="Actividad por día y hora"
      trailing={areAllInSight ? undefined : 'Deslizá para ver las 24 h'}
      isEmpty={cells.length === 0}
    >
      <HeatmapView
        data={data}
        peak={Number(peak ?? heatmapPeak(data)?.value)}
        valueFormatter={isMoney ? formatCLP : countOrNone}
        onFit={setAllInSight}
      />
    </ChartCard>
  );
}
