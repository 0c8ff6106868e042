import { useState } from 'react';
import { plainQuantity } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import type { InventoryItem } from '../../inventory/types';
import { useUpdateRecipeLine, useUpsertRecipeLine } from '../recipeQueries';
import type { RecipeLine } from '../types';
import { siblingUnits } from '../units';
import { recipeLineInput, wastePercent } from './recipeLineInput';

type RecipeLineForm = {
  variantId: string;
  /** Missing for a new ingredient. */
  line?: RecipeLine;
  candidates: readonly InventoryItem[];
  onDone: () => void;
};

export function useRecipeLineForm({ variantId, line, candidates, onDone }: RecipeLineForm) {
  const [itemId, setItemId] = useState(line?.inventoryItemId ?? null);
  const [quantity, setQuantity] = useState(plainQuantity(line?.quantityRequired ?? ''));
  const [waste, setWaste] = useState(line ? wastePercent(line.wasteFactor) : '');
  const [otherUnit, setOtherUnit] = useState<string | null>(null);
  const { failure, refuse, send } = useSheetWrites(onDone);
  const adding = useUpsertRecipeLine(variantId);
  const updating = useUpdateRecipeLine(variantId);

  const itemNamed = (id: string | null) => candidates.find((candidate) => candidate.id === id);
  const item = itemNamed(itemId);
  const itemUnit = item?.unit ?? '';
  const unit = otherUnit ?? itemUnit;
  const isPending = adding.isPending || updating.isPending;

  function save() {
    if (!itemId) return refuse('Elegí un insumo.');
    const input = recipeLineInput({ quantity, unit, waste }, itemUnit);
    if (!input) return refuse('Poné una cantidad mayor a 0.');
    void send(() =>
      line
        ? updating.mutateAsync({ id: line.id, input })
        : adding.mutateAsync({ variantId, inventoryItemId: itemId, ...input }),
    );
  }

  return {
    item,
    itemId,
    unit,
    units: siblingUnits(itemUnit),
    quantity,
    waste,
    chooseItem(id: string | null) {
      setItemId(id);
      refuse(null);
      if (itemNamed(id)?.unit !== itemUnit) setOtherUnit(null);
    },
    setUnit: setOtherUnit,
    setQuantity(text: string) {
      setQuantity(text);
      refuse(null);
    },
    setWaste,
    failure,
    isPending,
    save,
  };
}
