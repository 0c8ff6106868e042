import { useAllInventoryItems } from '../../inventory/inventoryQueries';
import type { InventoryItem } from '../../inventory/types';
import { useCostBreakdown } from '../recipeQueries';
import type { RecipeLine } from '../types';

const NO_ITEMS: readonly InventoryItem[] = [];

type Line = Pick<RecipeLine, 'inventoryItemId'>;

/** What a recipe can be made of, and what its lines are made of. */
export function useIngredients(variantId: string, lines: readonly Line[]) {
  const offered = useAllInventoryItems({ kind: 'ingredient' });
  const candidates = offered.data?.items ?? NO_ITEMS;
  const isOffered = ({ inventoryItemId }: Line) =>
    candidates.some(({ id }) => id === inventoryItemId);
  // What is sold as it is can be an ingredient, too, and isn't offered as one.
  const whole = useAllInventoryItems({}, offered.isSuccess && !lines.every(isOffered));
  const items = [...candidates, ...(whole.data?.items ?? NO_ITEMS)];
  const { data: costs } = useCostBreakdown(variantId);
  return {
    offered,
    candidates,
    ingredientOf({ inventoryItemId }: Line) {
      const item = items.find(({ id }) => id === inventoryItemId);
      const cost = costs?.breakdown.find((line) => line.inventoryItemId === inventoryItemId);
      return {
        item,
        name: item?.name ?? cost?.inventoryItemName ?? 'Ingrediente',
        unit: item?.unit ?? cost?.unit ?? '',
        isDeleted: !item && whole.data?.truncated === false,
      };
    },
  };
}
