/*
 * Draws one product of the recipe list with its price and either its margin or a badge saying that
 * it has no recipe. The caller decides both facts; the row only words and colours them. Without
 * onPress it loses its button role, hint and arrow and is disabled, so it reads as plain
 * information.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { Badge, PressableScale, ProductMonogram, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import type { ProductMarginStatus } from '../productMargins';

type RecipeProductRowProps = {
  product: Product;
  margin?: ProductMarginStatus;
  /** False also while nobody knows. */
  isWithoutRecipe: boolean;
  /** Missing for people who may not edit recipes. */
  onPress?: () => void;
};

export function RecipeProductRow({
  product: { name, imageUrl, defaultPrice },
  margin,
  isWithoutRecipe,
  onPress,
}: RecipeProductRowProps) {
  // Only null and undefined count as having no price; a price of 0 is still formatted as an
  // amount.
  const price = defaultPrice == null ? 'Sin precio' : formatCLP(defaultPrice);
  // Undefined without a margin. The spoken and the visible text share this rounded value, so 33.6
  // is 34% in both.
  const percent = margin && `${Math.round(margin.marginPercent)}%`;
  // The words for screen readers, which say 'costo incompleto' where the visible text puts a '~'.
  // It is false when neither fact is known, and the label's filter then drops it.
  const told = margin
    ? `margen ${percent}${margin.hasMissingCost ? ', costo incompleto' : ''}`
    : isWithoutRecipe && 'sin receta';
  return (
    <PressableScale
      role={onPress ? 'button' : undefined}
      aria-label={[name, price, told].filter(Boolean).join(', ')}
      accessibilityHint={onPress && 'Abre la receta y el costeo del producto'}
      disabled={!onPress}
      onPress={onPress}
      style={styles.row}
    >
      <ProductMonogram name={name} uri={imageUrl} size={44} />
      <View style={styles.texts}>
        <Text numberOfLines={3} style={styles.name}>
          {name}
        </Text>
        <Text variant="caption" tone="muted">
          {price}
          {margin ? (
            <Text variant="caption" style={{ color: marginColor(margin) }}>
              {` · margen ${margin.hasMissingCost ? '~' : ''}${percent}`}
            </Text>
          ) : null}
        </Text>
      </View>
      {isWithoutRecipe ? <Badge label="Sin receta" /> : null}
      {onPress ? <ChevronRight size={18} color={colors.textFaint} /> : null}
    </PressableScale>
  );
}

/**
 * A missing cost wins over the sign: the true margin is lower than the figure shown, so even a
 * high one can't be green.
 */
function marginColor({ marginPercent, hasMissingCost }: ProductMarginStatus) {
  if (hasMissingCost) return colors.warning;
  // Rounded like the percent on screen, so that colour and number agree: -0.4 shows as 0% in
  // green, -0.6 as -1% in red.
  return Math.round(marginPercent) >= 0 ? colors.success : colors.danger;
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 60,
    paddingVertical: space.sm,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.medium },
});
