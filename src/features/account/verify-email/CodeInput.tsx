import { useEffect, useRef, useState } from 'react';
// biome-ignore lint/style/noRestrictedImports: the boxes are the field that people see
import { StyleSheet, TextInput, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { authColors, font, radius, space } from '@/ui/tokens';

type CodeInputProps = {
  value: string;
  onChange: (digits: string) => void;
  length?: number;
  disabled?: boolean;
  invalid?: boolean;
};

/** One box per digit over a single field, so that a code can be pasted or filled in as a whole. */
export function CodeInput({
  value,
  onChange,
  length = 6,
  disabled = false,
  invalid = false,
}: CodeInputProps) {
  const input = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  const active = focused ? Math.min(value.length, length - 1) : -1;

  // While a code is checked the field can't keep the keyboard, and a refused one is typed again.
  useEffect(() => {
    if (invalid) input.current?.focus();
  }, [invalid]);

  /** Pasted codes come with blanks and hyphens, so the field itself must not cut them. */
  function keepDigits(text: string) {
    const digits = text.replace(/\D/g, '').slice(0, length);
    // A code that nobody could check is tried again by typing or pasting it once more.
    if (digits !== value || invalid) onChange(digits);
  }

  return (
    <View>
      <View aria-hidden style={styles.boxes}>
        {Array.from({ length }, (_, index) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a box is nothing but its place
            key={index}
            style={[
              styles.box,
              index < value.length && styles.filled,
              index === active && styles.active,
              invalid && styles.invalid,
            ]}
          >
            <Text maxFontSizeMultiplier={1.2} style={[styles.digit, invalid && styles.wrong]}>
              {value.charAt(index)}
            </Text>
          </View>
        ))}
      </View>
      <TextInput
        ref={input}
        accessibilityLabel={`Código de ${length} dígitos`}
        aria-invalid={invalid}
        value={value}
        onChangeText={keepDigits}
        editable={!disabled}
        autoFocus
        caretHidden
        keyboardType="number-pad"
        autoComplete="one-time-code"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={styles.input}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', justifyContent: 'center', gap: space.sm },
  box: {
    flex: 1,
    maxWidth: 48,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: authColors.border,
    backgroundColor: authColors.surfaceAlt,
  },
  filled: { borderColor: authColors.accentSoftBorder },
  active: { borderColor: authColors.accent, backgroundColor: authColors.surfaceAltFocus },
  invalid: { borderColor: authColors.danger },
  digit: {
    ...tabularNums,
    fontSize: 24,
    fontWeight: font.weight.bold,
    color: authColors.text,
  },
  wrong: { color: authColors.danger },
  input: {
    position: 'absolute',
    inset: 0,
    // Devices neither fill nor focus a field that is fully transparent.
    opacity: 0.011,
    // So small that the caret stays behind the last digit wherever the boxes are touched.
    fontSize: 1,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
