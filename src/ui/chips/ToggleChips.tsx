/*
 * Shows a labelled group of chips that switch on and off independently. The owner holds the chosen
 * values: a tap reports one value through `onToggle`, and the chip changes when the new `values`
 * come back.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../text/Text';
import { space } from '../tokens';
import { Chip } from './Chip';

type ToggleChipsProps<Value extends string> = {
  label: string;
  /**
   * The value serves as the key, so it must be unique among the options.
   */
  options: readonly { value: Value; label: string }[];
  values: readonly Value[];
  /**
   * Called alike for chosen and unchosen chips; the owner works out whether to add or remove the
   * value.
   */
  onToggle: (value: Value) => void;
};

/** Any number of them can be chosen. */
export function ToggleChips<Value extends string>({
  label,
  options,
  values,
  onToggle,
}: ToggleChipsProps<Value>) {
  return (
    <View role="group" aria-label={label} style={styles.group}>
      <Text variant="label" tone="muted" style={styles.label}>
        {label}
      </Text>
      <View style={styles.chips}>
        {options.map((option) => (
          <Chip
            key={option.value}
            label={option.label}
            active={values.includes(option.value)}
            onPress={() => onToggle(option.value)}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * Chips that don't fit go on to another line instead of scrolling.
 */
const styles = StyleSheet.create({
  group: { gap: space.sm },
  label: { marginLeft: 2 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
