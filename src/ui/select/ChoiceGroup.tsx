/*
 * Lists options below each other as a radio group in which one can be chosen. ChoiceGroup compares
 * each option with the value from outside and draws a ChoiceRow for it, which fills a ChoiceCard
 * with icon, texts and tick. A press travels back up as the option's value; the group itself
 * stores nothing.
 */
import Check from 'lucide-react-native/icons/check';
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '../appColor';
import type { Icon } from '../icon';
import { Faded } from '../motion/Faded';
import { Text } from '../text/Text';
import { colors, font, space } from '../tokens';
import { ChoiceCard } from './ChoiceCard';

type Choice<Value extends string> = {
  /**
   * Also the React key, so it must be unique within the group.
   */
  value: Value;
  label: string;
  hint?: string;
  icon?: Icon;
  /** Where the label alone would not tell the options apart. */
  accessibilityLabel?: string;
};

type ChoiceGroupProps<Value extends string> = {
  label?: string;
  /**
   * Null and undefined both leave every option unchecked.
   */
  value: Value | null | undefined;
  options: readonly Choice<Value>[];
  /** Also called for the option that is already chosen. */
  onChange: (value: Value) => void;
  disabled?: boolean;
};

export function ChoiceGroup<Value extends string>({
  label,
  value,
  options,
  onChange,
  disabled = false,
}: ChoiceGroupProps<Value>) {
  // Disabled goes to the rows as well as to the fading, since it is the card in each row that
  // stops the press.
  return (
    <Faded role="radiogroup" aria-label={label} isFaded={disabled} style={styles.group}>
      {label ? (
        <Text variant="label" tone="faint" style={styles.label}>
          {label}
        </Text>
      ) : null}
      {options.map((option) => (
        <ChoiceRow
          key={option.value}
          label={option.label}
          hint={option.hint}
          accessibilityLabel={option.accessibilityLabel}
          icon={option.icon}
          isChecked={option.value === value}
          disabled={disabled}
          onPress={() => onChange(option.value)}
        />
      ))}
    </Faded>
  );
}

type ChoiceRowProps = {
  label: string;
  hint?: string;
  icon?: Icon;
  accessibilityLabel?: string;
  isChecked: boolean;
  disabled: boolean;
  onPress: () => void;
};

/**
 * Without an accessibilityLabel, screen readers get the visible label. The tick exists only in the
 * checked row; the texts take up the free width, which keeps it at the right edge.
 */
function ChoiceRow({
  label,
  hint,
  icon: Glyph,
  accessibilityLabel = label,
  isChecked,
  disabled,
  onPress,
}: ChoiceRowProps) {
  // Colours the icon and the tick of a checked row; an unchecked icon stays muted.
  const appColor = useAppColor();
  return (
    <ChoiceCard
      label={accessibilityLabel}
      hint={hint}
      isChecked={isChecked}
      disabled={disabled}
      onPress={onPress}
    >
      {Glyph ? <Glyph size={20} color={isChecked ? appColor : colors.textMuted} /> : null}
      <View style={styles.texts}>
        <Text style={isChecked && styles.checkedLabel}>{label}</Text>
        {hint ? (
          <Text variant="caption" tone="muted">
            {hint}
          </Text>
        ) : null}
      </View>
      {isChecked ? <Check size={20} color={appColor} /> : null}
    </ChoiceCard>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.sm },
  label: { marginLeft: 2 },
  texts: { flex: 1, gap: 2 },
  checkedLabel: { fontWeight: font.weight.medium },
});
