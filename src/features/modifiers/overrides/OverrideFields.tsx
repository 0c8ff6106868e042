/*
 * Draws one exception to a modifier group's rule: three number fields, whatever the caller puts
 * below them, and a button that goes back to the general rule. It holds no state, so each
 * keystroke leaves through change and has to come back in fields to be seen.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, QuantityField, Text } from '@/ui';
import { font, space } from '@/ui/tokens';

/**
 * Texts and not numbers, because an empty field means something other than "0".
 */
type NumberTexts = { min: string; max: string; free: string };

type OverrideFieldsProps = {
  title: string;
  fields: NumberTexts;
  /**
   * Takes only what changed: typing a 2 as the minimum sends { min: '2' }, and the caller merges
   * it.
   */
  change: (changes: Partial<NumberTexts>) => void;
  /**
   * Tells whether a rule is stored, not whether something is typed; without one there is nothing
   * to go back from.
   */
  hasRule: boolean;
  /**
   * Disables the clear button, so that a rule can't be deleted from here while it is being
   * written.
   */
  isSaving: boolean;
  clear: () => void;
  isClearing: boolean;
  /** Stands below the numbers. */
  children?: ReactNode;
};

/** What differs in one kind of sale. It is saved with the sheet around it. */
export const OverrideFields = ({
  title,
  fields,
  change,
  hasRule,
  isSaving,
  clear,
  isClearing,
  children,
}: OverrideFieldsProps) => (
  <View role="group" aria-label={title} style={styles.row}>
    <Text variant="caption" style={styles.title}>
      {title}
    </Text>
    <View style={styles.numbers}>
      {NUMBERS.map(({ name, label }) => (
        <View key={name} style={styles.number}>
          <QuantityField
            label={label}
            placeholder="Heredar"
            unit="unidad"
            style={styles.input}
            value={fields[name]}
            onChangeText={(text) => change({ [name]: text })}
          />
        </View>
      ))}
    </View>
    {children}
    {hasRule ? (
      <Button
        title="Usar regla general"
        variant="ghost"
        size="md"
        fullWidth={false}
        loading={isClearing}
        disabled={isSaving}
        onPress={clear}
      />
    ) : null}
  </View>
);

/**
 * Each name has to be a key of NumberTexts, and "as const" keeps them literal so that fields[name]
 * type-checks. Their order is the order on screen.
 */
const NUMBERS = [
  { name: 'min', label: 'Mínimo' },
  { name: 'max', label: 'Máximo' },
  { name: 'free', label: 'Incluidas' },
] as const;

const styles = StyleSheet.create({
  row: { gap: space.md },
  title: { fontWeight: font.weight.bold },
  numbers: { flexDirection: 'row', gap: space.sm },
  number: { flex: 1 },
  // Three of them stand side by side on the narrowest phone.
  input: { minWidth: 0, paddingHorizontal: space.md },
});
