import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChipGroup, QuantityField } from '@/ui';
import { space } from '@/ui/tokens';
import { type Limit, limitError, OTHER, type Preset, presetKeyFor } from '../presets';

type PresetFieldProps = {
  label: string;
  value: string;
  onChange: (value: string) => void;
  presets: readonly Preset[];
  /** What a number of one's own counts. */
  otherLabel: string;
  /** "2 días" are not two hours. */
  unit: string;
  limit: Limit;
  disabled?: boolean;
};

/** The usual values as chips, and a field for any other. */
export function PresetField({
  label,
  value,
  onChange,
  presets,
  otherLabel,
  unit,
  limit,
  disabled = false,
}: PresetFieldProps) {
  const key = presetKeyFor(value, presets);
  // Typing a usual value does not take the field away.
  const [wasOther, setOther] = useState(key === OTHER);
  const isOther = wasOther || key === OTHER;
  function choose(next: string) {
    setOther(next === OTHER);
    if (next !== OTHER) onChange(next);
  }
  return (
    <View style={styles.field}>
      <ChipGroup
        label={label}
        value={isOther ? OTHER : key}
        options={[...presets, { value: OTHER, label: 'Otro' }]}
        disabled={disabled}
        onChange={choose}
      />
      {isOther ? (
        <QuantityField
          label={otherLabel}
          unit={unit}
          value={value}
          error={limitError(value, limit)}
          editable={!disabled}
          onChangeText={onChange}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: space.md } });
