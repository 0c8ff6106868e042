/*
 * Lays out a loaded cashier report as tiles with the totals, bars of sales and a numbered list.
 * Bars and list walk the same rows and both number them by position, so a cashier has the same
 * rank in each. They also share barColor, which keeps a cashier's colour the same in both places.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import Banknote from 'lucide-react-native/icons/banknote';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import Undo2 from 'lucide-react-native/icons/undo-2';
import { formatCLP } from '@/core/money/money';
import { counted } from '@/core/text/counted';
import { formatQuantity } from '@/core/text/quantity';
import type { CashierPerformanceReport } from '@/domain/reports/useCashierPerformance';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { AmountBars } from '../charts/AmountBars';
import { ConcernTile } from '../rows/ConcernTile';
import { ALERT_BADGE, barColor, countFlagged } from '../rows/flagged';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { pesosOrNone } from '../rows/reportTexts';

export function CashierContent({ report }: { report: CashierPerformanceReport }) {
  // Nothing here sorts the rows. The rank is just the position plus one, so they have to arrive in
  // the order of the ranking.
  const { rows } = report;
  // Feeds the tile only. The text beside the bars' title counts all rows, flagged or not, and the
  // badge in the list depends on each row's own flag.
  const flagged = countFlagged(rows);
  // Sales pass through Number() for the length of the bars, but go to formatCLP unchanged in the
  // list. The key is userId and not the rank, so a row keeps its identity when the order changes.
  return (
    <>
      <StatGrid>
        <StatTile label="Ventas" value={pesosOrNone(report.totalSales)} icon={Banknote} />
        <StatTile
          label="Devoluciones"
          value={pesosOrNone(report.totalRefunds)}
          icon={Undo2}
          tone={colors.danger}
        />
        <StatTile
          label="Descuentos"
          value={pesosOrNone(report.totalDiscounts)}
          icon={BadgePercent}
          tone={colors.warning}
        />
        <ConcernTile label="Con alerta" count={flagged} icon={TriangleAlert} tone={colors.danger} />
      </StatGrid>
      <AmountBars
        title="Ventas por cajero"
        trailing={counted(rows.length, 'cajero', 'cajeros')}
        data={rows.map((row) => ({
          label: row.userName,
          value: Number(row.salesTotal),
          color: barColor(row),
        }))}
      />
      <ReportGroup title="Detalle por cajero" inset={REPORT_ROW_INSET}>
        {rows.map((row, index) => (
          <ReportRow
            key={row.userId}
            rank={index + 1}
            tone={barColor(row)}
            title={row.userName}
            subtitle={`${formatQuantity(row.orderCount)} órdenes · ticket ${formatCLP(row.avgTicket)}`}
            value={formatCLP(row.salesTotal)}
            badge={row.flagged ? ALERT_BADGE : undefined}
          />
        ))}
      </ReportGroup>
    </>
  );
}
