/*
 * Shows the price of a product on one line, or a "Variantes" pill in its place for a product of
 * type 'VARIANTED'.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { FittingText } from '../text/FittingText';
import { Text } from '../text/Text';
import { colors, font, radius } from '../tokens';
import { tabularNums } from './cardStyles';

type ProductPriceTagProps = {
  productType: string;
  /**
   * Null and undefined show a dash. A price of 0 is a real one and gets formatted.
   */
  defaultPrice?: string | number | null;
  align?: 'left' | 'right';
  /** Shrinks a long price to the room it has. */
  fit?: boolean;
};

export function ProductPriceTag({
  productType,
  defaultPrice,
  align = 'left',
  fit = false,
}: ProductPriceTagProps) {
  // Comes before the price is looked at, so a `defaultPrice` given with this type is not shown.
  if (productType === 'VARIANTED') {
    return (
      <View style={[styles.pill, { alignSelf: align === 'right' ? 'flex-end' : 'flex-start' }]}>
        <Text variant="caption" tone="accent" numberOfLines={1} style={styles.strong}>
          Variantes
        </Text>
      </View>
    );
  }
  const Line = fit ? FittingText : Text;
  return (
    <Line numberOfLines={1} style={[styles.strong, tabularNums, { textAlign: align }]}>
      {defaultPrice == null ? '—' : formatCLP(defaultPrice)}
    </Line>
  );
}

/**
 * The two digits added to the accent are its opacity, about 25% for `40` and 12% for `1F`; this
 * needs a "#RRGGBB" colour.
 */
const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: `${colors.accent}40`,
    backgroundColor: `${colors.accent}1F`,
  },
  strong: { fontWeight: font.weight.bold },
});
