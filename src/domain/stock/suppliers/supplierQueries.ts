/*
 * Reads suppliers in pages, all together or one by one, and defines their writes. Both kinds of
 * list start from the same filtered key and end it with 'pages' or 'all', because an infinite
 * query caches another shape than a plain one and they must not share an entry.
 */
import {
  infiniteQueryOptions,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { loadsOn } from '@/core/cache/pages';
import { supplierKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import { LIST_PAGE_LIMIT } from '@/ui';
import type { Supplier, SupplierInput } from './types';

const SUPPLIERS_FRESH_MS = 30_000;

type SupplierFilters = { search?: string; isActive?: boolean };

/**
 * Encoding keeps an id within one path segment: 'a/b' gives 'suppliers/a%2Fb'.
 */
const supplierPath = (id: string) => `suppliers/${encodeURIComponent(id)}`;

const suppliersQuery = (filters: SupplierFilters) =>
  infiniteQueryOptions({
    queryKey: [...supplierKeys.list(filters), 'pages'],
    ...loadsOn(
      (page, signal, limit) =>
        apiClient
          .get('suppliers', { searchParams: listParams({ ...filters, page, limit }), signal })
          .json<PagedList<Supplier>>(),
      LIST_PAGE_LIMIT,
    ),
    staleTime: SUPPLIERS_FRESH_MS,
  });

export const useSuppliers = (filters: SupplierFilters = {}) =>
  useInfiniteQuery(suppliersQuery(filters));

const allSuppliersQuery = (filters: SupplierFilters) =>
  queryOptions({
    queryKey: [...supplierKeys.list(filters), 'all'],
    queryFn: ({ signal }) =>
      fetchAllPages<Supplier>('suppliers', listParams(filters), signal, { hasNoLimit: true }),
    staleTime: SUPPLIERS_FRESH_MS,
  });

/**
 * With `enabled` false nothing is fetched on mount, but data already cached under the same filters
 * is still returned.
 */
export const useAllSuppliers = (filters: SupplierFilters = {}, enabled = true) =>
  useQuery({ ...allSuppliersQuery(filters), enabled });

/**
 * An empty id leaves the query idle instead of asking for 'suppliers/'.
 */
export const supplierQuery = (id: string) =>
  queryOptions({
    queryKey: supplierKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(supplierPath(id), { signal }).json<Supplier>()
      : skipToken,
  });

export const useSupplier = (id: string) => useQuery(supplierQuery(id));

/**
 * The empty filters make the key that `useAllSuppliers()` uses by default, so the writes and that
 * hook work on the same cached list.
 */
export const supplierWrites = recordWrites<Supplier, SupplierInput>({
  path: 'suppliers',
  list: allSuppliersQuery({}),
  knownBy: ['name'],
  families: [supplierKeys.all],
});
