/*
 * Draws one category with its picture, product count and, where it is switched off, a badge. The
 * indented form is smaller and has a bar in the category's color at its left.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Category } from '@/domain/catalog/categories/types';
import { Badge, PressableScale, ProductMonogram, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type CategoryRowProps = {
  category: Category;
  indented: boolean;
  /** Missing for people who may not edit. */
  onPress?: () => void;
};

/**
 * Whether onPress is there decides everything about pressing: without it the row has no button
 * role, no label, no chevron, and is disabled.
 */
export function CategoryRow({ category, indented, onPress }: CategoryRowProps) {
  // The icon wins over the image, and an empty icon address falls back to the image too. Without a
  // color, the bar takes that of the borders.
  const { name, color, iconUrl, imageUrl, productCount, isActive } = category;
  return (
    <PressableScale
      role={onPress ? 'button' : undefined}
      aria-label={onPress && name}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.row, indented && styles.indented]}
    >
      {indented ? <View style={[styles.bar, { backgroundColor: color ?? colors.border }]} /> : null}
      <ProductMonogram
        name={name}
        uri={iconUrl || imageUrl}
        tint={color}
        size={indented ? 42 : 50}
      />
      <View style={styles.texts}>
        <Text numberOfLines={3} style={styles.name}>
          {name}
        </Text>
        <View style={styles.facts}>
          <Text variant="caption" tone="muted">
            {`${productCount} ${productCount === 1 ? 'producto' : 'productos'}`}
          </Text>
          {isActive ? null : <Badge label="Inactiva" color={colors.warning} />}
        </View>
      </View>
      {onPress ? <ChevronRight size={18} color={colors.textFaint} /> : null}
    </PressableScale>
  );
}

/**
 * The bar stretches itself because the row centers its children and would leave it without height.
 * The texts may shrink below their content's width, so a long name wraps instead of pushing the
 * chevron out.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 44,
    paddingVertical: space.md,
  },
  indented: { marginLeft: 18 },
  bar: { alignSelf: 'stretch', width: 3, borderRadius: 2 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { fontWeight: font.weight.bold },
});
