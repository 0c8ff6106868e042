/*
 * Edits a variant's name, how it is charged and its price. Each input sends a one-key patch
 * through change, and the values come back as fields, so this section keeps no copy. The sell mode
 * steers the rest: WEIGHT brings up the measure unit chips, UNIT puts the asterisk on the price
 * label, and each mode has its own line explaining the price.
 */
import Tag from 'lucide-react-native/icons/tag';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { MEASURE_UNITS, priceFieldLabel } from '@/domain/catalog/products/sellModes';
import { ChipGroup, FormSection, MoneyTextField, Text, TextField } from '@/ui';
import type { VariantFields } from '../useVariantForm';
import type { VariantSectionProps } from './variantSectionProps';

type VariantSaleSectionProps = VariantSectionProps & { onSubmit: () => void };

export const VariantSaleSection = ({ fields, change, onSubmit }: VariantSaleSectionProps) => (
  <FormSection icon={Tag} title="1 · Nombre y forma de venta">
    <TextField
      label="Nombre*"
      placeholder="Ej. Grande"
      value={fields.name}
      onChangeText={(name) => change({ name })}
      onSubmitEditing={onSubmit}
    />
    <ChipGroup
      label="Cómo se cobra"
      borderWidth={1}
      value={fields.sellBy}
      options={SELL_MODES}
      onChange={(sellBy) => change({ sellBy })}
    />
    {fields.sellBy === 'WEIGHT' ? (
      <ChipGroup
        label="Unidad de medida"
        borderWidth={1}
        value={fields.measureUnit}
        options={MEASURE_UNITS.map((unit) => ({ value: unit, label: unit }))}
        onChange={(measureUnit) => change({ measureUnit })}
      />
    ) : null}
    <MoneyTextField
      label={`${priceFieldLabel(fields.sellBy, fields.measureUnit)}${fields.sellBy === 'UNIT' ? '*' : ''}`}
      placeholder="0"
      value={fields.price}
      onChangeText={(price) => change({ price })}
      onSubmitEditing={onSubmit}
    />
    <Text variant="caption" tone="muted">
      {explainPrice(fields)}
    </Text>
    <AllBranchesNote text="Vale en todas las sucursales sin precio propio." />
  </FormSection>
);

/**
 * as const keeps each value a literal, so onChange hands over a sell mode rather than just a
 * string.
 */
const SELL_MODES = [
  { value: 'UNIT', label: 'Por unidad' },
  { value: 'WEIGHT', label: 'Por peso/medida' },
  { value: 'OPEN', label: 'Precio abierto' },
] as const;

/**
 * WEIGHT names the unit, so with kg the text begins "Precio por kg". OPEN and UNIT ignore
 * measureUnit, whose chips are not shown in those modes.
 */
function explainPrice({ sellBy, measureUnit }: VariantFields) {
  if (sellBy === 'WEIGHT') {
    return `Precio por ${measureUnit}; al vender se ingresa la cantidad medida.`;
  }
  return sellBy === 'OPEN'
    ? 'El cajero define el importe al vender. Este precio es una sugerencia.'
    : 'Este es el precio de esta presentación, no un recargo sobre el producto.';
}
