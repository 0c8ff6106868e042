/*
 * Lays out a loaded cash variance report as tiles with the totals, bars that compare the cashiers,
 * and a detail row for each of them. Bars and details walk the same rows in the order the report
 * gives, so an entry stands at the same place in both. The bars measure the absolute difference
 * while the details print the signed one: -5000 and 5000, with absolute differences of 5000, get
 * bars of equal length but different amounts. Nothing is fetched or stored here.
 */
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Scale from 'lucide-react-native/icons/scale';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { formatCLP } from '@/core/money/money';
import { counted } from '@/core/text/counted';
import type { CashVarianceReport } from '@/domain/reports/useCashVariance';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { AmountBars } from '../charts/AmountBars';
import { ConcernTile } from '../rows/ConcernTile';
import { ALERT_BADGE, barColor, countFlagged } from '../rows/flagged';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { countOrNone, pesosOrNone } from '../rows/reportTexts';
import { signColor } from '../rows/signColor';

export function CashVarianceContent({ report }: { report: CashVarianceReport }) {
  const { rows } = report;
  // Counted once for both the tile and the text beside the bars' title, so that the two can't
  // disagree. A count of 2 gives "2 con alerta" there, and 0 gives "Sin alertas".
  const flagged = countFlagged(rows);
  // The chart calculates with plain numbers, hence Number(); formatCLP gets the amount as the
  // report has it. Rows are keyed by userId, because two cashiers may share a name.
  return (
    <>
      <StatGrid>
        <StatTile
          label="Descuadre neto"
          value={pesosOrNone(report.totalDifference)}
          icon={Scale}
          tone={colors.warning}
        />
        <StatTile
          label="Descuadre abs."
          value={pesosOrNone(report.totalAbsDifference)}
          icon={ArrowUpDown}
          tone={colors.warning}
        />
        <StatTile
          label="Sesiones"
          value={countOrNone(report.reconciledSessions)}
          icon={ReceiptText}
          tone="#38BDF8"
        />
        <ConcernTile label="Con alerta" count={flagged} icon={TriangleAlert} tone={colors.danger} />
      </StatGrid>
      <AmountBars
        title="Descuadre por cajero"
        trailing={flagged > 0 ? `${flagged} con alerta` : 'Sin alertas'}
        data={rows.map((row) => ({
          label: row.userName,
          value: Number(row.absDifference),
          color: barColor(row),
        }))}
      />
      <ReportGroup title="Detalle por cajero" inset={REPORT_ROW_INSET}>
        {rows.map((row) => (
          <ReportRow
            key={row.userId}
            icon={row.flagged ? TriangleAlert : Scale}
            tone={row.flagged ? colors.danger : colors.textFaint}
            title={row.userName}
            subtitle={`${counted(row.sessionCount, 'sesión', 'sesiones')} · ${row.shortSessions} cortas`}
            value={formatCLP(row.difference)}
            valueColor={signColor(Number(row.difference))}
            badge={row.flagged ? ALERT_BADGE : undefined}
          />
        ))}
      </ReportGroup>
    </>
  );
}
