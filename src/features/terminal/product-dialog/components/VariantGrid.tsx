/*
 * Offers the variants of a product as a wrapping grid of radio chips, and shows a single card
 * instead once the selected id matches one of them. The selection belongs to the parent: taps only
 * report through onSelect and onClear, and the view changes when a new selectedId comes back. Grid
 * and card share the same price text, which depends on how the variant is sold.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import X from 'lucide-react-native/icons/x';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { Text, tabularNums, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { SHEET_FIELD } from '@/ui/sheet/sheetTokens';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { Ring } from './Ring';

type VariantGridProps = {
  variants: readonly ProductVariant[];
  selectedId: string | null;
  onSelect: (variantId: string) => void;
  onClear: () => void;
};

/** All variants until one is chosen, and then that one. */
export function VariantGrid({ variants, selectedId, onSelect, onClear }: VariantGridProps) {
  const windowWidth = useWindowDimensions().width;
  // Null, or the id of a variant that is no longer in the list, finds nothing and leads to the
  // grid, so that another can be chosen.
  const selected = variants.find(({ id }) => id === selectedId);
  if (selected) {
    // With a single variant there is nothing to change to, so its card gets no button to clear it.
    return <ChosenVariant variant={selected} onClear={variants.length > 1 ? onClear : undefined} />;
  }
  const { width, columnGap } = gridFor(windowWidth);
  // Reached only while nothing is chosen, which is why each radio in it can say that it is
  // unchecked.
  return (
    <View role="radiogroup" aria-label="Variante" style={[styles.grid, { columnGap }]}>
      {variants.map((variant) => (
        <Pressable
          key={variant.id}
          role="radio"
          aria-checked={false}
          onPress={() => onSelect(variant.id)}
          style={({ pressed }) => [styles.chip, { width }, pressed && styles.pressed]}
        >
          <Text style={styles.name}>{variant.name}</Text>
          <View style={styles.priceRow}>
            <Price variant={variant} />
            <Ring />
          </View>
        </Pressable>
      ))}
    </View>
  );
}

/** Four, three or two to a row. */
function gridFor(windowWidth: number) {
  // Widths and gaps of a full row add up to exactly 100%: here 4 × 23.5 + 3 × 2, below 3 × 31.5 +
  // 2 × 2.75 and 2 × 48.5 + 3. Raise one without lowering the other and the last chip wraps to the
  // next row.
  if (windowWidth >= 1100) return { width: '23.5%', columnGap: '2%' } as const;
  if (windowWidth >= 700) return { width: '31.5%', columnGap: '2.75%' } as const;
  return { width: '48.5%', columnGap: '3%' } as const;
}

type ChosenVariantProps = { variant: ProductVariant; onClear?: () => void };

function ChosenVariant({ variant, onClear }: ChosenVariantProps) {
  // The app colour is known only while rendering, so the tints made from it are set inline and not
  // in the style sheet.
  const appColor = useAppColor();
  return (
    <View style={styles.chosen}>
      <View
        style={[
          styles.card,
          { borderColor: withAlpha(appColor, 0.4), backgroundColor: withAlpha(appColor, 0.1) },
        ]}
      >
        <CircleCheck size={20} color={appColor} />
        <View style={styles.texts}>
          <Text style={styles.name}>{variant.name}</Text>
          <Price variant={variant} />
        </View>
      </View>
      {onClear ? (
        <Pressable
          role="button"
          aria-label={`Quitar variante ${variant.name}`}
          onPress={onClear}
          style={({ pressed }) => [styles.clear, pressed && styles.pressed]}
        >
          <X size={18} color={colors.textMuted} />
        </Pressable>
      ) : null}
    </View>
  );
}

const Price = ({ variant }: { variant: ProductVariant }) => (
  <Text variant="caption" tone="muted" style={tabularNums}>
    {priceText(variant)}
  </Text>
);

function priceText({ sellBy, price, measureUnit }: ProductVariant) {
  // Comes before any formatting, so that the variant's own price is not shown where the price is
  // open.
  if (sellBy === 'OPEN') return 'Precio abierto';
  // By weight, the price is for one measure unit, so the unit follows it, as in " / kg". A variant
  // without a unit reads " / un".
  return sellBy === 'WEIGHT' ? `${formatCLP(price)} / ${measureUnit ?? 'un'}` : formatCLP(price);
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.sm },
  chip: {
    minHeight: 56,
    justifyContent: 'space-between',
    gap: 2,
    paddingHorizontal: 10,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: SHEET_FIELD,
  },
  priceRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  chosen: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  card: {
    flex: 1,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
  },
  clear: {
    width: 44,
    height: 44,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255,255,255,0.09)',
  },
  texts: { flex: 1, gap: 2 },
  name: { fontWeight: font.weight.medium },
  pressed: { opacity: 0.7 },
});
