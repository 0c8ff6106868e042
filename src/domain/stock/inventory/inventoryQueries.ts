/*
 * Reads inventory items, their movements, usage and totals over HTTP and hands them to components
 * through TanStack Query. Each request is described once as query options, with its key and fetch
 * function, and a thin hook adds what depends on the screen, such as whether to fetch or to poll.
 * The keys extend those of inventoryKeys, so reads that share a prefix can be refreshed together.
 */
import {
  infiniteQueryOptions,
  keepPreviousData,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { LIST_PAGE_LIMIT } from '@/ui';
import type {
  InventoryItem,
  InventoryItemsSummary,
  InventoryItemUsage,
  InventoryMovement,
} from './types';

/**
 * Within these 30 seconds a newly mounted component takes the cached answer without a request; an
 * explicit invalidation still causes one.
 */
const STOCK_FRESH_MS = 30_000;
/** For what somebody looks at while colleagues count and receive. */
const IN_VIEW_POLL_MS = 10_000;

type ItemFilters = {
  search?: string;
  belowReorderPoint?: boolean;
  /** "ingredient" leaves out the unit stock of variants that are resold as they are. */
  kind?: 'ingredient';
};

type MovementFilters = {
  page?: number;
  limit?: number;
  type?: string;
  from?: string;
  to?: string;
};

/**
 * The id is encoded so that it stays one path segment: 'a/b' with 'usage' gives
 * inventory-items/a%2Fb/usage. The action goes in as it is, so pass fixed words only.
 */
export const itemPath = (id: string, action?: string) =>
  `inventory-items/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

export const backingPath = (variantId: string) =>
  `inventory-items/backing/${encodeURIComponent(variantId)}`;

/**
 * The pages marker keeps this entry apart from allItemsQuery. An infinite query caches pages and
 * page params, which a reader of a plain list could not use.
 */
const pickerQuery = (search: string) =>
  infiniteQueryOptions({
    queryKey: [...inventoryKeys.items(), { search, pages: true }],
    ...loadsOn(
      (page, signal, limit) =>
        apiClient
          .get('inventory-items', { searchParams: listParams({ search, page, limit }), signal })
          .json<PagedList<InventoryItem>>(),
      LIST_PAGE_LIMIT,
    ),
    staleTime: STOCK_FRESH_MS,
    placeholderData: keepPreviousData,
  });

/** For lists that go on, however many items there are. */
export const useInventoryPages = (search: string) => useInfiniteQuery(pickerQuery(search));

export const allItemsQuery = (filters: ItemFilters) =>
  queryOptions({
    queryKey: [...inventoryKeys.items(), { ...filters, all: true }],
    queryFn: ({ signal }) =>
      fetchAllPages<InventoryItem>('inventory-items', listParams(filters), signal, {
        hasNoLimit: true,
      }),
    staleTime: STOCK_FRESH_MS,
    placeholderData: keepPreviousData,
  });

export const useAllInventoryItems = (filters: ItemFilters = {}, enabled = true) =>
  useQuery({ ...allItemsQuery(filters), enabled });

/**
 * An empty id becomes skipToken, so the query stays pending and sends nothing until the id is
 * known.
 */
export const itemQuery = (id: string) =>
  queryOptions({
    queryKey: inventoryKeys.item(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(itemPath(id), { signal }).json<InventoryItem>()
      : skipToken,
  });

/**
 * The expression gives either false, which turns polling off, or the interval in milliseconds.
 */
export const useInventoryItem = (id: string, isInView = false) =>
  useQuery({ ...itemQuery(id), refetchInterval: isInView && IN_VIEW_POLL_MS });

const summaryQuery = queryOptions({
  queryKey: [...inventoryKeys.all, 'summary'],
  queryFn: ({ signal }) =>
    apiClient.get('inventory-items/summary', { signal }).json<InventoryItemsSummary>(),
  staleTime: STOCK_FRESH_MS,
});

export const useInventoryItemsSummary = (enabled = true) => useQuery({ ...summaryQuery, enabled });

const fetchMovements = (itemId: string, filters: MovementFilters, signal: AbortSignal) =>
  apiClient
    .get(itemPath(itemId, 'transactions'), { searchParams: listParams(filters), signal })
    .json<PagedList<InventoryMovement>>();

/**
 * The defaults are filled in before the key is built, so {} and { page: 1, limit: 20 } share one
 * cache entry. The placeholder is tied to the item: turning a page keeps the old rows on show,
 * while changing the item does not.
 */
const movementsQuery = (
  itemId: string,
  { page = 1, limit = 20, type, from, to }: MovementFilters,
) =>
  queryOptions({
    queryKey: inventoryKeys.transactions({ itemId, page, limit, type, from, to }),
    queryFn: itemId
      ? ({ signal }) => fetchMovements(itemId, { page, limit, type, from, to }, signal)
      : skipToken,
    placeholderData: keepPreviousOf(inventoryKeys.transactions({ itemId })),
  });

/** One page, newest first. */
export const useInventoryItemTransactions = (
  itemId: string,
  filters: MovementFilters = {},
  isInView = false,
) =>
  useQuery({
    ...movementsQuery(itemId, filters),
    refetchInterval: isInView && IN_VIEW_POLL_MS,
  });

/**
 * Ends in 'pages' because it caches a list of pages under the same item prefix as the single-page
 * query.
 */
const historyQuery = (itemId: string) =>
  infiniteQueryOptions({
    queryKey: [...inventoryKeys.transactions({ itemId }), 'pages'],
    ...loadsOn((page, signal) => fetchMovements(itemId, { page, limit: LIST_PAGE_LIMIT }, signal)),
  });

/** All movements, newest first, as far as people leaf through them. */
export const useItemHistory = (itemId: string) => useInfiniteQuery(historyQuery(itemId));

const usageQuery = (id: string) =>
  queryOptions({
    queryKey: [...inventoryKeys.all, 'usage', id],
    queryFn: id
      ? ({ signal }) =>
          apiClient.get(itemPath(id, 'usage'), { signal }).json<InventoryItemUsage[]>()
      : skipToken,
    staleTime: STOCK_FRESH_MS,
  });

export const useInventoryItemUsage = (id: string, enabled = true) =>
  useQuery({ ...usageQuery(id), enabled });

/**
 * Null is a real answer here, meaning that the variant has no stock, whereas undefined means that
 * nothing has been read yet.
 */
export const backingItemQuery = (variantId: string) =>
  queryOptions({
    queryKey: [...inventoryKeys.all, 'backing', variantId],
    queryFn: variantId
      ? ({ signal }) =>
          apiClient.get(backingPath(variantId), { signal }).json<InventoryItem | null>()
      : skipToken,
    staleTime: STOCK_FRESH_MS,
  });

/** The unit stock of a variant that is resold as it is; null when it has none. */
export const useBackingItem = (variantId: string, enabled = true) =>
  useQuery({ ...backingItemQuery(variantId), enabled });
