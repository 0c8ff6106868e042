/*
 * Shows a quantity with its unit in a tinted strip. Screen readers get the strip as one element,
 * whose label joins the caption and the quantity.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import { StyleSheet, View } from 'react-native';
import { withUnit } from '@/core/text/quantity';
import { IconTile, Text, tabularNums, useAppColor } from '@/ui';
import { font, radius, space, withAlpha } from '@/ui/tokens';

type StockAnchorProps = { label?: string; quantity: string; unit?: string };

/** What there is, above the form that changes it. */
export function StockAnchor({ label = 'Stock actual', quantity, unit = '' }: StockAnchorProps) {
  const color = useAppColor();
  // Built once, so the spoken label and the visible text can't differ.
  const stock = withUnit(quantity, unit);
  return (
    <View
      accessible
      accessibilityRole="summary"
      aria-label={`${label}: ${stock}`}
      style={[styles.strip, { backgroundColor: withAlpha(color, 0.1) }]}
    >
      <IconTile icon={Boxes} tint={color} size={36} />
      <Text variant="caption" tone="muted" style={styles.label}>
        {label}
      </Text>
      <Text style={[styles.stock, tabularNums]}>{stock}</Text>
    </View>
  );
}

/**
 * The caption takes the spare width. The quantity may fill at most 65% of the strip, so a long one
 * wraps, aligned right, and leaves the caption room.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
  },
  label: { flex: 1 },
  stock: { maxWidth: '65%', textAlign: 'right', fontWeight: font.weight.bold },
});
