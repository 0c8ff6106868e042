/*
 * Draws the body of the payments report: tiles for the totals, a donut with the share of each
 * payment method, the same methods as a ranked list, and the tips by cashier. It keeps no state
 * and works nothing out beyond the number of methods; the totals are those of the report, not sums
 * of the rows. Amounts are turned into numbers for the donut alone, while the rows hand them to
 * formatCLP as they came.
 */
import CreditCard from 'lucide-react-native/icons/credit-card';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import Percent from 'lucide-react-native/icons/percent';
import Wallet from 'lucide-react-native/icons/wallet';
import { formatCLP } from '@/core/money/money';
import { counted } from '@/core/text/counted';
import type { PaymentsSummaryReport } from '@/domain/reports/usePaymentsSummary';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { ChartCard } from '../charts/ChartCard';
import { DonutChartView } from '../charts/DonutChartView';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { pesosOrNone } from '../rows/reportTexts';

/**
 * Shared by the tile and the rows of tips, so that both read as one subject.
 */
const TIPS_TONE = '#A78BFA';

/**
 * The ranks follow the order of `methods`, which is not sorted here. paymentMethod is the key of
 * its row as well as its label, so the report must name each method once; two entries of the same
 * name would clash as React keys. Staff rows use staffUserId instead, so two cashiers may share a
 * name.
 */
export function PaymentsContent({ report }: { report: PaymentsSummaryReport }) {
  const { totalAmount, totalTips, totalSurcharge, methods, tipsByStaff } = report;
  return (
    <>
      <StatGrid>
        <StatTile
          label="Total cobrado"
          value={pesosOrNone(totalAmount)}
          icon={Wallet}
          hint="No incluye propinas"
        />
        <StatTile
          label="Propinas"
          value={pesosOrNone(totalTips)}
          icon={HandCoins}
          tone={TIPS_TONE}
        />
        <StatTile
          label="Recargos"
          value={pesosOrNone(totalSurcharge)}
          icon={Percent}
          tone={colors.warning}
        />
        <StatTile label="Métodos" value={String(methods.length)} icon={CreditCard} tone="#38BDF8" />
      </StatGrid>
      <ChartCard title="Por método" isEmpty={methods.length === 0}>
        <DonutChartView
          data={methods.map((method) => ({
            label: method.paymentMethod,
            value: Number(method.totalAmount),
          }))}
          valueFormatter={formatCLP}
        />
      </ChartCard>
      <ReportGroup title="Detalle por método" inset={REPORT_ROW_INSET}>
        {methods.map((method, index) => (
          <ReportRow
            key={method.paymentMethod}
            rank={index + 1}
            title={method.paymentMethod}
            subtitle={counted(method.transactionCount, 'transacción', 'transacciones')}
            value={formatCLP(method.totalAmount)}
          />
        ))}
      </ReportGroup>
      <ReportGroup
        title="Propinas por cajero"
        hint={pesosOrNone(totalTips)}
        inset={REPORT_ROW_INSET}
      >
        {tipsByStaff.map(({ staffUserId, staffName, allocationCount, amount }) => (
          <ReportRow
            key={staffUserId}
            icon={HandCoins}
            tone={TIPS_TONE}
            title={staffName}
            subtitle={counted(allocationCount, 'propina', 'propinas')}
            value={formatCLP(amount)}
          />
        ))}
      </ReportGroup>
    </>
  );
}
