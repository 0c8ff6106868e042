/*
 * Shows named colours as a row of equal swatches, in two forms. With `onSelect` each swatch is a
 * button that reports its index; without it the strip is a single image to screen readers,
 * described by one label. Both forms share the spoken words and the drawing of a swatch.
 */
import { StyleSheet, View } from 'react-native';
import { normalizeHex } from '@/ui/color/hexColor';
import { Pressable } from '@/ui/motion/Pressable';
import { FittingText } from '@/ui/text/FittingText';
import { colors, radius, space } from '@/ui/tokens';

/** `value` is the colour in effect, and may be none. */
export type PaletteEntry = { name: string; value: string };

type PaletteStripProps = {
  entries: readonly PaletteEntry[];
  /** Without it the strip is only looked at. */
  onSelect?: (index: number) => void;
};

/**
 * A readable colour is spoken as it was written, only trimmed; any other text counts as undefined,
 * just as its swatch is drawn without a fill.
 */
const wordsFor = (value: string) => (normalizeHex(value) ? value.trim() : 'sin definir');

/** Colours side by side. */
export function PaletteStrip({ entries, onSelect }: PaletteStripProps) {
  if (!onSelect) {
    // Fondo with '#FFFFFF' and Texto with 'rojo' give "Fondo #FFFFFF, Texto sin definir".
    const list = entries.map(({ name, value }) => `${name} ${wordsFor(value)}`).join(', ');
    return (
      <View accessible role="img" aria-label={`Paleta: ${list}`} style={styles.strip}>
        {entries.map((entry) => (
          <View key={entry.name} style={styles.cell}>
            <Swatch {...entry} />
          </View>
        ))}
      </View>
    );
  }
  // Names serve as keys here as well, so two entries must not share one.
  return (
    <View style={styles.strip}>
      {entries.map((entry, index) => (
        <Pressable
          key={entry.name}
          role="button"
          aria-label={`Elegir ${entry.name}: ${wordsFor(entry.value)}`}
          onPress={() => onSelect(index)}
          style={({ pressed }) => [styles.cell, styles.button, pressed && styles.pressed]}
        >
          <Swatch {...entry} />
        </Pressable>
      ))}
    </View>
  );
}

function Swatch({ name, value }: PaletteEntry) {
  // Unreadable text never reaches the style as a colour; the swatch gets a dashed border instead.
  const color = normalizeHex(value);
  return (
    <>
      <View style={[styles.swatch, color ? { backgroundColor: color } : styles.noColor]} />
      <FittingText variant="caption" tone="faint" style={styles.name}>
        {name}
      </FittingText>
    </>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', gap: space.sm },
  cell: { flex: 1, minWidth: 0, gap: space.xs },
  button: { minHeight: 44 },
  pressed: { opacity: 0.7 },
  swatch: { height: 26, borderRadius: radius.sm, borderWidth: 1, borderColor: colors.border },
  noColor: { borderWidth: 1.5, borderStyle: 'dashed', borderColor: colors.textFaint },
  name: { textAlign: 'center' },
});
