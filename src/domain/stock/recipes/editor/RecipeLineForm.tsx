/*
 * Adds an ingredient to a variant's recipe or edits one that is there. `useRecipeLineForm` holds
 * the values, the units on offer and the saving, and this component only draws them. The button
 * and the keyboard's submit both run the same `save`, and a failure shows above the button.
 */
import { Button, FailureNote, QuantityField, Select, Text, TextField } from '@/ui';
import type { InventoryItem } from '../../inventory/types';
import { MERMA_HINT, QUANTITY_HINT } from '../recipeTexts';
import type { RecipeLine } from '../types';
import { useRecipeLineForm } from './useRecipeLineForm';

type RecipeLineFormProps = {
  variantId: string;
  /**
   * Decides the mode: with a line, its ingredient is fixed and shown as read-only text. Without
   * one, people pick from `candidates`.
   */
  line?: RecipeLine;
  candidates: readonly InventoryItem[];
  /**
   * Left out, the button for creating another item doesn't appear.
   */
  onCreateItem?: () => void;
  onDone: () => void;
};

export function RecipeLineForm({ line, onCreateItem, ...props }: RecipeLineFormProps) {
  // The rest carries `variantId`, `candidates` and `onDone` on to the hook. `onCreateItem` stays
  // here, as only the button needs it.
  const form = useRecipeLineForm({ line, ...props });
  // "kg" gives " (kg)". Before a unit is known, the empty text passes through and the label has no
  // brackets.
  const inUnit = form.unit && ` (${form.unit})`;
  return (
    <>
      {line ? (
        <TextField label="Ingrediente" value={form.item?.name ?? 'Ingrediente'} editable={false} />
      ) : (
        <Select
          label="Ingrediente*"
          placeholder="Elegí un ingrediente"
          value={form.itemId}
          options={props.candidates.map(({ id, name, unit }) => ({
            value: id,
            label: `${name} (${unit})`,
          }))}
          onChange={form.chooseItem}
        />
      )}
      {onCreateItem ? (
        <Button title="Crear otro insumo en Inventario" variant="ghost" onPress={onCreateItem} />
      ) : null}
      {form.units.length > 1 ? (
        <Select
          label="Unidad de la cantidad"
          value={form.unit}
          options={form.units.map((unit) => ({ value: unit, label: unit }))}
          onChange={form.setUnit}
        />
      ) : null}
      <QuantityField
        label={`Cantidad requerida${inUnit}*`}
        placeholder="Ej. 0,25"
        unit={form.unit}
        inParts
        value={form.quantity}
        onChangeText={form.setQuantity}
        onSubmitEditing={form.save}
      />
      <Text variant="caption" tone="muted">
        {QUANTITY_HINT}
      </Text>
      <QuantityField
        label="Merma (%)"
        placeholder="Opcional (ej. 10)"
        unit="%"
        value={form.waste}
        onChangeText={form.setWaste}
        onSubmitEditing={form.save}
      />
      <Text variant="caption" tone="muted">
        {MERMA_HINT}
      </Text>
      <FailureNote failure={form.failure} />
      <Button
        title={line ? 'Guardar cambios' : 'Agregar'}
        loading={form.isPending}
        onPress={form.save}
      />
    </>
  );
}
