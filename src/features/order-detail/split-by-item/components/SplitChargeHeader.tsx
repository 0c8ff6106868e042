/*
 * Shows how far charging a divided order has come: three amounts side by side, and below them a
 * progress line that counts paid parts. It computes no money itself; the figures arrive ready in
 * the summary.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import type { SplitCharges } from '../useSplitCharges';
import { SplitProgressLine } from './SplitProgressLine';

export function SplitChargeHeader({ summary }: Pick<SplitCharges, 'summary'>) {
  const { orderTotal, charged, pending, paidCount, partCount } = summary;
  // Counts parts, not money, so it does not look at pending. With 2 of 3 paid the line reads "2 de
  // 3 partes cobradas"; at 3 of 3 it switches to the finished text.
  const isDone = paidCount === partCount;
  return (
    <View style={styles.summary}>
      <View style={styles.figures}>
        <Figure label="Cuenta" amount={orderTotal} color={colors.text} />
        <Figure label="Cobrado" amount={charged} color={colors.success} />
        <Figure
          label="Falta"
          amount={pending}
          color={pending > 0 ? colors.warning : colors.textMuted}
        />
      </View>
      <SplitProgressLine
        now={paidCount}
        max={partCount}
        left={isDone ? 'Todas las partes cobradas' : `${paidCount} de ${partCount} partes cobradas`}
        isDone={isDone}
      />
    </View>
  );
}

type FigureProps = { label: string; amount: number; color: string };

/**
 * Grouped as one accessible element, so a screen reader speaks label and amount together. Long
 * amounts shrink to stay on one line.
 */
const Figure = ({ label, amount, color }: FigureProps) => (
  <View accessible aria-label={`${label} ${formatCLP(amount)}`} style={styles.figure}>
    <Text variant="caption" tone="muted">
      {label}
    </Text>
    <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.amount, tabularNums, { color }]}>
      {formatCLP(amount)}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  summary: { gap: space.md, paddingTop: space.sm },
  figures: { flexDirection: 'row', gap: space.md },
  figure: { flex: 1 },
  amount: { fontSize: font.size.lg, fontWeight: font.weight.bold },
});
