/*
 * Shows the sales of a period as totals, a trend line, a donut by channel and bars by category.
 * Three of the tiles also carry the change against the compared period when the report has one.
 * The points arrive already grouped; the grouping is passed in just to word the hint that replaces
 * a line too short to draw.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import Banknote from 'lucide-react-native/icons/banknote';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Ticket from 'lucide-react-native/icons/ticket';
import { formatCLP } from '@/core/money/money';
import { channelLabel } from '@/domain/reports/channelLabel';
import type { SalesTrendReport } from '@/domain/reports/useSalesTrend';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { AmountBars } from '../charts/AmountBars';
import { ChartCard } from '../charts/ChartCard';
import { DonutChartView } from '../charts/DonutChartView';
import { LineChartView } from '../charts/LineChartView';
import { tileChange } from '../period/reportRange';
import { countOrNone, pesosOrNone } from '../rows/reportTexts';

/**
 * The cut takes the first ones in the report's order, without sorting them.
 */
const MOST_CATEGORIES = 8;

/** What makes one point of the line. */
const UNITS = { day: 'días', week: 'semanas', month: 'meses' } as const;

/**
 * Derived from the keys of `UNITS`, so a new grouping can't be added without its word for the
 * hint.
 */
export type SalesGrouping = keyof typeof UNITS;

/**
 * `groupBy` should be the grouping that the report was asked for, or the hint names the wrong
 * unit.
 */
type SalesContentProps = { report: SalesTrendReport; groupBy: SalesGrouping };

export function SalesContent({ report, groupBy }: SalesContentProps) {
  // `comparison` may be absent. `tileChange` then gets `undefined` and returns no percentage and
  // the direction "flat"; a `deltaPct` of "-3.5" would give "down".
  const { totals, comparison, points, byChannel, byCategory } = report;
  // The label counts what is left after the cut: 12 categories give "Top 8", but 5 give "Top 5".
  const categories = byCategory.slice(0, MOST_CATEGORIES);
  // One point makes no line, so the trend needs at least two; a single day grouped by "day" shows
  // the hint about "días" instead.
  return (
    <>
      <StatGrid>
        <StatTile
          label="Ventas"
          value={pesosOrNone(totals.total)}
          icon={Banknote}
          {...tileChange(comparison?.metrics?.total)}
        />
        <StatTile
          label="Órdenes"
          value={countOrNone(totals.orderCount)}
          icon={ReceiptText}
          tone="#38BDF8"
          {...tileChange(comparison?.metrics?.orderCount)}
        />
        <StatTile
          label="Ticket prom."
          value={pesosOrNone(totals.avgTicket)}
          icon={Ticket}
          tone="#A78BFA"
          {...tileChange(comparison?.metrics?.avgTicket)}
        />
        <StatTile
          label="Descuentos"
          value={pesosOrNone(totals.discountTotal)}
          icon={BadgePercent}
          tone={colors.warning}
        />
      </StatGrid>
      <ChartCard
        title="Tendencia"
        isEmpty={points.length < 2}
        emptyLabel={`La tendencia se ve con dos ${UNITS[groupBy]} o más.`}
      >
        <LineChartView
          data={points.map(({ period, total }) => ({ label: period, value: Number(total) }))}
          valueFormatter={formatCLP}
        />
      </ChartCard>
      <ChartCard title="Por canal" isEmpty={byChannel.length === 0}>
        <DonutChartView
          data={byChannel.map(({ channel, total }) => ({
            label: channelLabel(channel),
            value: Number(total),
          }))}
          valueFormatter={formatCLP}
        />
      </ChartCard>
      <AmountBars
        title="Por categoría"
        trailing={`Top ${categories.length}`}
        data={categories.map(({ categoryName, total }) => ({
          label: categoryName,
          value: Number(total),
        }))}
      />
    </>
  );
}
