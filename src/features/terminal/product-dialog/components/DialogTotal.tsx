/*
 * Draws the total as a label and an amount that are read out as one element. Only null gives the
 * faint dash; a total of zero is still formatted as money.
 */
import type Decimal from 'decimal.js';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Text, tabularNums } from '@/ui';
import { SHEET_FIELD } from '@/ui/sheet/sheetTokens';
import { font, radius, space } from '@/ui/tokens';

/** `amount` is null until one can be told. */
export const DialogTotal = ({ amount }: { amount: Decimal | number | null }) => (
  <View accessible style={styles.row}>
    <Text tone="muted">Total</Text>
    <Text variant="heading" tone={amount === null ? 'faint' : 'default'} style={styles.amount}>
      {amount === null ? '—' : formatCLP(amount)}
    </Text>
  </View>
);

/**
 * A long amount wraps below the label instead of being squeezed, and `alignContent` keeps the two
 * lines centred in the height.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    columnGap: space.md,
    paddingHorizontal: space.lg,
    borderRadius: radius.lg,
    backgroundColor: SHEET_FIELD,
  },
  amount: { ...tabularNums, fontWeight: font.weight.black },
});
