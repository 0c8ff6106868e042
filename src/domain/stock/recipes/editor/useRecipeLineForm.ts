/*
 * Holds one recipe line while it is typed and turns it into an add, a change or a deletion. The
 * chosen item supplies the unit that stands beside the quantity, unless another unit was picked.
 * `submit` first refuses a missing item or quantity; inside `send` it confirms the unit if the
 * quantity was touched, and only then writes. Whether `line` was given decides between updating
 * and adding. A change sends the waste only if it was edited, but always some quantity.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { readNow } from '@/core/cache/readNow';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { plainQuantity } from '@/core/text/quantity';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import type { InventoryItem } from '../../inventory/types';
import { useUnitBeside } from '../../inventory/useUnitBeside';
import {
  recipeLinesQuery,
  useDeleteRecipeLine,
  useUpdateRecipeLine,
  useUpsertRecipeLine,
} from '../recipeQueries';
import { convertUnit, siblingUnits } from '../units';
import { type RecipeLineInput, recipeLineInput, wastePercent } from './recipeLineInput';
import type { KnownRecipeLine } from './useIngredients';

type RecipeLineForm = {
  variantId: string;
  /** Missing for a new ingredient. */
  line?: KnownRecipeLine;
  candidates: readonly InventoryItem[];
  onDone: () => void;
  texts?: { noItem: FieldProblem; noQuantity: string };
};

const TEXTS = {
  noItem: new FieldProblem('Ingrediente', 'Elegí un insumo.'),
  noQuantity: 'Poné una cantidad mayor a 0.',
};

/** One ingredient of a variant's recipe, wherever it is edited. */
export function useRecipeLineForm({
  variantId,
  line,
  candidates: listed,
  onDone,
  texts = TEXTS,
}: RecipeLineForm) {
  const [itemId, setItemId] = useState(line?.inventoryItemId ?? null);
  const [created, setCreated] = useState<InventoryItem | null>(null);
  // As soon as the list holds the new item, the list's copy is used and the item is not offered
  // twice.
  const isListed = listed.some(({ id }) => id === created?.id);
  // A new one can be chosen before the list is read again.
  const candidates = created && !isListed ? [...listed, created] : listed;
  const { fields, change, changes, isChanged } = useRecordForm({
    quantity: plainQuantity(line?.quantityRequired ?? ''),
    waste: wastePercent(line?.wasteFactor ?? ''),
  });
  const [otherUnit, setOtherUnit] = useState<string | null>(null);
  const client = useQueryClient();
  const { failure, refuse, send, isRunning } = useSheetWrites(onDone);
  const adding = useUpsertRecipeLine(variantId);
  const updating = useUpdateRecipeLine(variantId);
  const removing = useDeleteRecipeLine(variantId);

  // An existing line's unit wins over that of the candidates, whichever id is asked for. An
  // unknown id gives an empty text.
  const unitOf = (id: string | null) =>
    line?.unit ?? candidates.find((candidate) => candidate.id === id)?.unit ?? '';
  const item = { id: itemId ?? '', unit: unitOf(itemId) };
  // The callback drops the typed number along with the picked unit: 0.2 meant as kg would be
  // another amount in g.
  const { unit: itemUnit, confirm } = useUnitBeside(item, fields.quantity, () => {
    change({ quantity: '' });
    setOtherUnit(null);
  });
  const unit = otherUnit ?? itemUnit;
  // Picking a unit counts as typing, since the same number then means another amount.
  const isQuantityTyped = 'quantity' in changes || otherUnit !== null;

  function chooseItem(id: string | null) {
    setItemId(id);
    refuse(null);
    // `itemUnit` still belongs to the item chosen before, as new state shows only in the next
    // render. A picked "g" survives a move between two items kept in kg, but not one to an item
    // kept in litres.
    if (unitOf(id) !== itemUnit) setOtherUnit(null);
  }

  function submit() {
    if (!itemId) return refuse(texts.noItem);
    const input = recipeLineInput({ ...fields, unit }, itemUnit);
    if (!input) return refuse(new FieldProblem('Cantidad', texts.noQuantity));
    // The write waits for `confirm`, so a rejection there means that nothing is sent.
    void send(async () => {
      if (isQuantityTyped) await confirm();
      return line
        ? updating.mutateAsync({ id: line.id, input: await changesOf(line, input) })
        : adding.mutateAsync({ variantId, inventoryItemId: itemId, ...input });
    });
  }

  /** Every change names a quantity, which a colleague may have corrected since. */
  async function changesOf({ id, quantityRequired }: KnownRecipeLine, input: RecipeLineInput) {
    // When the waste was not edited this is `false`, which spreads to no field at all.
    const waste = 'waste' in changes && { wasteFactor: input.wasteFactor };
    if (isQuantityTyped) return { ...waste, quantityRequired: input.quantityRequired };
    // If the line is no longer in the list, the quantity the form was given is sent.
    const latest = (await readNow(client, recipeLinesQuery(variantId))).find(
      (one) => one.id === id,
    );
    return { ...waste, quantityRequired: latest?.quantityRequired ?? quantityRequired };
  }

  // For an item in "L" the siblings are "ml" and "l". One "l" converts to exactly 1 "L", so "L"
  // takes its place and `unit` matches one of the choices.
  return {
    itemId,
    candidates,
    unit,
    /** Its own one as the item has it, which may be "L". */
    units: siblingUnits(itemUnit).map((sibling) =>
      convertUnit(1, sibling, itemUnit) === 1 ? itemUnit : sibling,
    ),
    ...fields,
    /** Something was typed that is saved nowhere. */
    isChanged,
    chooseItem,
    chooseNew(item: InventoryItem) {
      setCreated(item);
      chooseItem(item.id);
    },
    setUnit: setOtherUnit,
    setQuantity(quantity: string) {
      change({ quantity });
      refuse(null);
    },
    setWaste: (waste: string) => change({ waste }),
    failure,
    isPending: isRunning && !removing.isPending,
    isDeleting: removing.isPending,
    submit,
    remove: () => line && void send(() => removing.mutateAsync(line.id)),
  };
}

export type RecipeLineFormState = ReturnType<typeof useRecipeLineForm>;
