import type { InventoryItem } from '../inventory/types';
import type { RecipeLine } from './types';

type Recipe = {
  lines: readonly Pick<RecipeLine, 'inventoryItemId'>[];
  /** The item that counts the variant's units. */
  backing: Pick<InventoryItem, 'id'> | null;
};

/** The recipe of a variant that is counted in units may have a line for that very item. */
export const hasIngredients = ({ lines, backing }: Recipe) =>
  lines.some(({ inventoryItemId }) => inventoryItemId !== backing?.id);
