/*
 * Shows one counted line: the expected and the counted quantity at the left, the signed and
 * coloured difference at the right.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import type { OpeningCountEntryLine } from '@/domain/stock/opening-counts/types';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

export function CountLine({ line }: { line: OpeningCountEntryLine }) {
  const { name, unit, expectedQuantity, countedQuantity, variance } = line;
  const difference = Number(variance);
  // Just a surplus gets its sign here; a shortage relies on the minus that variance already
  // carries, and zero has none.
  const sign = difference > 0 ? '+' : '';
  return (
    <View accessible style={styles.line}>
      <View style={styles.texts}>
        <Text>{name}</Text>
        <Text variant="caption" tone="faint">
          {`${formatQuantity(expectedQuantity)} → ${withUnit(countedQuantity, unit)}`}
        </Text>
      </View>
      <Text style={[styles.variance, tabularNums, { color: toneOf(difference) }]}>
        {`${sign}${withUnit(variance, unit)}`}
      </Text>
    </View>
  );
}

/**
 * Below zero something is missing, above zero there is too much, and an exact match stays faint.
 * The caption on the page explains these colours, so the two have to change together.
 */
function toneOf(difference: number) {
  if (difference < 0) return colors.danger;
  return difference > 0 ? colors.warning : colors.textFaint;
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md, minHeight: 44 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  variance: { maxWidth: '45%', fontWeight: font.weight.medium, textAlign: 'right' },
});
