import {
  keepPreviousData,
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQueries,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { useState } from 'react';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { LONG_LIST, refreshShortLists } from '@/core/cache/longLists';
import { lookNow } from '@/core/cache/lookNow';
import { fetchAllPages, type PagedList, type WholeList } from '@/core/cache/pagedList';
import { categoryKeys, productKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { steadyNow } from '@/core/dates/deviceClock';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { changeFields } from '@/core/writes/changeFields';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { recordWrites } from '@/core/writes/recordWrites';
import { productPath } from './productPath';
import { hideProduct, showProducts } from './showProducts';
import { startSimpleProduct } from './startSimpleProduct';
import type { Product, ProductInput } from './types';

export const PRODUCTS_FRESH_MS = 5 * 60_000;
export const LONG_MENU_FRESH_MS = 30 * 60_000;
/** In a new business, somebody waits at the till for what the office enters. */
const EMPTY_POLL_MS = 10_000;
export const MARKED_POLL_MS = 30_000;
export const SHORT_MENU = 300;
const UPLOAD_LIMIT_MS = 90_000;

type ProductFilters = { search?: string; isActive?: boolean; page?: number; limit?: number };

const productsQuery = (filters: ProductFilters) =>
  queryOptions({
    queryKey: productKeys.list(filters),
    queryFn: ({ signal }) =>
      apiClient
        .get('products', { searchParams: listParams(filters), signal })
        .json<PagedList<Product>>(),
    staleTime: PRODUCTS_FRESH_MS,
    placeholderData: keepPreviousData,
  });

/** One page. It stays while the next search loads. */
export const useProducts = (filters: ProductFilters = {}, { enabled = true } = {}) =>
  useQuery({ ...productsQuery(filters), enabled });

/** Filled by the reading of them all, and by searches until that is done. */
const firstProductsQuery = (branchId: string | null, filters: ProductFilters) =>
  queryOptions<Product[]>({ queryKey: productKeys.part(branchId, filters), queryFn: skipToken });

/** Other prices than those of a long menu show before anybody pays: the service tells the sum. */
const freshFor = ({ items, lacksPages }: WholeList<Product>) =>
  items.length > LONG_LIST && !lacksPages ? LONG_MENU_FRESH_MS : PRODUCTS_FRESH_MS;

/** What could not be read again is still sold as it was. */
function withKnown({ items, total }: WholeList<Product>, known: readonly Product[]) {
  const ids = new Set(items.map(({ id }) => id));
  const all = [...items, ...known.filter(({ id }) => !ids.has(id))];
  return { items: all, total, truncated: all.length < total };
}

export const allProductsQuery = (filters: ProductFilters) =>
  queryOptions({
    queryKey: productKeys.list({ ...filters, all: true }),
    async queryFn({ signal, client, queryKey }) {
      const first = firstProductsQuery(useCurrentUserStore.getState().activeBranchId, filters);
      const known = client.getQueryData<WholeList<Product>>(queryKey);
      const show = (products: Product[]) =>
        client.setQueryData(first.queryKey, (before = []) =>
          // Read once more after a failure, it begins with the first page again.
          before.length > products.length ? before : products,
        );
      const list = await fetchAllPages('products', listParams(filters), signal, {
        onPart: known ? undefined : show,
        hasNoLimit: true,
        mayLackPages: true,
      });
      return list.lacksPages && known ? withKnown(list, known.items) : list;
    },
    staleTime: ({ state }) => (state.data ? freshFor(state.data) : PRODUCTS_FRESH_MS),
  });

/**
 * No event tells that a dish is no longer marked as sold out. Only a short menu is read so often to hear of it; of
 * others, the terminal asks for the marked ones.
 */
function pauseFor(list: WholeList<Product> | undefined) {
  if (!list) return PRODUCTS_FRESH_MS;
  const { items } = list;
  if (items.length === 0) return EMPTY_POLL_MS;
  const hasMarks = items.some(({ isAvailableAtBranch }) => isAvailableAtBranch === false);
  return hasMarks && items.length <= SHORT_MENU ? MARKED_POLL_MS : freshFor(list);
}

/** A screen that stays open all day has to ask for new prices by itself. */
export const useAllProducts = (
  filters: ProductFilters = {},
  { enabled = true, staysOpen = false } = {},
) =>
  useQuery({
    ...allProductsQuery(filters),
    enabled,
    refetchInterval: ({ state }) => staysOpen && pauseFor(state.data),
    refetchOnWindowFocus: staysOpen,
  });

/**
 * Asks for them before the screen that shows them is drawn. Whatever may need them later has made their place in the
 * cache already, which `usePrefetchQuery` takes for a reading.
 */
export function useProductsAhead(filters: ProductFilters) {
  const client = useQueryClient();
  const query = allProductsQuery(filters);
  const { status = 'pending', fetchStatus = 'idle' } = client.getQueryState(query.queryKey) ?? {};
  if (status === 'pending' && fetchStatus === 'idle') void client.prefetchQuery(query);
}

/** What is there of them until they have been read whole, however often that fails. */
export function useFirstProducts(filters: ProductFilters) {
  const branchId = useCurrentBranchId();
  return useQuery(firstProductsQuery(branchId, filters)).data;
}

export const productQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: productKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(productPath(id), { signal }).json<Product>()
      : skipToken,
    staleTime: PRODUCTS_FRESH_MS,
  });

export const useProduct = (id: string | null | undefined) => useQuery(productQuery(id));

/** Those that are known by now, and whether others are still being read. */
export const useProductsNamed = (ids: readonly string[]) =>
  useQueries({
    queries: ids.map(productQuery),
    combine: (results) => ({
      products: results.flatMap(({ data }) => data ?? []),
      isLoading: results.some(({ isLoading }) => isLoading),
    }),
  });

/** Shows what a write has made of a product. A long menu isn't read whole for it. */
export function refreshProduct(client: QueryClient, id: string) {
  const queryKey = productKeys.lists();
  if (!refreshShortLists(client, queryKey)) return;
  readNow(client, productQuery(id)).then(
    (product) => showProducts(client, [product]),
    () => refresh(client, queryKey),
  );
}

/**
 * What somebody is about to sell from a long menu, as it is now: its price may have changed half an hour ago, and
 * colleagues may have marked it as sold out. Null where the menu is new enough, or nobody can tell.
 */
export async function readSoldNow(client: QueryClient, id: string): Promise<Product | null> {
  const list = client.getQueryState(allProductsQuery({ isActive: true }).queryKey);
  const isLongMenu = (list?.data?.items.length ?? 0) > LONG_LIST;
  const age = Date.now() - (list?.dataUpdatedAt ?? 0);
  // Below zero, the device's clock was set back.
  const isNew = age >= 0 && age < PRODUCTS_FRESH_MS && !list?.isInvalidated;
  if (!isLongMenu || isNew) return null;
  const product = await lookNow(client, productQuery(id));
  if (product) showProducts(client, [product]);
  return product;
}

type Context = { client: QueryClient };

/** A long menu, which is read twice an hour, would go on offering what a colleague has deleted. */
export function readAllIfGone(error: unknown, _input: unknown, _before: unknown, context: Context) {
  if (httpStatusOf(error) === 404) refresh(context.client, productKeys.lists());
}

const { remove } = recordWrites<Product, ProductInput>({
  path: 'products',
  list: ({ name }) => productsQuery({ search: name }),
  knownBy: ['name'],
  // Categories count their products.
  families: [productKeys.lists(), categoryKeys.all],
  undo: { deletedText: 'Producto eliminado', restoredText: 'Producto restaurado' },
});

/**
 * Creates a product together with its price. After a failure, the next call of the same screen goes on with
 * the same product. `onTwin` hears of a product that came to be in the same moment and looks the same.
 */
export function useCreateSimpleProduct(onTwin: (product: Product) => void) {
  const [save] = useState(() => startSimpleProduct(onTwin));
  return useMutation({
    mutationFn: save,
    onSettled(product, _error, _input, _memory, { client }) {
      refresh(client, categoryKeys.all);
      if (product) refreshProduct(client, product.id);
      else refresh(client, productKeys.lists());
    },
  });
}

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: Partial<ProductInput> }) =>
    changeFields<Product>(productPath(id), input),
  async onSuccess(product, { input }, _before, { client }) {
    if ('categoryId' in input) refresh(client, categoryKeys.all);
    const { queryKey } = productQuery(product.id);
    // What is being read may be from before the change.
    await client.cancelQueries({ queryKey, exact: true });
    client.setQueryData(queryKey, product);
    refreshProduct(client, product.id);
  },
  onError: readAllIfGone,
});

export const useUpdateProduct = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  ...remove,
  onSuccess(answer, id, before, context) {
    hideProduct(context.client, id);
    return remove.onSuccess?.(answer, id, before, context);
  },
});

/** Named as people know it. */
export const useDeleteProduct = (name?: string) =>
  useMutation({ ...deleteMutation, meta: { name } });

const availabilityMutation = mutationOptions({
  mutationFn: ({ id, available }: { id: string; available: boolean }) =>
    changeFields<Product, { name: string; available: boolean }>(
      productPath(id, 'availability'),
      { available },
      {
        async read() {
          const { name, isAvailableAtBranch } = await apiClient
            .get(productPath(id))
            .json<Product>();
          return { name, available: isAvailableAtBranch };
        },
      },
    ),
  onSuccess: (_answer, { id }, _before, { client }) => refreshProduct(client, id),
  onError: readAllIfGone,
});

/** Marks a product as sold out at the active branch, or as back. */
export const useToggleProductAvailability = () => useMutation(availabilityMutation);

function showPicture(client: QueryClient, id: string) {
  refresh(client, productKeys.detail(id));
  refreshProduct(client, id);
}

const attachImageMutation = mutationOptions({
  mutationFn({ productId, body }: { productId: string; body: FormData }) {
    // Over a slow line, a second try gets what the first one has left of it.
    const endsAt = steadyNow() + UPLOAD_LIMIT_MS;
    return sendAgainIfInDoubt(() =>
      apiClient
        .post(productPath(productId, 'image'), {
          body,
          timeout: Math.max(endsAt - steadyNow(), 1),
        })
        .json<Product>(),
    );
  },
  onSuccess: (_product, { productId }, _before, { client }) => showPicture(client, productId),
});

/** The picture is the part "file" of the form. */
export const useAttachProductImage = () => useMutation(attachImageMutation);

const removeImageMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(productPath(id, 'image')),
  onSuccess: (_answer, id, _before, { client }) => showPicture(client, id),
});

export const useRemoveProductImage = () => useMutation(removeImageMutation);

/* The rest of what the service offers here. No screen uses it yet. */

type Activity = { id: string; isActive: boolean };

const activityMutation = mutationOptions({
  async onMutate({ id, isActive }: Activity, { client }) {
    const lists = { queryKey: productKeys.lists() };
    await client.cancelQueries(lists);
    const before = client.getQueriesData<{ items: Product[] }>(lists);
    client.setQueriesData<{ items: Product[] }>(
      lists,
      (list) =>
        list && {
          ...list,
          items: list.items.map((product) =>
            product.id === id ? { ...product, isActive } : product,
          ),
        },
    );
    return { before };
  },
  mutationFn: ({ id, isActive }) =>
    apiClient.patch(productPath(id), { json: { isActive } }).json<Product>(),
  onError(_error, _input, memory, { client }) {
    for (const [queryKey, list] of memory?.before ?? []) client.setQueryData(queryKey, list);
  },
  onSettled: (_product, _error, _input, _memory, { client }) =>
    refresh(client, productKeys.lists()),
});

export const useToggleProductActive = () => useMutation(activityMutation);
