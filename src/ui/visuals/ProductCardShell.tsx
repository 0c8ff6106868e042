/*
 * Draws a product as a pressable card: the picture above, then the name, the price and an optional
 * node beside it. One colour from productColor runs through the border, the lower part and the
 * initial. Picture chooses between image and initial, also after a failed load, while the caller
 * supplies the price and handles the press.
 */
import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressableScale } from '../motion/PressableScale';
import { Text } from '../text/Text';
import { colors, font, radius, space } from '../tokens';
import { initialColor } from './initialColor';
import { Picture } from './Picture';
import { cldWidth } from './pictureUrl';
import { productColor } from './productColor';
import { productInitial } from './productInitial';

type ProductCardShellProps = {
  name: string;
  imageUrl?: string | null;
  /**
   * Counts when it begins with "#"; null or a word gives way to the colour that belongs to the
   * name.
   */
  tint?: string | null;
  price: ReactNode;
  trailing?: ReactNode;
  onPress: () => void;
  disabled?: boolean;
};

/** Darkens the lower part of a picture, towards the name. */
const SHADE = ['transparent', 'transparent', `${colors.surface}CC`] as const;

export function ProductCardShell({
  name,
  imageUrl,
  tint,
  price,
  trailing,
  onPress,
  disabled = false,
}: ProductCardShellProps) {
  // Alpha is added below as two more digits, so this has to be "#RRGGBB": "#14B8A6" becomes
  // "#14B8A626" for the border, about 15 % of it.
  const color = productColor(name, tint);
  return (
    <PressableScale
      role="button"
      aria-label={name}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[styles.card, { borderColor: `${color}26` }, disabled && styles.disabled]}
    >
      <View style={styles.picture}>
        <Picture
          url={cldWidth(imageUrl)}
          style={StyleSheet.absoluteFill}
          fallback={<Initial name={name} color={color} />}
        />
        {imageUrl ? <LinearGradient colors={SHADE} style={StyleSheet.absoluteFill} /> : null}
      </View>
      <LinearGradient colors={[`${color}1A`, `${color}08`, 'transparent']} style={styles.details}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <View style={styles.line}>
          <View style={styles.price}>{price}</View>
          {trailing}
        </View>
      </LinearGradient>
    </PressableScale>
  );
}

/**
 * Fills the picture's place, whose 4:3 shape doesn't depend on what is in it. The letter is hidden
 * from screen readers because the card's label is already the full name, and it keeps its size
 * whatever the system's text scale.
 */
function Initial({ name, color }: { name: string; color: string }) {
  return (
    <LinearGradient
      colors={[`${color}30`, `${color}08`]}
      style={[StyleSheet.absoluteFill, styles.center]}
    >
      <Text
        aria-hidden
        maxFontSizeMultiplier={1}
        style={[styles.initial, { color: initialColor(color) }]}
      >
        {productInitial(name)}
      </Text>
    </LinearGradient>
  );
}

/**
 * The card clips the picture and gradients to its round corners. As details grows and spreads its
 * content, the price line stays at the bottom of a card that is taller than it needs to be, as
 * beside one whose name takes two lines.
 */
const styles = StyleSheet.create({
  card: {
    flexGrow: 1,
    borderRadius: radius.lg,
    borderWidth: 1,
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  disabled: { opacity: 0.4 },
  picture: { aspectRatio: 4 / 3 },
  center: { alignItems: 'center', justifyContent: 'center' },
  initial: { fontSize: 42, fontWeight: font.weight.black },
  details: { flexGrow: 1, justifyContent: 'space-between', gap: space.xs, padding: space.md },
  name: { fontWeight: font.weight.medium },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  price: { flex: 1, minWidth: 0 },
});
