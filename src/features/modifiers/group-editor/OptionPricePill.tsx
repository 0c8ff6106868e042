/*
 * Shows an option's price difference as a small coloured pill, with text and colour chosen
 * together by the sign of the amount.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

export function OptionPricePill({ option }: { option: Pick<ModifierOption, 'priceDelta'> }) {
  // One colour serves the text and, at 14% opacity, the background.
  const { text, color } = lookOf(option.priceDelta);
  return (
    <View style={[styles.pill, { backgroundColor: withAlpha(color, 0.14) }]}>
      <Text variant="caption" numberOfLines={1} style={[styles.text, tabularNums, { color }]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * Zero is handled first so that it gets words and not a sign. The minus is part of the text, so
 * the amount is made positive before formatting: -500 is formatted as 500 behind one "−", not two.
 */
function lookOf(priceDelta: ModifierOption['priceDelta']) {
  const delta = toDecimal(priceDelta);
  if (delta.isZero()) return { text: 'Sin recargo', color: colors.textFaint };
  return delta.isPositive()
    ? { text: `+ ${formatCLP(delta)}`, color: colors.warning }
    : { text: `− ${formatCLP(delta.abs())}`, color: colors.success };
}

const styles = StyleSheet.create({
  pill: { paddingHorizontal: space.md, paddingVertical: 3, borderRadius: radius.pill },
  text: { fontWeight: font.weight.bold },
});
