/*
 * Draws a small tile with a label over a value, in the usual text colour unless another is given.
 */
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space } from '@/ui/tokens';

type CostTileProps = { label: string; value: string; color?: string };

/**
 * Being accessible makes the tile one element for screen readers, which hear 'Margen: …' at once
 * instead of two loose texts.
 */
export const CostTile = ({ label, value, color = colors.text }: CostTileProps) => (
  <View accessible aria-label={`${label}: ${value}`} style={styles.tile}>
    <Text variant="caption" tone="muted" numberOfLines={1}>
      {label}
    </Text>
    <FittingText style={[styles.value, tabularNums, { color }]}>{value}</FittingText>
  </View>
);

/**
 * In a row that wraps, three tiles at 40% would need 120%, so the third moves down and flexGrow
 * stretches the pair.
 */
const styles = StyleSheet.create({
  // Two in a row, on any width.
  tile: {
    flexBasis: '40%',
    flexGrow: 1,
    gap: 2,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  value: { fontSize: font.size.lg, fontWeight: font.weight.bold },
});
