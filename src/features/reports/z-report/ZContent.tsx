/*
 * Lays out one Z report: the cash expected and counted, the figures of the session, the payments
 * by method and a closing sentence about the difference. The difference is turned into a number
 * once, and that number decides both the colour of its tile and whether the sentence appears. The
 * tile's text comes from the raw value instead, so a missing difference shows as "—" and not as
 * zero.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Calculator from 'lucide-react-native/icons/calculator';
import Coins from 'lucide-react-native/icons/coins';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Scale from 'lucide-react-native/icons/scale';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { counted } from '@/core/text/counted';
import type { ZReport } from '@/domain/reports/useZReport';
import { DetailCard, DetailRow, StatGrid, StatTile, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { countOrNone, pesosOrNone } from '../rows/reportTexts';

export function ZContent({ report }: { report: ZReport }) {
  // Null becomes 0 and a missing or unreadable value NaN. All of these are falsy, so the tile goes
  // faint and the sentence at the end is left out, as for a till that matches.
  const difference = Number(report.difference);
  // For a difference of -500 the sentence says "Faltante" and formats 500, because the word
  // already carries the sign. Tips are mentioned when they are above 0, so a method without any
  // shows just its transactions. The payment method serves as row key and has to be unique within
  // the breakdown.
  return (
    <>
      <StatGrid>
        <StatTile label="Ventas" value={pesosOrNone(report.totalSales)} icon={Banknote} />
        <StatTile
          label="Esperado en caja"
          value={pesosOrNone(report.expectedCash)}
          icon={Calculator}
          tone="#38BDF8"
        />
        <StatTile
          label="Contado"
          value={pesosOrNone(report.countedCash)}
          icon={Coins}
          tone="#A78BFA"
        />
        <StatTile
          label="Diferencia"
          value={pesosOrNone(report.difference)}
          icon={Scale}
          tone={differenceTone(difference)}
        />
      </StatGrid>
      <View style={styles.session}>
        <Text role="heading" variant="label" tone="faint">
          Sesión
        </Text>
        <DetailCard>
          <DetailRow label="Cajero" value={report.cashierName} />
          <DetailRow label="Órdenes" value={countOrNone(report.orderCount)} />
          <DetailRow label="Fondo inicial" value={pesosOrNone(report.openingFloat)} />
          <DetailRow label="Ingresos de caja" value={pesosOrNone(report.totalCashIn)} />
          <DetailRow label="Egresos de caja" value={pesosOrNone(report.totalCashOut)} />
        </DetailCard>
      </View>
      <ReportGroup title="Por método de pago" inset={REPORT_ROW_INSET}>
        {report.paymentBreakdown.map(({ paymentMethod, transactionCount, tips, amount }) => (
          <ReportRow
            key={paymentMethod}
            icon={CreditCard}
            title={paymentMethod}
            subtitle={`${counted(transactionCount, 'transacción', 'transacciones')}${Number(tips) > 0 ? ` · propina ${formatCLP(tips)}` : ''}`}
            value={formatCLP(amount)}
          />
        ))}
      </ReportGroup>
      {difference ? (
        <Text variant="caption" tone="muted">
          {`${difference < 0 ? 'Faltante' : 'Sobrante'} de ${formatCLP(Math.abs(difference))} respecto de lo esperado.`}
        </Text>
      ) : null}
    </>
  );
}

/**
 * Expects the converted number, not the report's raw value: a text such as "0" would be truthy and
 * miss the first check.
 */
function differenceTone(difference: number) {
  // Catches NaN as well as 0; without it NaN would fail the comparison below and be coloured like
  // a surplus.
  if (!difference) return colors.textFaint;
  // Money over is a warning too, not a success: -500 gives the danger colour and 500 the warning
  // colour.
  return difference < 0 ? colors.danger : colors.warning;
}

/**
 * The same gap that `ReportGroup` puts between its heading and rows, so this hand-made section
 * lines up with the one below.
 */
const styles = StyleSheet.create({ session: { gap: space.xs } });
