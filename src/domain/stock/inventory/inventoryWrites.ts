import {
  type InfiniteData,
  mutationOptions,
  type QueryClient,
  useMutation,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { refreshShortLists } from '@/core/cache/longLists';
import { lookNow } from '@/core/cache/lookNow';
import { inventoryKeys, recipeKeys, variantKeys } from '@/core/cache/queryKeys';
import { readStockNow, refresh } from '@/core/cache/refresh';
import { showChange } from '@/core/cache/showChange';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { keepBranchFor } from '@/core/session/changeBranch';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { readAgainIfInDoubt, refreshIfInDoubt, sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { recordWrites } from '@/core/writes/recordWrites';
import { takeStep } from '@/core/writes/takeStep';
import { useCreation } from '@/core/writes/useCreation';
import { bringTo } from './bringTo';
import {
  allItemsQuery,
  backingItemQuery,
  backingPath,
  itemPath,
  itemQuery,
} from './inventoryQueries';
import { keepOneItem } from './keepOneItem';
import { moveOnce } from './moveOnce';
import type { AdjustmentType, InventoryItem } from './types';

type ItemInput = Pick<InventoryItem, 'name' | 'unit'> & {
  /** Like the first stock, only for a new one: afterwards only movements change it. */
  sku?: string;
  quantityOnHand?: string;
  /** Null takes them away. */
  reorderPoint?: string | null;
  unitCost?: string | null;
  requiresOpeningCount?: boolean;
  isActive?: boolean;
};

/** `attempt` is the same for every attempt at one movement. */
type Movement = { notes?: string; attempt?: string };

type Adjustment = Movement & { delta: string; type: AdjustmentType };

/** What lies on the shelf at this moment, as a decimal text. */
type Count = Movement & { counted: string };

type Receipt = Movement & { quantity: number };

type ResaleStock = {
  variantId: string;
  unit: string;
  /** Only for a variant without unit stock. */
  initialQuantity?: string;
  /** Null takes them away from the unit stock that there is. */
  unitCost?: string | null;
  reorderPoint?: string | null;
  requiresOpeningCount?: boolean;
};

type Context = { client: QueryClient };

const itemWrites = recordWrites<InventoryItem, ItemInput>({
  path: 'inventory-items',
  list: ({ name }) => allItemsQuery({ search: name }),
  knownBy: ['name'],
  // What a dish costs follows its ingredients.
  families: [inventoryKeys.all, recipeKeys.all],
  keepOne: keepOneItem,
  undo: { deletedText: 'Ingrediente eliminado', restoredText: 'Ingrediente restaurado' },
});

export const inventoryItemWrites: typeof itemWrites = {
  ...itemWrites,
  change: {
    ...itemWrites.change,
    onSuccess(_item, { id }, _before, { client }) {
      refresh(client, recipeKeys.all);
      void showItem(client, id);
    },
  },
};

export const useCreateInventoryItem = () => useCreation(inventoryItemWrites.create);

/** What goes with every write that moves an item's stock. */
const movementEndings = (id: string) => ({
  onSuccess(_answer: unknown, _input: unknown, _before: unknown, { client }: Context) {
    void showItem(client, id);
    // Somebody who restocks an ingredient goes back to a list of what can be sold with it.
    readStockNow(client);
  },
  // Pressed again, a movement is looked for first.
  onError: refreshIfInDoubt(inventoryKeys.all),
});

const adjustMutation = (id: string) =>
  mutationOptions({
    mutationFn: (adjustment: Adjustment) => adjust(id, adjustment),
    ...movementEndings(id),
  });

export const useAdjustInventoryItem = (id: string) => useMutation(adjustMutation(id));

const countMutation = (id: string) =>
  mutationOptions({
    mutationFn: (count: Count, { client }) => keepBranchFor(bringTo(client, id, count)),
    ...movementEndings(id),
  });

/** Brings the stock to what was counted. */
export const useCountInventoryItem = (id: string) => useMutation(countMutation(id));

const receiveMutation = (id: string) =>
  mutationOptions({
    mutationFn: (receipt: Receipt) => receive(id, receipt),
    ...movementEndings(id),
  });

export const useReceiveStock = (id: string) => useMutation(receiveMutation(id));

const receive = (id: string, { attempt, ...receipt }: Receipt) =>
  moveOnce(id, { type: 'STOCK_RECEIPT', delta: receipt.quantity, attempt }, (patience) =>
    apiClient.post(itemPath(id, 'receive'), { json: receipt, ...patience }).json(),
  );

const adjust = (id: string, { attempt, ...adjustment }: Adjustment) =>
  moveOnce(id, { ...adjustment, attempt }, (patience) =>
    apiClient.post(itemPath(id, 'adjust'), { json: adjustment, ...patience }).json<InventoryItem>(),
  );

/** Leaves out what is empty. */
const provision = ({ unitCost, reorderPoint, ...stock }: ResaleStock) =>
  apiClient
    .post('inventory-items/provision-resale', {
      json: {
        ...stock,
        unitCost: unitCost ?? undefined,
        reorderPoint: reorderPoint ?? undefined,
      },
    })
    .json<InventoryItem>();

/** What was emptied only a change of the item itself takes away. */
async function changeResale(stock: ResaleStock) {
  const item = await sendAgainIfInDoubt(() => provision(stock));
  const { unitCost, reorderPoint } = stock;
  if (unitCost !== null && reorderPoint !== null) return item;
  return sendAgainIfInDoubt(() =>
    apiClient.patch(itemPath(item.id), { json: { unitCost, reorderPoint } }).json<InventoryItem>(),
  );
}

async function startResale(client: QueryClient, stock: ResaleStock) {
  const backing = { ...backingItemQuery(stock.variantId), staleTime: 0 };
  const item = await takeStep({
    send: () => provision(stock),
    read: () => client.fetchQuery(backing),
  });
  const { initialQuantity: first } = stock;
  if (item && first && !toDecimal(first).equals(item.quantityOnHand)) tellOfOtherStock(item, first);
  return item;
}

/** A colleague was first, whose first stock holds. */
const tellOfOtherStock = ({ name, unit, quantityOnHand }: InventoryItem, first: string) =>
  addToast({
    title: 'Otra persona ya lo contaba por unidades',
    description: `${name}: pusiste ${formatQuantity(first)}, y hay ${withUnit(quantityOnHand, unit)}. Si no es así, ajustá el stock.`,
    color: 'warning',
    timeout: 0,
  });

const provisionMutation = mutationOptions({
  mutationFn(stock: ResaleStock, { client }) {
    const isKnown = client.getQueryData(backingItemQuery(stock.variantId).queryKey);
    return isKnown ? changeResale(stock) : startResale(client, stock);
  },
  // The recipe gets a line for the new item. Read without the item, it would pass for an ingredient.
  onSuccess: (_item, { variantId }, _before, { client }) =>
    refreshInTurn(client, inventoryKeys.all, recipeKeys.byVariant(variantId), variantKeys.all),
  onError: readAgainIfInDoubt(inventoryKeys.all),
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

type Items = { items: InventoryItem[] };

/**
 * A shop's whole stock takes seconds to be read again, and people would correct once more what they still see. Who
 * counts a shelf would read it for each item.
 */
async function showItem(client: QueryClient, id: string) {
  refreshShortLists(client, inventoryKeys.all);
  const item = await lookNow(client, itemQuery(id));
  const put = <List extends Items>(list: List): List => ({
    ...list,
    items: list.items.map((one) => (one.id === item?.id ? item : one)),
  });
  if (!item) return refresh(client, inventoryKeys.items());
  showChange(client, { queryKey: inventoryKeys.items() }, (list: Items | InfiniteData<Items>) =>
    'pages' in list ? { ...list, pages: list.pages.map(put) } : put(list),
  );
}

/** The write counts as running until all shows. */
async function refreshInTurn(client: QueryClient, ...families: (readonly unknown[])[]) {
  for (const queryKey of families) await client.invalidateQueries({ queryKey });
}
