/*
 * Draws the body of the margin report: a warning when costs are missing, the totals, a bar chart
 * of margins and a ranked list. The rules for missing costs come from missingCosts, which the PDF
 * export uses too, so screen and document judge a row alike. Rows are cut but never sorted here,
 * so the chart and the ranks rely on the order of the report.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Percent from 'lucide-react-native/icons/percent';
import PiggyBank from 'lucide-react-native/icons/piggy-bank';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import type { MarginReport } from '@/domain/reports/useMarginReport';
import { Callout, StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { AmountBars } from '../charts/AmountBars';
import { tileChange } from '../period/reportRange';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { NONE, percentText, pesosOrNone } from '../rows/reportTexts';
import { hasUnknownCost, lacksCosts, missingCosts } from './missingCosts';

const MOST_BARS = 10;
const MOST_ROWS = 12;

export type MarginGrouping = 'product' | 'category';

type MarginContentProps = { report: MarginReport; groupBy: MarginGrouping };

/**
 * `groupBy` only picks the title of the chart. The rows must already be grouped that way, which
 * MarginReportPage sees to by giving the same value to the query.
 */
export function MarginContent({ report, groupBy }: MarginContentProps) {
  const { totals, comparison, rows } = report;
  const warning = missingCosts(report);
  // Rows of unknown cost go before the cut, so they take no place among the bars. With 12 rows, 4
  // of them of unknown cost, 8 bars are left and the chart says "Top 8".
  const best = rows.filter((row) => !hasUnknownCost(row)).slice(0, MOST_BARS);
  // The list keeps the rows of unknown cost, so a row's rank here can differ from its place in the
  // chart. Of 30 rows the hint says "12 de 30".
  const listed = rows.slice(0, MOST_ROWS);
  return (
    <>
      {warning ? <Callout variant="warning" {...warning} /> : null}
      <StatGrid>
        <StatTile
          label="Margen"
          value={pesosOrNone(totals.margin)}
          icon={PiggyBank}
          tone={colors.success}
          {...tileChange(comparison?.metrics?.margin)}
        />
        <StatTile
          label="Margen %"
          value={percentText(totals.marginPct)}
          icon={Percent}
          tone={colors.success}
        />
        <StatTile
          label="Ingreso"
          value={pesosOrNone(totals.revenue)}
          icon={Banknote}
          {...tileChange(comparison?.metrics?.revenue)}
        />
        <StatTile
          label="Costo"
          value={pesosOrNone(totals.cogs)}
          icon={ShoppingCart}
          tone={colors.warning}
        />
      </StatGrid>
      <AmountBars
        title={groupBy === 'product' ? 'Margen por producto' : 'Margen por categoría'}
        trailing={`Top ${best.length}`}
        data={best.map(({ name, margin }) => ({ label: name, value: Number(margin) }))}
      />
      <ReportGroup
        title="Detalle"
        hint={`${listed.length} de ${formatQuantity(rows.length)}`}
        inset={REPORT_ROW_INSET}
      >
        {listed.map((row, index) => (
          <ReportRow
            key={row.id}
            rank={index + 1}
            tone={colors.success}
            title={row.name}
            {...marginWords(row)}
          />
        ))}
      </ReportGroup>
    </>
  );
}

const COST_IS_MISSING = { label: 'Falta costo', color: colors.warning };

/**
 * Gives the props of ReportRow that depend on the costs. With revenue 0 and revenueMissingCost
 * 5000 the row shows what was sold and no margin; with revenue 20000 and the same 5000 it shows
 * its margin, and the badge tells that some cost is missing.
 */
function marginWords(row: MarginReport['rows'][number]) {
  const { revenue, margin, marginPct, revenueMissingCost = 0 } = row;
  const badge = lacksCosts(row) ? COST_IS_MISSING : undefined;
  if (hasUnknownCost(row)) {
    return { subtitle: `Vendido ${formatCLP(revenueMissingCost)}`, value: NONE, badge };
  }
  // The loose check against null catches undefined as well, but lets a margin of 0 percent through
  // to the text.
  return {
    subtitle: `Ingreso ${formatCLP(revenue)}${marginPct == null ? '' : ` · ${percentText(marginPct)} de margen`}`,
    value: formatCLP(margin),
    valueColor: Number(margin) < 0 ? colors.danger : undefined,
    badge,
  };
}
