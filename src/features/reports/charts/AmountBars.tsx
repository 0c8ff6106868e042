/*
 * Puts amounts into a titled card as bars, each written out by formatCLP; with no entries the card
 * shows its own text for emptiness instead.
 */
import { formatCLP } from '@/core/money/money';
import { BarChartView } from './BarChartView';
import { ChartCard } from './ChartCard';
import type { ChartDatum } from './chartMath';

type AmountBarsProps = { title: string; trailing?: string; data: readonly ChartDatum[] };

/** Who or what brought how much money. */
export const AmountBars = ({ title, trailing, data }: AmountBarsProps) => (
  <ChartCard title={title} trailing={trailing} isEmpty={data.length === 0}>
    <BarChartView data={data} valueFormatter={formatCLP} />
  </ChartCard>
);
