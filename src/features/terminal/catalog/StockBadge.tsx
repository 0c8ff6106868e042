/*
 * Shows how much of a product is left. The remaining amount goes through `stockLevel`, which picks
 * the colour, and through `stockLabel`, which gives the words. Only 'out' and 'low' get a tinted
 * pill; 'ok' is plain muted text.
 */
import { StyleSheet, View } from 'react-native';
import type { VariantAvailability } from '@/domain/catalog/availability/variantAvailability';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { stockLabel, stockLevel } from './saleState';

/** Says nothing of a product without a ceiling. Screen readers hear it with the product's name. */
export function StockBadge({ availability }: { availability?: VariantAvailability }) {
  // Null is compared outright, since 0 is also falsy: a product with nothing left must still get
  // its badge.
  if (!availability || availability.remaining === null) return null;
  const level = stockLevel(availability.remaining);
  const color = COLORS[level];
  return (
    <View
      aria-hidden
      style={level !== 'ok' && [styles.pill, { backgroundColor: withAlpha(color, 0.14) }]}
    >
      <Text numberOfLines={1} style={[styles.text, tabularNums, { color }]}>
        {stockLabel(availability.remaining)}
      </Text>
    </View>
  );
}

/**
 * The keys are the levels that `stockLevel` gives, and the colour serves both the text and the
 * faint pill behind it.
 */
const COLORS = { out: colors.danger, low: colors.warning, ok: colors.textMuted };

const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    paddingHorizontal: space.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
  },
  text: { fontSize: 12, fontWeight: font.weight.medium },
});
