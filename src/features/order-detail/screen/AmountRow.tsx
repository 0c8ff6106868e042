/*
 * Lays out a label with an amount at its right, the label taking the spare width. `AmountRow`
 * prints text that is already formatted, while `TotalRow` formats a line of the order's total
 * first and puts the minus sign before it.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { OrderTotalLine } from '@/domain/orders/orderTotalLines';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type AmountRowProps = { label: string; amount: string; tone?: keyof typeof colors };

export function AmountRow({ label, amount, tone }: AmountRowProps) {
  // Without a tone this is undefined, which style arrays skip, so `Text` keeps its own colour.
  const color = tone && { color: colors[tone] };
  return (
    <View style={styles.row}>
      <Text style={[styles.label, color]}>{label}</Text>
      <Text style={[styles.amount, tabularNums, color]}>{amount}</Text>
    </View>
  );
}

type TotalRowProps = { line: Pick<OrderTotalLine, 'label' | 'amount' | 'negative'> };

/** One of those that make up an order's total. */
export const TotalRow = ({ line: { label, amount, negative } }: TotalRowProps) => (
  <AmountRow label={label} amount={`${negative ? '− ' : ''}${formatCLP(amount)}`} />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  label: { flex: 1 },
  amount: { fontWeight: font.weight.medium },
});
