/*
 * Shows cross-cashier settlements as two totals, bars for the pairs of cashiers and a list of
 * single payments. Totals come ready from the report; the bars and the list are both derived from
 * its rows.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Banknote from 'lucide-react-native/icons/banknote';
import { formatCLP } from '@/core/money/money';
import type { CrossCashierSettlementsReport } from '@/domain/reports/useCrossCashierSettlements';
import { StatGrid, StatTile } from '@/ui';
import { AmountBars } from '../charts/AmountBars';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { countOrNone, pesosOrNone } from '../rows/reportTexts';
import { busiestPairs, pairText } from './cashierPairs';

/**
 * Limits the list only; the pairs are worked out from all rows of the report.
 */
const MOST_ROWS = 20;
const TONE = '#38BDF8';

export function CrossCashierContent({ report }: { report: CrossCashierSettlementsReport }) {
  const { count, totalAmount, rows } = report;
  const pairs = busiestPairs(rows);
  // Takes the first rows without sorting, so the report has to deliver the newest first for the
  // title to hold. The hint compares this length with the report's own count: 20 out of 57, for
  // example. With fewer rows than the limit, all are shown.
  const latest = rows.slice(0, MOST_ROWS);
  return (
    <>
      <StatGrid>
        <StatTile
          label="Cobros cruzados"
          value={countOrNone(count)}
          icon={ArrowLeftRight}
          tone={TONE}
        />
        <StatTile label="Monto" value={pesosOrNone(totalAmount)} icon={Banknote} />
      </StatGrid>
      <AmountBars title="Por par de cajeros" trailing={`Top ${pairs.length}`} data={pairs} />
      <ReportGroup
        title="Últimos cobros"
        hint={`${latest.length} de ${countOrNone(count)}`}
        inset={REPORT_ROW_INSET}
      >
        {latest.map((row) => (
          <ReportRow
            key={row.paymentId}
            icon={ArrowLeftRight}
            tone={TONE}
            title={row.orderNumber ? `Orden #${row.orderNumber}` : 'Orden'}
            subtitle={pairText(row)}
            value={formatCLP(row.amount)}
          />
        ))}
      </ReportGroup>
    </>
  );
}
