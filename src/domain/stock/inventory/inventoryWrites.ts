import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { availabilityKeys, inventoryKeys, recipeKeys, variantKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { readAgainIfUnanswered } from '@/core/writes/readAgainIfUnanswered';
import { recordWrites } from '@/core/writes/recordWrites';
import { backingItemQuery, backingPath, itemPath, itemsQuery } from './inventoryQueries';
import type { AdjustmentType, InventoryItem } from './types';

type ItemInput = Pick<InventoryItem, 'name' | 'unit'> & {
  /** Like the first stock, only for a new one: afterwards only movements change it. */
  sku?: string;
  quantityOnHand?: string;
  reorderPoint?: string;
  unitCost?: string;
  requiresOpeningCount?: boolean;
};

type Adjustment = { delta: string; type: AdjustmentType; notes?: string };

type Receipt = { quantity: number; notes?: string };

type ResaleStock = {
  variantId: string;
  unit: string;
  /** Only for a variant without unit stock. */
  initialQuantity?: string;
  unitCost?: string;
  reorderPoint?: string;
  requiresOpeningCount?: boolean;
};

/** None of the writes has an id of its own: done twice, it counts twice. */
const readStockAgain = readAgainIfUnanswered(inventoryKeys.all);

export const inventoryItemWrites = recordWrites<InventoryItem, ItemInput>({
  path: 'inventory-items',
  list: ({ name }) => itemsQuery({ search: name }),
  knownBy: ['name'],
  families: [inventoryKeys.all],
});

export const useCreateInventoryItem = () => useMutation(inventoryItemWrites.create);

export const useUpdateInventoryItem = () => useMutation(inventoryItemWrites.change);

export const useDeleteInventoryItem = () => useMutation(inventoryItemWrites.remove);

const restoreMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.patch(itemPath(id, 'restore')),
  onSuccess: (_answer, _input, _before, { client }) => refresh(client, inventoryKeys.all),
});

export const useRestoreInventoryItem = () => useMutation(restoreMutation);

const adjustMutation = (id: string) =>
  mutationOptions({
    mutationFn: (adjustment: Adjustment) =>
      apiClient.post(itemPath(id, 'adjust'), { json: adjustment }),
    onSuccess: (_answer, _input, _before, { client }) => refreshStock(client),
    onError: readStockAgain,
  });

export const useAdjustInventoryItem = (id: string) => useMutation(adjustMutation(id));

const receiveMutation = (id: string) =>
  mutationOptions({
    mutationFn: (receipt: Receipt) => apiClient.post(itemPath(id, 'receive'), { json: receipt }),
    onSuccess: (_answer, _input, _before, { client }) => refreshStock(client),
    onError: readStockAgain,
  });

export const useReceiveStock = (id: string) => useMutation(receiveMutation(id));

const provisionMutation = mutationOptions({
  mutationFn(stock: ResaleStock, { client }) {
    const backing = backingItemQuery(stock.variantId);
    const write = apiClient
      .post('inventory-items/provision-resale', { json: stock })
      .json<InventoryItem>();
    if (client.getQueryData(backing.queryKey)) return write;
    return doneDespiteError(write, () => client.fetchQuery({ ...backing, staleTime: 0 }));
  },
  // The recipe has a line for the new item, which without the item would pass for an ingredient.
  onSuccess: (_item, { variantId }, _before, { client }) =>
    refreshInTurn(client, inventoryKeys.all, recipeKeys.byVariant(variantId), variantKeys.all),
  onError: readStockAgain,
});

/** Gives a variant unit stock, or changes the settings of the one it has. */
export const useProvisionResaleStock = () => useMutation(provisionMutation);

const deprovisionMutation = mutationOptions({
  mutationFn: (variantId: string) => deleteRecord(backingPath(variantId)),
  onSuccess: (_answer, variantId, _before, { client }) =>
    refreshInTurn(client, recipeKeys.byVariant(variantId), inventoryKeys.all),
});

/** The item's movements are kept. */
export const useDeprovisionResaleStock = () => useMutation(deprovisionMutation);

/** Somebody who restocks an ingredient goes back to a list of what can be sold with it. */
const refreshStock = (client: QueryClient) =>
  refresh(client, inventoryKeys.all, availabilityKeys.all);

/** The write counts as running until all shows. */
async function refreshInTurn(client: QueryClient, ...families: (readonly unknown[])[]) {
  for (const queryKey of families) await client.invalidateQueries({ queryKey });
}
