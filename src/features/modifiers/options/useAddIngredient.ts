/*
 * Keeps the half-typed ingredient and writes it to the recipe in the item's own unit. The fields
 * live in one state object, and the chosen item is looked up from them on each render; the units
 * on offer, the checks and the conversion follow from that item. The same add serves the button
 * and the save of the surrounding sheet.
 */
import { useState } from 'react';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useSheetPart } from '@/core/forms/sheetParts';
import { plainQuantity } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useUpsertModifierOptionRecipe } from '@/domain/catalog/modifiers/optionRecipeQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { convertUnit, siblingUnits } from '@/domain/stock/recipes/units';

const NOTHING = { itemId: '', unit: '', quantity: '' };

/** One more ingredient for an option's recipe, out of those that it doesn't have. */
export function useAddIngredient(optionId: string, offered: readonly InventoryItem[]) {
  const [fields, setFields] = useState(NOTHING);
  const adding = useUpsertModifierOptionRecipe(optionId);
  const { failure, refuse, send } = useSheetWrites(() => setFields(NOTHING));
  // Undefined when nothing is chosen, and also when the chosen item is no longer offered; add then
  // refuses as if nothing were chosen.
  const item = offered.find(({ id }) => id === fields.itemId);

  /** Answers whether the recipe has it. */
  async function add() {
    const quantity = Number(plainQuantity(fields.quantity));
    // Written as a negated comparison because NaN has to be refused along with 0 and negatives,
    // and NaN <= 0 is false.
    if (!item || !(quantity > 0)) {
      refuse(
        item
          ? new FieldProblem('Cantidad', 'Cantidad inválida.')
          : new FieldProblem('Insumo', 'Elegí un insumo.'),
      );
      return false;
    }
    // For an item kept in kg, a typed 30 in g is sent as 0.03. Without an answer from convertUnit
    // the typed number is sent as it is.
    const quantityRequired = convertUnit(quantity, fields.unit, item.unit) ?? quantity;
    return send(() => adding.mutateAsync({ inventoryItemId: item.id, quantityRequired }));
  }
  // An item picked without a quantity doesn't count as a change.
  useSheetPart({ isChanged: fields.quantity !== '', save: add });

  return {
    fields,
    units: item ? siblingUnits(item.unit) : [],
    // The unit follows the new item, while a quantity typed before stays.
    choose: (id: string | null) =>
      setFields({
        ...fields,
        itemId: id ?? '',
        unit: unitOf(offered.find((one) => one.id === id)),
      }),
    setUnit: (unit: string | null) => setFields({ ...fields, unit: unit ?? '' }),
    setQuantity: (quantity: string) => setFields({ ...fields, quantity }),
    add: () => void add(),
    failure,
    isPending: adding.isPending,
  };
}

/** As the list of units spells it: an item may be kept in "KG". */
function unitOf(item: InventoryItem | undefined) {
  if (!item) return '';
  // Looks for the unit that converts 1 to 1 into the item's, so the picker gets a value that is
  // among its options.
  return siblingUnits(item.unit).find((unit) => convertUnit(1, unit, item.unit) === 1) ?? item.unit;
}
