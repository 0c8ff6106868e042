/*
 * Offers a fixed set of colours as round buttons, and a chip for none. The chosen colour comes in
 * as `value`, with null for none; the mark moves only when the owner passes a new value back.
 */
import Check from 'lucide-react-native/icons/check';
import { StyleSheet, View } from 'react-native';
import { useOptionalChoice } from '@/core/timing/useOptionalChoice';
import { Chip, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { space } from '@/ui/tokens';

/**
 * Each string is the key, the background and the value handed to the owner, so changing one leaves
 * categories with the old colour unmarked.
 */
const CATEGORY_SWATCHES = [
  '#2B6FCC',
  '#1A8A42',
  '#D4820F',
  '#C43028',
  '#7A3DBF',
  '#0882A8',
  '#E0366E',
  '#525760',
] as const;

type ColorPickerProps = { value: string | null; onChange: (color: string | null) => void };

export function ColorPicker({ value, onChange }: ColorPickerProps) {
  // Only the swatches go through this; the chip calls onChange with null directly.
  const choose = useOptionalChoice(value, onChange);
  return (
    <View role="group" aria-label="Color" style={styles.field}>
      <Text variant="label" tone="muted" style={styles.label}>
        Color
      </Text>
      <View style={styles.swatches}>
        {CATEGORY_SWATCHES.map((color) => {
          // The match is exact: '#2b6fcc' marks no swatch, and the chip stays unmarked too, as the
          // value isn't null.
          const isChosen = color === value;
          return (
            <Pressable
              key={color}
              role="button"
              aria-label={`Color ${color}`}
              aria-selected={isChosen}
              aria-pressed={isChosen}
              onPress={() => choose(color)}
              style={({ pressed }) => [
                styles.swatch,
                { backgroundColor: color },
                isChosen && styles.chosen,
                pressed && styles.pressed,
              ]}
            >
              {isChosen ? <Check size={20} color="#FFFFFF" strokeWidth={3} /> : null}
            </Pressable>
          );
        })}
        <Chip label="Sin color" active={value === null} onPress={() => onChange(null)} />
      </View>
    </View>
  );
}

/**
 * The border lies inside the 44 points, so choosing a swatch doesn't push its neighbours. The
 * radius of 22 is half the side, which makes it round.
 */
const styles = StyleSheet.create({
  field: { gap: space.sm },
  label: { marginLeft: 2 },
  swatches: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  swatch: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  chosen: { borderWidth: 3, borderColor: '#FFFFFF' },
  pressed: { opacity: 0.8 },
});
