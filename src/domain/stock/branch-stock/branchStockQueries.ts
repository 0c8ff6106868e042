/*
 * Builds the cached reads of a branch's stock: page by page, whole, or as a summary. Each one puts
 * the branch in its key and counts as fresh for the same 30 seconds. While the branch is null,
 * skipToken stands in for the query function, so nothing is requested.
 */
import {
  infiniteQueryOptions,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { inventoryKeys } from '@/core/cache/queryKeys';
import type { BranchStockRow, BranchStockSummary } from './types';

const STOCK_FRESH_MS = 30_000;

type Id = string | null;

/**
 * The id is encoded, so that one with a slash stays a single segment: `a/b` with `summary` gives
 * `branches/a%2Fb/inventory/summary`. The action goes in as it is.
 */
export const branchStockPath = (branchId: string, action?: string) =>
  `branches/${encodeURIComponent(branchId)}/inventory${action ? `/${action}` : ''}`;

/**
 * The page size is part of the key, so lists that read in different sizes do not mix their pages.
 */
const stockQuery = (branchId: Id, pageSize: number) => {
  const pages = loadsOn(
    (page, signal, limit) =>
      apiClient
        .get(branchStockPath(branchId ?? ''), { searchParams: { page, limit }, signal })
        .json<PagedList<BranchStockRow>>(),
    pageSize,
  );
  // `pages` is spread first, because the `queryFn` below has to replace its own when there is no
  // branch.
  return infiniteQueryOptions({
    ...pages,
    queryKey: inventoryKeys.byLocation(branchId, { limit: pageSize }),
    queryFn: branchId ? pages.queryFn : skipToken,
    staleTime: STOCK_FRESH_MS,
  });
};

/** The stock of a branch, `limit` rows at a time. */
export const useInventory = (branchId: Id, limit: number) =>
  useInfiniteQuery(stockQuery(branchId, limit));

/**
 * `all` in the key keeps this apart from the paged reading, whose cache entry has another shape.
 */
const wholeStockQuery = (branchId: Id) =>
  queryOptions({
    queryKey: inventoryKeys.byLocation(branchId, { all: true }),
    queryFn: branchId
      ? ({ signal }) =>
          fetchAllPages<BranchStockRow>(branchStockPath(branchId), {}, signal, { hasNoLimit: true })
      : skipToken,
    staleTime: STOCK_FRESH_MS,
  });

/** For whoever looks for a variant: the server finds none by name. */
export const useWholeInventory = (branchId: Id, enabled: boolean) =>
  useQuery({ ...wholeStockQuery(branchId), enabled });

const summaryQuery = (branchId: Id) =>
  queryOptions({
    queryKey: inventoryKeys.locationSummary(branchId),
    queryFn: branchId
      ? ({ signal }) =>
          apiClient.get(branchStockPath(branchId, 'summary'), { signal }).json<BranchStockSummary>()
      : skipToken,
    staleTime: STOCK_FRESH_MS,
  });

export const useInventorySummary = (branchId: Id) => useQuery(summaryQuery(branchId));
