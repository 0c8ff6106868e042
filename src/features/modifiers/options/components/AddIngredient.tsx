/*
 * Draws the inputs that add one stock item to an option's recipe: item, unit, quantity and a
 * button. It holds no state: useAddIngredient keeps the typed fields and hands back the setters,
 * the failure to show and the add action, which runs from the button as well as from the
 * keyboard's submit key.
 */
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button, FailureNote, QuantityField, Select } from '@/ui';
import { useAddIngredient } from '../useAddIngredient';

type AddIngredientProps = { optionId: string; offered: readonly InventoryItem[] };

export function AddIngredient({ optionId, offered }: AddIngredientProps) {
  // units is empty until an item is chosen, so the unit picker stays away until then, and also for
  // an item with only one unit to offer.
  const { fields, units, ...form } = useAddIngredient(optionId, offered);
  return (
    <>
      <Select
        label="Insumo"
        placeholder="Elegí un insumo"
        value={fields.itemId}
        options={offered.map(({ id, name, unit }) => ({ value: id, label: `${name} (${unit})` }))}
        onChange={form.choose}
      />
      {units.length > 1 ? (
        <Select
          label="Unidad"
          value={fields.unit}
          options={units.map((unit) => ({ value: unit, label: unit }))}
          onChange={form.setUnit}
        />
      ) : null}
      <QuantityField
        label={fields.unit ? `Cantidad (${fields.unit})` : 'Cantidad'}
        placeholder="Ej. 0,03"
        unit={fields.unit}
        inParts
        value={fields.quantity}
        onChangeText={form.setQuantity}
        onSubmitEditing={form.add}
      />
      <FailureNote failure={form.failure} />
      <Button
        title="Agregar insumo"
        variant="secondary"
        sendsTyped
        loading={form.isPending}
        onPress={form.add}
      />
    </>
  );
}
