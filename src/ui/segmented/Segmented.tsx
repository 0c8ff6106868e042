/*
 * Draws a row of equally wide segments that act as one radio group. The component keeps no choice
 * of its own: a press hands the option's value to onChange, and the highlight moves only once the
 * caller passes that value back in. The chosen segment is filled with the app colour, and its icon
 * and label change colour with it. Pressing the chosen segment calls onChange again.
 */
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import type { Icon } from '../icon';
import { Pressable } from '../motion/Pressable';
import { FittingText } from '../text/FittingText';
import { colors, font, radius, space } from '../tokens';

type SegmentedProps<Value extends string | number> = {
  /**
   * Null matches no option, so no segment is filled and no radio is checked.
   */
  value: Value | null;
  options: readonly { value: Value; label: string; icon?: Icon }[];
  onChange: (value: Value) => void;
  label?: string;
};

/** One choice of a few, side by side. */
export function Segmented<Value extends string | number>({
  value,
  options,
  onChange,
  label,
}: SegmentedProps<Value>) {
  const appColor = useAppColor();
  return (
    <View role="radiogroup" aria-label={label} style={styles.track}>
      {options.map((option) => {
        const isChosen = option.value === value;
        // JSX takes a lowercase tag for a built-in element, so the icon needs a capitalised name
        // to be drawn as a component.
        const { icon: Glyph } = option;
        return (
          <Pressable
            key={option.value}
            role="radio"
            aria-label={option.label}
            aria-checked={isChosen}
            aria-selected={isChosen}
            onPress={() => onChange(option.value)}
            style={({ pressed }) => [
              styles.segment,
              isChosen && { backgroundColor: appColor },
              pressed && styles.pressed,
            ]}
          >
            {Glyph ? (
              <Glyph size={16} color={isChosen ? colors.onAccent : colors.textMuted} />
            ) : null}
            <FittingText
              variant="caption"
              tone="muted"
              style={isChosen ? styles.chosenLabel : styles.label}
            >
              {option.label}
            </FittingText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  track: {
    flexDirection: 'row',
    gap: space.xs,
    padding: space.xs,
    borderRadius: radius.pill,
    backgroundColor: colors.surface,
  },
  segment: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    gap: 6,
    paddingHorizontal: space.sm,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  label: { flexShrink: 1, fontWeight: font.weight.medium },
  chosenLabel: { flexShrink: 1, fontWeight: font.weight.bold, color: colors.onAccent },
  pressed: { opacity: 0.8 },
});
