/*
 * Shows how much of the total has been assigned to parts, what is missing and, where surcharges or
 * a tip come on top, the full sum. The figures arrive reckoned; this adds them up for display and
 * picks words and colours.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Text, tabularNums, useAppColor } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import type { SplitTotals } from '../splitTotals';

type SplitPaymentSummaryProps = {
  total: number;
  /**
   * Here paid means assigned to a part, whether or not money has moved, which is why it is
   * labelled "Asignado".
   */
  totals: Pick<SplitTotals, 'paid' | 'remaining' | 'surcharge' | 'valid'>;
  tip: number;
  /** The button asks for what is left. */
  isPartPaid: boolean;
};

export function SplitPaymentSummary({
  total,
  totals: { paid, remaining, surcharge, valid: isReady },
  tip,
  isPartPaid,
}: SplitPaymentSummaryProps) {
  const appColor = useAppColor();
  // Sharing out everything is not enough to charge. With nothing left but the totals not yet
  // valid, the state reads "Incompleto" in the warning colour.
  const isShared = remaining === 0;
  // A total of 0 would divide by zero, so the bar stays empty. Parts above the total stop at a
  // full bar; 5,800 of 15,800 fills about 37%.
  const share = total > 0 ? Math.min(1, paid / total) : 0;
  // Entries that do not apply are false and get filtered out; with none left the lower block is
  // dropped. On 15,800, a surcharge of 500 and a tip of 1,000 give 17,300. Once a part is paid,
  // that sum is called "Total", since the button then asks for less.
  const extras = [
    surcharge > 0 && `Recargo ${formatCLP(surcharge)}`,
    tip > 0 && `Propina ${formatCLP(tip)} · repartida`,
  ].filter(Boolean);
  return (
    <View style={styles.summary}>
      <View style={styles.row}>
        <View accessible>
          <Text variant="caption" tone="muted">
            Asignado
          </Text>
          <Text style={[styles.figure, tabularNums]}>
            {formatCLP(paid)}
            <Text tone="faint">{` / ${formatCLP(total)}`}</Text>
          </Text>
        </View>
        <View accessible aria-live="polite" style={styles.right}>
          <Text variant="caption" tone="muted">
            {isShared ? 'Estado' : 'Falta'}
          </Text>
          <Text
            style={[
              styles.figure,
              tabularNums,
              { color: isReady ? colors.success : colors.warning },
            ]}
          >
            {isShared ? (isReady ? 'Listo' : 'Incompleto') : formatCLP(remaining)}
          </Text>
        </View>
      </View>
      <View style={styles.bar}>
        <View
          style={[
            styles.filled,
            { width: `${share * 100}%`, backgroundColor: isReady ? colors.success : appColor },
          ]}
        />
      </View>
      {extras.length > 0 ? (
        <View>
          <View accessible style={styles.row}>
            <Text>{isPartPaid ? 'Total' : 'A cobrar'}</Text>
            <Text style={[styles.strong, tabularNums]}>{formatCLP(total + surcharge + tip)}</Text>
          </View>
          <Text variant="caption" tone="muted" numberOfLines={1}>
            {extras.join(' · ')}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The bar clips its filling, so the rounded ends hold also at a small share.
 */
const styles = StyleSheet.create({
  summary: { gap: space.sm },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  right: { alignItems: 'flex-end' },
  figure: { fontSize: font.size.lg, fontWeight: font.weight.bold },
  strong: { fontWeight: font.weight.bold },
  bar: { height: 4, borderRadius: radius.pill, overflow: 'hidden', backgroundColor: colors.border },
  filled: { height: '100%', borderRadius: radius.pill },
});
