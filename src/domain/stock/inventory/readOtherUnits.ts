import type { QueryClient } from '@tanstack/react-query';
import { ApiError } from '@/core/api/apiError';
import { lookNow } from '@/core/cache/lookNow';
import { inventoryKeys, recipeKeys } from '@/core/cache/queryKeys';
import { itemQuery } from './inventoryQueries';
import type { InventoryItem } from './types';

/** An item with the unit that stands beside what people type. */
export type Counted = Pick<InventoryItem, 'id' | 'unit'>;

/**
 * The items whose unit the office has changed since: requests name none, and what was typed as 12,5 kg would
 * be booked as 12,5 g.
 */
export async function readOtherUnits(
  client: QueryClient,
  typed: readonly Counted[],
): Promise<InventoryItem[]> {
  const looks = typed.map(async ({ id, unit }) => {
    const item = await lookNow(client, itemQuery(id));
    return item && plain(item.unit) !== plain(unit) ? [item] : [];
  });
  const others = (await Promise.all(looks)).flat();
  if (others.length > 0) {
    // Lists, too, still show the old one beside the next quantity.
    const families = [inventoryKeys.all, recipeKeys.all];
    await Promise.all(families.map((queryKey) => client.invalidateQueries({ queryKey })));
  }
  return others;
}

const plain = (unit: string) => unit.trim().toLowerCase();

export const unitChanged = ({ name, unit }: Pick<InventoryItem, 'name' | 'unit'>) =>
  new ApiError(409, {
    errorCode: 'INVENTORY_UNIT_CHANGED',
    message: `${name} ahora se lleva en ${unit}. Anotá la cantidad de nuevo.`,
  });
