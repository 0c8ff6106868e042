/*
 * Offers the palette as a sideways strip of radio buttons, led by one for no colour. The choice is
 * worked out from `value` on each render, so text typed elsewhere moves the tick too. A press
 * hands a hex, or the empty text for no colour, to `onChange`.
 */
import Check from 'lucide-react-native/icons/check';
import { ScrollView, StyleSheet } from 'react-native';
import { Pressable } from '../motion/Pressable';
import { colors, radius } from '../tokens';
import { COLOR_PALETTE } from './colorPalette';
import { normalizeHex, swatchCheckColor } from './hexColor';

/** Room around a swatch that takes its touches too. */
const SLOP = 6;

type ColorSwatchesProps = { label: string; value: string; onChange: (hex: string) => void };

export function ColorSwatches({ label, value, onChange }: ColorSwatchesProps) {
  // Normalising lets other spellings of a colour find their swatch. The palette must hold its
  // colours in the form that `normalizeHex` gives, since they are compared as plain text. A colour
  // outside the palette ticks nothing.
  const chosen = normalizeHex(value);
  return (
    <ScrollView
      horizontal
      role="radiogroup"
      aria-label={`Colores sugeridos para ${label}`}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.strip}
      contentContainerStyle={styles.swatches}
    >
      <Swatch
        name="Sin color, hereda el del sitio"
        isChosen={!chosen}
        onPress={() => onChange('')}
      />
      {COLOR_PALETTE.map(({ hex, name }) => (
        <Swatch
          key={hex}
          name={`${name}, ${hex}`}
          hex={hex}
          isChosen={chosen === hex}
          onPress={() => onChange(hex)}
        />
      ))}
    </ScrollView>
  );
}

/**
 * Without `hex` it is the swatch for no colour, with a dashed border and a faint tick.
 */
type SwatchProps = { name: string; hex?: string; isChosen: boolean; onPress: () => void };

/**
 * The tick takes its colour from the swatch beneath it, since one fixed colour would be lost on
 * some of them.
 */
function Swatch({ name, hex, isChosen, onPress }: SwatchProps) {
  return (
    <Pressable
      role="radio"
      aria-label={name}
      aria-checked={isChosen}
      hitSlop={SLOP}
      onPress={onPress}
      style={({ pressed }) => [
        styles.swatch,
        hex ? { backgroundColor: hex } : styles.noColor,
        isChosen && styles.chosen,
        pressed && styles.pressed,
      ]}
    >
      {isChosen ? <Check size={16} color={hex ? swatchCheckColor(hex) : colors.textFaint} /> : null}
    </Pressable>
  );
}

/**
 * The gap of 12 gives both neighbours their 6 of extra touch room without overlap, so a swatch of
 * 34 takes touches over 46. The padding keeps that room inside the strip at its edges, and the
 * negative margin takes it back, so the swatches still line up with the field. `chosen` comes
 * after `noColor` in the style list, so its border width and colour win.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 0, margin: -SLOP },
  swatches: { gap: SLOP * 2, padding: SLOP },
  swatch: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  noColor: { borderWidth: 1.5, borderStyle: 'dashed', borderColor: colors.textFaint },
  chosen: { borderWidth: 2, borderColor: colors.accent },
  pressed: { opacity: 0.8 },
});
