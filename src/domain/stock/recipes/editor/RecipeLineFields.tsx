/*
 * Draws the unit, quantity and waste fields of one recipe line. It holds no state: values and
 * setters come from `form`, and submitting from the keyboard in either number field calls the
 * form's `submit`.
 */
import { QuantityField, Select, Text } from '@/ui';
import { MERMA_HINT, QUANTITY_HINT } from '../recipeTexts';
import type { RecipeLineFormState } from './useRecipeLineForm';

type RecipeLineFieldsProps = {
  /**
   * The choice of unit shows only if `units` has more than one, and an empty `unit` leaves the
   * brackets out of the label.
   */
  form: RecipeLineFormState;
  /**
   * Given by the caller, so that the same fields can suggest different examples.
   */
  placeholders: { quantity: string; waste: string };
};

/** How much of an ingredient one unit sold takes, in a unit of choice, and what is lost of it. */
export const RecipeLineFields = ({ form, placeholders }: RecipeLineFieldsProps) => (
  <>
    {form.units.length > 1 ? (
      <Select
        label="Unidad de la cantidad"
        value={form.unit}
        options={form.units.map((unit) => ({ value: unit, label: unit }))}
        onChange={form.setUnit}
      />
    ) : null}
    <QuantityField
      label={`Cantidad requerida${form.unit && ` (${form.unit})`}*`}
      placeholder={placeholders.quantity}
      unit={form.unit}
      inParts
      value={form.quantity}
      onChangeText={form.setQuantity}
      onSubmitEditing={form.submit}
    />
    <Text variant="caption" tone="muted">
      {QUANTITY_HINT}
    </Text>
    <QuantityField
      label="Merma (%)"
      placeholder={placeholders.waste}
      unit="%"
      value={form.waste}
      onChangeText={form.setWaste}
      onSubmitEditing={form.submit}
    />
    <Text variant="caption" tone="muted">
      {MERMA_HINT}
    </Text>
  </>
);
