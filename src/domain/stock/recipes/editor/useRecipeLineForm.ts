import { useState } from 'react';
import { plainQuantity } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import type { InventoryItem } from '../../inventory/types';
import { useDeleteRecipeLine, useUpdateRecipeLine, useUpsertRecipeLine } from '../recipeQueries';
import type { RecipeLine } from '../types';
import { convertUnit, siblingUnits } from '../units';
import { recipeLineInput, wastePercent } from './recipeLineInput';

type RecipeLineForm = {
  variantId: string;
  /** Missing for a new ingredient. */
  line?: RecipeLine;
  candidates: readonly InventoryItem[];
  onDone: () => void;
  texts?: { noItem: string; noQuantity: string };
};

const TEXTS = { noItem: 'Elegí un insumo.', noQuantity: 'Poné una cantidad mayor a 0.' };

/** One ingredient of a variant's recipe, wherever it is edited. */
export function useRecipeLineForm({
  variantId,
  line,
  candidates,
  onDone,
  texts = TEXTS,
}: RecipeLineForm) {
  const [itemId, setItemId] = useState(line?.inventoryItemId ?? null);
  const [quantity, setQuantity] = useState(plainQuantity(line?.quantityRequired ?? ''));
  const [waste, setWaste] = useState(line ? wastePercent(line.wasteFactor) : '');
  const [otherUnit, setOtherUnit] = useState<string | null>(null);
  const { failure, refuse, send } = useSheetWrites(onDone);
  const adding = useUpsertRecipeLine(variantId);
  const updating = useUpdateRecipeLine(variantId);
  const removing = useDeleteRecipeLine(variantId);

  const itemNamed = (id: string | null) => candidates.find((candidate) => candidate.id === id);
  const item = itemNamed(itemId);
  const itemUnit = item?.unit ?? '';
  const unit = otherUnit ?? itemUnit;
  const isPending = adding.isPending || updating.isPending;

  function submit() {
    if (!itemId) return refuse(texts.noItem);
    const input = recipeLineInput({ quantity, unit, waste }, itemUnit);
    if (!input) return refuse(texts.noQuantity);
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
    /** Its own one as the item has it, which may be "L". */
    units: siblingUnits(itemUnit).map((sibling) =>
      convertUnit(1, sibling, itemUnit) === 1 ? itemUnit : sibling,
    ),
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
    isDeleting: removing.isPending,
    submit,
    remove: () => line && void send(() => removing.mutateAsync(line.id)),
  };
}

export type RecipeLineFormState = ReturnType<typeof useRecipeLineForm>;
