import { useAllInventoryItems } from '../../inventory/inventoryQueries';
import type { InventoryItem } from '../../inventory/types';
import { useCostBreakdown } from '../recipeQueries';
import type { RecipeLine } from '../types';

const NO_ITEMS: readonly InventoryItem[] = [];

type Line = Pick<RecipeLine, 'inventoryItemId'>;

/** With what it is made of, which may no longer be on offer. */
export type KnownRecipeLine = RecipeLine & Pick<InventoryItem, 'name' | 'unit'>;

/** What a recipe can be made of, and what its lines are made of. */
export function useIngredients(variantId: string, lines: readonly RecipeLine[]) {
  const offered = useAllInventoryItems({ kind: 'ingredient' });
  const candidates = offered.data?.items ?? NO_ITEMS;
  const isOffered = ({ inventoryItemId }: Line) =>
    candidates.some(({ id }) => id === inventoryItemId);
  // What is sold as it is can be an ingredient, too, and isn't offered as one.
  const whole = useAllInventoryItems({}, offered.isSuccess && !lines.every(isOffered));
  const items = [...candidates, ...(whole.data?.items ?? NO_ITEMS)];
  const { data: costs } = useCostBreakdown(variantId);

  function ingredientOf({ inventoryItemId }: Line) {
    const item = items.find(({ id }) => id === inventoryItemId);
    const cost = costs?.breakdown.find((line) => line.inventoryItemId === inventoryItemId);
    return {
      item,
      name: item?.name ?? cost?.inventoryItemName ?? 'Ingrediente',
      unit: item?.unit ?? cost?.unit ?? '',
      isDeleted: !item && whole.data?.truncated === false,
    };
  }

  return {
    offered,
    candidates,
    ingredientOf,
    /** One that somebody has opened, as it is by now: a colleague may change it or take it out. */
    latestOf(opened: RecipeLine): KnownRecipeLine {
      const line = lines.find(({ id }) => id === opened.id) ?? opened;
      const { name, unit } = ingredientOf(line);
      return { ...line, name, unit };
    },
  };
}
