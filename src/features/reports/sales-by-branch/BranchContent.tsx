/*
 * Compares the branches of one report through tiles, bars, a donut of shares and a ranked list.
 * The bars and the donut draw the same numbers, but the donut's formatter words them as shares of
 * the total. The best branch is worked out once and marks both its tile and its row.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Building2 from 'lucide-react-native/icons/building-2';
import Trophy from 'lucide-react-native/icons/trophy';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import type { SalesByBranchReport } from '@/domain/reports/useSalesByBranch';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { AmountBars } from '../charts/AmountBars';
import { ChartCard } from '../charts/ChartCard';
import { DonutChartView } from '../charts/DonutChartView';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { pesosOrNone } from '../rows/reportTexts';
import { bestBranch, shareOf } from './branchShares';

export function BranchContent({ report }: { report: SalesByBranchReport }) {
  const { totalSales, rows } = report;
  // A null total becomes 0 and an unreadable one NaN. Neither passes `total > 0`, so the shares
  // read "—" in the donut and are left out of the rows, and nothing is divided by zero.
  const total = Number(totalSales);
  // Undefined without rows, which the tile shows as "—". Sales of 500, 800 and 800 make the second
  // branch the best.
  const best = bestBranch(rows);
  // Keeps the order of the report, as do the ranks in the list; nothing is sorted here.
  const data = rows.map(({ locationName, salesTotal }) => ({
    label: locationName,
    value: Number(salesTotal),
  }));
  return (
    <>
      <StatGrid>
        <StatTile label="Ventas totales" value={pesosOrNone(totalSales)} icon={Banknote} />
        <StatTile label="Sucursales" value={String(rows.length)} icon={Building2} tone="#38BDF8" />
        <StatTile
          label="Mejor sucursal"
          value={best?.locationName ?? '—'}
          icon={Trophy}
          tone={colors.warning}
        />
      </StatGrid>
      <AmountBars title="Ventas por sucursal" data={data} />
      <ChartCard title="Participación" isEmpty={data.length === 0}>
        <DonutChartView
          data={data}
          valueFormatter={(value) => shareOf(value, total)}
          centerLabel="Del total"
        />
      </ChartCard>
      <ReportGroup title="Detalle por sucursal" inset={REPORT_ROW_INSET}>
        {rows.map(({ locationId, locationName, orderCount, avgTicket, salesTotal }, index) => {
          // The trophy takes the place of the rank in the tile, but the rank is still passed on
          // for the spoken label.
          const isBest = locationName === best?.locationName;
          // With 250 out of 1000 this adds " · 25% del total"; `shareOf` rounds to whole percents.
          const share = total > 0 ? ` · ${shareOf(Number(salesTotal), total)} del total` : '';
          return (
            <ReportRow
              key={locationId ?? locationName}
              rank={index + 1}
              icon={isBest ? Trophy : undefined}
              tone={isBest ? colors.warning : undefined}
              title={locationName}
              subtitle={`${formatQuantity(orderCount)} órdenes · ticket ${formatCLP(avgTicket)}${share}`}
              value={formatCLP(salesTotal)}
            />
          );
        })}
      </ReportGroup>
    </>
  );
}
