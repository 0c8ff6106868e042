/*
 * Puts a pressable frame around a product's content and settles whether the product can be sold.
 * `posBlock` gives a reason against it or null, and from that one value follow the spoken label,
 * the disabled state, the hint, the colours, the dimming and the text laid over the frame. The
 * caller supplies the content, the shape and the places of bar and text. Selling and holding are
 * handled apart, so a blocked product can still answer to a long press.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { type PosBlock, posBlock } from '@/domain/catalog/availability/posBlock';
import type { ProductStock } from '@/domain/catalog/availability/variantAvailability';
import type { Category } from '@/domain/catalog/categories/types';
import type { Product } from '@/domain/catalog/products/types';
import { productColor, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { blockText, isSoldOut, spokenLabel } from './saleState';

/**
 * Shorter than the 500 ms that React Native's own Pressable waits by default.
 */
const LONG_PRESS_MS = 350;
/** What the ids of these buttons begin with. */
export const PRODUCT_BUTTON = 'sell-';

/**
 * The grid passes these same props to a card or a row. Without `category` the tint comes from the
 * product's own name, and without `onLongPress` holding does nothing.
 */
export type ProductViewProps = {
  product: Product;
  onSelect: (product: Product) => void;
  onLongPress?: (product: Product) => void;
  availability?: ProductStock;
  category?: Category;
};

type ProductButtonProps = ProductViewProps & {
  style: StyleProp<ViewStyle>;
  barStyle: ViewStyle;
  /** Where it says why the product can't be sold. */
  blockStyle: ViewStyle;
  children: ReactNode;
};

/** The frame of a product, which can be pressed for as long as the product can be sold. */
export function ProductButton({
  product,
  onSelect,
  onLongPress,
  availability,
  category,
  style,
  barStyle,
  blockStyle,
  children,
}: ProductButtonProps) {
  const block = posBlock(product, availability);
  const soldOut = isSoldOut(block);
  // What is sold out takes the danger colour whatever its category. A product blocked for another
  // reason keeps its tint and is only dimmed.
  const color = soldOut ? colors.danger : tintOf(product, category);
  // A disabled Pressable would swallow the long press too. So with a long press handler `disabled`
  // is left out, and what stops a sale is that `onPress` is undefined; without a handler both
  // hold. `aria-disabled` tells of the block in either case.
  return (
    <Pressable
      id={`${PRODUCT_BUTTON}${product.id}`}
      role="button"
      aria-label={spokenLabel(product, block, availability)}
      aria-disabled={block !== null}
      accessibilityHint={hintFor(block, Boolean(onLongPress))}
      // Holding it works all the same, and on Android "false" would speak over `aria-disabled`.
      disabled={onLongPress ? undefined : block !== null}
      delayLongPress={LONG_PRESS_MS}
      onPress={block ? undefined : () => onSelect(product)}
      onLongPress={onLongPress && (() => onLongPress(product))}
      style={({ pressed }) => [styles.button, pressed && !block && styles.pressed]}
    >
      <View
        style={[
          styles.frame,
          { borderColor: withAlpha(color, soldOut ? 0.4 : 0.125) },
          style,
          block && DIMMED[block],
        ]}
      >
        <LinearGradient
          colors={SURFACE}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 1 }}
          style={styles.surface}
        />
        {children}
        <View
          style={[styles.bar, barStyle, { backgroundColor: withAlpha(color, soldOut ? 0.8 : 0.5) }]}
        />
      </View>
      {block ? (
        <Text tone={soldOut ? 'danger' : 'muted'} style={[styles.block, blockStyle]}>
          {blockText(block)}
        </Text>
      ) : null}
    </Pressable>
  );
}

/** That of its category, or else one of its own. */
const tintOf = ({ name }: Product, category?: Category) =>
  category ? productColor(category.name, category.color) : productColor(name);

/**
 * A product that can be sold gets the hint about tapping, whether or not it can be held. Of the
 * blocked ones only 'eighty-six' with a long press handler gets a hint; 'online-only' and
 * 'sold-out' get none, even where a handler exists.
 */
function hintFor(block: PosBlock | null, hasLongPress: boolean) {
  if (!block) return 'Toca para revisar, comentar y agregar';
  return block === 'eighty-six' && hasLongPress
    ? 'Mantén presionado para volver a habilitar'
    : undefined;
}

/**
 * Made once, so the gradient gets the same array on each render. `as const` keeps it a tuple of
 * two instead of an array of unknown length.
 */
const SURFACE = [colors.navElevated, colors.navSurface] as const;

/**
 * The Record asks for an entry for each PosBlock, so a new reason won't compile until it has an
 * opacity here. The style goes on the frame, and opacity covers all that is inside; the text with
 * the reason therefore stands beside the frame and not in it.
 */
const DIMMED: Record<PosBlock, ViewStyle> = {
  'online-only': { opacity: 0.4 },
  'eighty-six': { opacity: 0.25 },
  'sold-out': { opacity: 0.25 },
};

/**
 * Button and frame both grow, so that the frame can fill a cell that is taller than its content.
 * The hidden overflow clips the gradient and the bar to the rounded corners.
 */
const styles = StyleSheet.create({
  button: { flexGrow: 1, borderRadius: radius.lg },
  frame: { flexGrow: 1, borderRadius: radius.lg, borderWidth: 1, overflow: 'hidden' },
  pressed: { opacity: 0.8 },
  surface: StyleSheet.absoluteFill,
  bar: { position: 'absolute', borderRadius: 2 },
  // Not dimmed with the rest, and readable on a photo.
  block: {
    position: 'absolute',
    paddingHorizontal: space.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: font.weight.medium,
    backgroundColor: colors.navSurface,
  },
});
