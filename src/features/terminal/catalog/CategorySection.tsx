/*
 * Draws one category as a pressable header, with its products below while it is open. The section
 * holds no open state of its own: the parent passes `isExpanded`, hears of a tap through
 * `onToggle` and of the section's position through `onPlace`. The rows are mounted only while it
 * is open, so each opening starts with a short first batch and fills up in a later render.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { type ReactElement, useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ProductStock } from '@/domain/catalog/availability/variantAvailability';
import type { Category } from '@/domain/catalog/categories/types';
import type { Product } from '@/domain/catalog/products/types';
import { ProductMonogram, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { TerminalProductRow } from './TerminalProductRow';

/** More than a screen holds. */
const FIRST_ROWS = 12;

type CategorySectionProps = {
  category: Category;
  products: readonly Product[];
  /** Stands for the products that are still missing. */
  rest: ReactElement | null;
  isExpanded: boolean;
  onToggle: () => void;
  /** Tells where the section stands whenever it has changed. */
  onPlace: (y: number) => void;
  onSelectProduct: (product: Product) => void;
  availability: ReadonlyMap<string, ProductStock>;
};

/**
 * `rows` gathers the props that only the opened part needs and hands them on untouched. The count
 * in the header is the category's own `productCount`, not the length of `products`, so it doesn't
 * climb while products are still coming in.
 */
export function CategorySection({
  category: { name, color, iconUrl, imageUrl, productCount },
  products,
  isExpanded,
  onToggle,
  onPlace,
  ...rows
}: CategorySectionProps) {
  return (
    <View style={styles.section} onLayout={({ nativeEvent }) => onPlace(nativeEvent.layout.y)}>
      <Pressable
        role="button"
        aria-label={name}
        aria-expanded={isExpanded}
        onPress={onToggle}
        style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      >
        <ProductMonogram name={name} tint={color} uri={iconUrl || imageUrl} size={46} />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text variant="caption" tone="muted">
            {`${productCount} ${productCount === 1 ? 'producto' : 'productos'}`}
          </Text>
        </View>
        <View style={isExpanded && styles.turned}>
          <ChevronDown size={20} color={isExpanded ? (color ?? colors.text) : colors.textMuted} />
        </View>
      </Pressable>
      {isExpanded ? <SectionRows products={products} {...rows} /> : null}
    </View>
  );
}

type SectionRowsProps = Pick<
  CategorySectionProps,
  'products' | 'rest' | 'onSelectProduct' | 'availability'
>;

/** The first rows come with the tap, and the others as soon as there is time. */
function SectionRows({ products, rest, onSelectProduct, availability }: SectionRowsProps) {
  // The second argument is what the first render shows: of 40 products 12 are drawn at once, and
  // React then renders all 40 at a lower priority. Later changes to `products` are deferred too,
  // so the previous list can stand for a moment. Closing unmounts the rows, which is why the short
  // batch counts again at the next opening.
  const shown = useDeferredValue(products, products.slice(0, FIRST_ROWS));
  // The empty text needs both an empty list and no `rest`. While products are still on their way,
  // an empty list maps to nothing and only `rest` shows.
  return (
    <View style={styles.rows}>
      {shown.length === 0 && !rest ? (
        <Text variant="caption" tone="faint">
          Sin productos en esta categoría.
        </Text>
      ) : (
        shown.map((product) => (
          <TerminalProductRow
            key={product.id}
            product={product}
            onSelect={onSelectProduct}
            availability={availability.get(product.id)}
          />
        ))
      )}
      {rest}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
  turned: { transform: [{ rotate: '180deg' }] },
  rows: { gap: space.sm, paddingLeft: 58, paddingBottom: space.lg },
  pressed: { opacity: 0.7 },
});
