import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { inventoryKeys, recipeKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { deleteRecord } from '@/core/writes/deleteRecord';
import type { Outcome } from '@/core/writes/tellOfDouble';
import { allItemsQuery, itemPath } from './inventoryQueries';
import type { InventoryItem, InventoryItemUsage, InventoryMovement } from './types';

/** Within it, whoever is first has deleted one. */
const TURN_MS = 2000;

/** Deletes one of two new items of the same name, and never the one that recipes or movements need already. */
export async function keepOneItem(own: InventoryItem, other: InventoryItem): Promise<Outcome> {
  const description = `Queda un solo “${own.name}”.`;
  // Each of two people who created one keeps their own: pressed at the same moment, none would be left.
  if (own.id > other.id) await new Promise((goOn) => setTimeout(goOn, TURN_MS));
  const { items } = await queryClient.fetchQuery({
    ...allItemsQuery({ search: own.name }),
    staleTime: 0,
  });
  const isListed = ({ id }: InventoryItem) => items.some((item) => item.id === id);
  if (!isListed(own) || !isListed(other)) return { title: 'Ya estaba corregido', description };

  const [isOwnUsed, isOtherUsed] = await Promise.all([isUsed(own), isUsed(other)]);
  if (isOwnUsed && isOtherUsed) {
    return {
      title: `Los dos “${own.name}” ya se usan`,
      description: 'Dejá uno solo en las recetas, y eliminá el otro en Inventario.',
      color: 'warning',
    };
  }
  await deleteRecord(itemPath((isOtherUsed ? own : other).id));
  refresh(queryClient, inventoryKeys.all, recipeKeys.all);
  return { title: 'Se eliminó el repetido', description };
}

/** Its first stock is a movement, too. */
async function isUsed({ id }: InventoryItem) {
  const [usage, movements] = await Promise.all([
    apiClient.get(itemPath(id, 'usage')).json<InventoryItemUsage[]>(),
    apiClient
      .get(itemPath(id, 'transactions'), { searchParams: { page: 1, limit: 2 } })
      .json<PagedList<InventoryMovement>>(),
  ]);
  return usage.length > 0 || movements.items.length > 1;
}
