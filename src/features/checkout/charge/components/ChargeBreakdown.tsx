/*
 * Lists the steps from the subtotal to the total, one row for each amount that counts. The amounts
 * come ready from the totals hook; here they are only chosen, signed and formatted. Two lists are
 * built: changes to the sale, which decide whether anything is shown, and taxes and deposits of
 * the cart, which are added only when the first list has a row.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { minus } from '../chargeTexts';
import type { ChargeTotals } from '../useChargeTotals';

type Breakdown = ChargeTotals['breakdown'];

/**
 * Drops zeros, negative amounts and fractions below one peso, which would otherwise stand as empty
 * steps.
 */
const isWorthARow = ({ amount }: { amount: number }) => amount >= 1;

const plus = (amount: number) => `+ ${formatCLP(amount)}`;

/** How the total comes about, where it is more than the cart's lines. */
export function ChargeBreakdown({ subtotal, grandTotal, ...changes }: Breakdown) {
  // The adjustment can go either way, so it is listed with both signs and the filter keeps one at
  // most. An adjustment of -300 passes as 300 in the `minus` row and fails as -300 in the `plus`
  // row. This also keeps the labels unique, which matters because they serve as React keys.
  const steps = [
    { label: 'Descuento', amount: changes.discountAmount, format: minus },
    { label: 'Promoción', amount: changes.promoDiscount, format: minus },
    { label: 'Fidelización', amount: changes.loyaltyCredit, format: minus },
    { label: 'Ajuste', amount: -changes.adjustment, format: minus },
    { label: 'Ajuste', amount: changes.adjustment, format: plus },
    { label: 'Recargo', amount: changes.surcharge, format: plus },
    { label: 'Propina', amount: changes.tip, format: plus },
  ].filter(isWorthARow);
  // Has to come before the cart's own amounts are looked at: taxes or deposits alone do not bring
  // up the breakdown.
  if (steps.length === 0) return null;
  const ofCart = [
    { label: 'Impuestos', amount: changes.taxOnTop, format: plus },
    { label: 'Depósito envases', amount: changes.depositTotal, format: plus },
  ].filter(isWorthARow);
  return (
    <View>
      <Row label="Subtotal" amount={formatCLP(subtotal)} />
      {[...ofCart, ...steps].map(({ label, amount, format }) => (
        <Row key={label} label={label} amount={format(amount)} />
      ))}
      <View style={styles.total}>
        <Row label="Total" amount={formatCLP(grandTotal)} isTotal />
      </View>
    </View>
  );
}

type RowProps = { label: string; amount: string; isTotal?: boolean };

function Row({ label, amount, isTotal = false }: RowProps) {
  // `as const` keeps the literal types, without which the tone and the variant would widen to
  // `string` when spread into Text.
  const look = { tone: isTotal ? 'default' : 'muted', variant: 'caption' } as const;
  return (
    <View accessible style={styles.row}>
      <Text {...look} style={isTotal && styles.strong}>
        {label}
      </Text>
      <Text {...look} style={[tabularNums, isTotal && styles.strong]}>
        {amount}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  total: {
    marginTop: space.xs,
    paddingTop: space.xs,
    borderTopWidth: 1,
    borderTopColor: colors.border,
  },
  strong: { fontWeight: font.weight.bold },
});
