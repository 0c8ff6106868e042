/*
 * Offers the unit as chips and as free text, both writing the same value through onChange.
 */
import Ruler from 'lucide-react-native/icons/ruler';
import { ChipGroup, FormCollapsible, TextField } from '@/ui';

const PRESETS = ['kg', 'g', 'L', 'ml', 'unidad', 'caja'];

type UnitFieldProps = { value: string; onChange: (unit: string) => void };

/** What an item is counted in: one of the usual units, or a word of the business's own. */
export function UnitField({ value, onChange }: UnitFieldProps) {
  // Trimmed for comparing only; the text field keeps the raw value, so typing a space is not
  // undone.
  const unit = value.trim();
  const preset = PRESETS.find((one) => one.toLowerCase() === unit.toLowerCase());
  // A word outside the presets gets a chip of its own: 'bandeja' makes seven, while ' KG ' just
  // selects 'kg'.
  const units = preset || !unit ? PRESETS : [...PRESETS, unit];
  return (
    <>
      <ChipGroup
        label="Unidad de inventario"
        value={preset ?? unit}
        options={units.map((one) => ({ value: one, label: one }))}
        onChange={onChange}
        collapseOnSelect
      />
      <FormCollapsible icon={Ruler} title="Escribir otra unidad" defaultOpen={!preset}>
        <TextField
          label="Unidad"
          placeholder="Ej. bandeja"
          autoCapitalize="none"
          autoCorrect={false}
          value={value}
          onChangeText={onChange}
        />
      </FormCollapsible>
    </>
  );
}
