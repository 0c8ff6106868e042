/*
 * Shows how the cash expected in the drawer comes about: the opening float, what came in, what
 * went out, and the sales not yet sent. In a blind count the expected amount is withheld, and with
 * it the unsent row and the notes, while the float and the movements stay visible.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosSession, SessionExpectedCash } from '@/domain/open-till/types';
import { ExpectedCashNotes } from '@/domain/till/ExpectedCashNotes';
import { inDrawer } from '@/domain/till/expectedCash';
import { Card, RowSeparator, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type CashInDrawerProps = {
  session: PosSession;
  cash: SessionExpectedCash;
  /** Of sales that this device still has to send. */
  unsentCash: number;
};

export function CashInDrawer({ session, cash, unsentCash }: CashInDrawerProps) {
  // Null means withheld and is shown as a dash. An expected amount of zero is a real figure, so
  // the checks below compare with null and not for truth.
  const expected = cash.blind ? null : inDrawer(cash.expectedCash, unsentCash);
  return (
    <Card style={styles.card}>
      <CashRow label="Fondo inicial" amount={formatCLP(cash.openingFloat)} />
      <CashRow label="Ingresos de efectivo" amount={`+ ${formatCLP(cash.cashIn)}`} />
      <CashRow label="Egresos de efectivo" amount={`− ${formatCLP(cash.cashOut)}`} />
      {expected !== null && unsentCash > 0 ? (
        <CashRow label="Ventas sin subir" amount={`+ ${formatCLP(unsentCash)}`} />
      ) : null}
      <RowSeparator inset={0} />
      <View accessible style={styles.row}>
        <Text style={[styles.label, styles.strong]}>Efectivo esperado en caja</Text>
        <Text
          style={[
            styles.strong,
            tabularNums,
            { color: cash.blind ? colors.textMuted : colors.success },
          ]}
        >
          {expected === null ? '—' : formatCLP(expected)}
        </Text>
      </View>
      {expected === null ? null : <ExpectedCashNotes session={session} unsentCash={0} />}
    </Card>
  );
}

/**
 * Takes the amount as finished text, so the caller sets the sign. Being accessible as a whole, the
 * row is read out as one item, label and amount together.
 */
function CashRow({ label, amount }: { label: string; amount: string }) {
  return (
    <View accessible style={styles.row}>
      <Text tone="muted" style={styles.label}>
        {label}
      </Text>
      <Text style={tabularNums}>{amount}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  label: { flex: 1 },
  strong: { fontWeight: font.weight.bold },
});
