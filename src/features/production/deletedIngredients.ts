/*
 * Finds which ingredients of a recipe no longer appear in the inventory and returns their names,
 * quoted and ready for a message. It compares ids against the full list, then asks for the missing
 * items one by one.
 */
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { itemPath } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import type { ProductionRecipe } from './types';

/** The names of those that are gone from the inventory, as far as the server still knows them. */
export async function deletedIngredients(items: ProductionRecipe['items']): Promise<string[]> {
  const stock = await fetchAllPages<InventoryItem>('inventory-items', {}, undefined, {
    hasNoLimit: true,
  });
  // In a cut-off list a missing id proves nothing, so none is reported.
  if (stock.truncated) return [];
  const known = new Set(stock.items.map(({ id }) => id));
  const lost = items.filter(({ inventoryItemId }) => !known.has(inventoryItemId));
  return Promise.all(lost.map(({ inventoryItemId }) => nameOf(inventoryItemId)));
}

/**
 * A failed request becomes a general wording, so it cannot reject the Promise.all above.
 */
const nameOf = (itemId: string) =>
  apiClient
    .get(itemPath(itemId))
    .json<InventoryItem>()
    .then(
      ({ name }) => `"${name}"`,
      () => 'un ingrediente',
    );
