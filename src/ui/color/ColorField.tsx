/*
 * Lets a colour be typed as hex text or picked, with a preview beside the input. The owner keeps
 * the text: input, wheel and swatches all show `value` and report through the same `onChange`. The
 * wheel stands above the input, the swatches below it, and never both.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../text/Text';
import { TextField } from '../text/TextField';
import { colors, radius, space } from '../tokens';
import { ColorSwatches } from './ColorSwatches';
import { ColorWheel } from './ColorWheel';
import { normalizeHex } from './hexColor';

type ColorFieldProps = {
  label: string;
  /** What is typed so far; the empty text inherits the colour of the site. */
  value: string;
  /**
   * Typed text arrives as it is, unfinished or wrong, so the owner must check it before using it
   * as a colour.
   */
  onChange: (text: string) => void;
  /**
   * Locks the input and is passed to the wheel, while the swatches, which have no disabled state,
   * go away.
   */
  disabled?: boolean;
  /** A colour wheel instead of the suggested colours. */
  wheel?: boolean;
  /** Where the wheel starts while `value` is no colour. */
  fallbackColor?: string;
};

/**
 * `fallbackColor` goes to the wheel alone. With an empty `value` the preview still shows no
 * colour, even where the wheel starts at one.
 */
export function ColorField({
  label,
  value,
  onChange,
  disabled = false,
  wheel = false,
  fallbackColor,
}: ColorFieldProps) {
  return (
    <View style={styles.field}>
      {wheel ? (
        <ColorWheel
          value={value}
          fallback={fallbackColor}
          disabled={disabled}
          onChange={onChange}
        />
      ) : null}
      <Text variant="label" tone="muted" style={styles.label}>
        {label}
      </Text>
      <View style={styles.line}>
        <Preview label={label} hex={normalizeHex(value)} />
        <View style={styles.input}>
          <TextField
            aria-label={label}
            accessibilityHint="Color en hexadecimal. Vacío hereda el color del sitio."
            placeholder="#RRGGBB"
            autoCapitalize="characters"
            autoCorrect={false}
            editable={!disabled}
            value={value}
            onChangeText={onChange}
          />
        </View>
      </View>
      {disabled || wheel ? null : <ColorSwatches label={label} value={value} onChange={onChange} />}
    </View>
  );
}

/**
 * Gets the normalised hex and not the typed text, so a half-typed colour never reaches the style.
 * An empty `hex` gives the dashed box and a spoken text that says the colour is inherited.
 */
function Preview({ label, hex }: { label: string; hex: string }) {
  return (
    <View
      accessible
      role="img"
      aria-label={`${label}: ${hex || 'sin color, hereda el del sitio'}`}
      style={[styles.preview, hex ? { backgroundColor: hex } : styles.noColor]}
    />
  );
}

/**
 * `noColor` is applied after `preview`, so that its border colour wins.
 */
const styles = StyleSheet.create({
  field: { gap: space.sm },
  label: { marginLeft: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  input: { flex: 1 },
  preview: {
    width: 36,
    height: 36,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.border,
  },
  noColor: { borderStyle: 'dashed', borderColor: colors.textFaint },
});
