/*
 * Draws a small numbered badge in the colour of its part, or an outlined one with a muted dot when
 * there is no part. Indexes count from 0 but people read from 1, so index 2 shows as 3.
 */
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius } from '@/ui/tokens';
import { PART_INK, partColor } from '../partLooks';

type PartBadgeProps = {
  /** The part's place, counted from 0; -1 without a part. */
  index: number;
  /**
   * Comes after the base style in the array, so its smaller radius wins over the round one.
   */
  isSquare?: boolean;
};

/** The number by which people know a part again. */
export const PartBadge = ({ index, isSquare = false }: PartBadgeProps) => (
  <View
    aria-hidden
    style={[
      styles.badge,
      isSquare && styles.square,
      index < 0 ? styles.empty : { backgroundColor: partColor(index) },
    ]}
  >
    <Text
      variant="caption"
      maxFontSizeMultiplier={1.2}
      style={[styles.number, tabularNums, { color: index < 0 ? colors.textMuted : PART_INK }]}
    >
      {index < 0 ? '·' : index + 1}
    </Text>
  </View>
);

/**
 * A radius of 14 is half of 28, which makes the plain badge a circle.
 */
const styles = StyleSheet.create({
  badge: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
  },
  square: { borderRadius: radius.sm },
  empty: { borderWidth: 1, borderColor: colors.textFaint },
  number: { fontWeight: font.weight.bold },
});
