import { queryClient } from '@/core/cache/queryClient';
import { allItemsQuery } from '../inventory/inventoryQueries';
import type { RecipeLine } from './types';

/** Whether the stock allows one more unit, by what the screens that show a recipe have read. */
export function sufficesForOne(lines: readonly RecipeLine[] = []): boolean {
  const lists = [allItemsQuery({ kind: 'ingredient' }), allItemsQuery({})];
  const items = lists.flatMap(({ queryKey }) => queryClient.getQueryData(queryKey)?.items ?? []);
  return !lines.some(({ inventoryItemId, quantityRequired, wasteFactor }) => {
    const stock = items.find(({ id }) => id === inventoryItemId)?.quantityOnHand;
    return Number(stock) < Number(quantityRequired) / (1 - Number(wasteFactor || 0));
  });
}
