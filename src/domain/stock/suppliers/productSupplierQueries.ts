/*
 * Reads and writes the links between inventory items and suppliers. Lists come as one page or as
 * all pages together, for one owner or for the whole business. Reads by owner wait until an item
 * or supplier is named, while the business-wide one has a query of its own without that check. The
 * keys grow from `productSupplierKeys`, the family that the writes name as theirs.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { productSupplierKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import type { NewProductSupplier, ProductSupplierLink } from './types';

const LINKS_FRESH_MS = 30_000;

/** Whose links are asked for. Without either nothing is read. */
type LinkFilters = { inventoryItemId?: string; supplierId?: string; page?: number; limit?: number };

/**
 * An empty id counts as none, so `{ inventoryItemId: '' }` sends no request.
 */
const namesOwner = ({ inventoryItemId, supplierId }: LinkFilters) =>
  Boolean(inventoryItemId || supplierId);

/**
 * The placeholder's key holds the owner without `page` and `limit`: it is the same for all pages
 * of one item, and another item has a different one.
 */
const linksQuery = (filters: LinkFilters) => {
  const { inventoryItemId, supplierId } = filters;
  return queryOptions({
    queryKey: productSupplierKeys.list(filters),
    queryFn: namesOwner(filters)
      ? ({ signal }) =>
          apiClient
            .get('product-suppliers', { searchParams: listParams(filters), signal })
            .json<PagedList<ProductSupplierLink>>()
      : skipToken,
    staleTime: LINKS_FRESH_MS,
    placeholderData: keepPreviousOf(productSupplierKeys.list({ inventoryItemId, supplierId })),
  });
};

export const useProductSuppliers = (filters: LinkFilters = {}) => useQuery(linksQuery(filters));

const readAll = (filters: LinkFilters, signal: AbortSignal) =>
  fetchAllPages<ProductSupplierLink>('product-suppliers', listParams(filters), signal, {
    hasNoLimit: true,
  });

/**
 * The key begins with `productSupplierKeys.all`, so an invalidation of that prefix reaches this
 * list too.
 */
const tenantLinksQuery = queryOptions({
  queryKey: [...productSupplierKeys.all, 'list', 'tenant-wide'],
  queryFn: ({ signal }) => readAll({}, signal),
  staleTime: LINKS_FRESH_MS,
});

/** Every link of the business. Behind another page, a shop's thousands are not read again for each that changes. */
export const useAllProductSupplierLinks = (isInView = true) =>
  useQuery({ ...tenantLinksQuery, subscribed: isInView });

/** Who sells an item already, as it is known before another one is added. */
const itemLinksQuery = (inventoryItemId: string) =>
  queryOptions({
    queryKey: [...productSupplierKeys.list({ inventoryItemId }), 'rows'],
    // Gives a bare array where `linksQuery` gives a paged list. The added 'rows' in the key keeps
    // the two shapes from sharing a cache entry.
    queryFn: async ({ signal }) => (await readAll({ inventoryItemId }, signal)).items,
  });

export const productSupplierWrites = recordWrites<ProductSupplierLink, NewProductSupplier>({
  path: 'product-suppliers',
  // The list is that of the link's own item, so it has to be built per record and can't be one
  // fixed query.
  list: ({ inventoryItemId }) => itemLinksQuery(inventoryItemId),
  knownBy: ['inventoryItemId', 'supplierId'],
  hasFixedIdentity: true,
  families: [productSupplierKeys.all],
});

/* The rest of what the service offers here. No screen uses it yet. */

const allLinksQuery = (filters: LinkFilters) =>
  queryOptions({
    queryKey: [...productSupplierKeys.list(filters), 'all'],
    queryFn: namesOwner(filters) ? ({ signal }) => readAll(filters, signal) : skipToken,
    staleTime: LINKS_FRESH_MS,
  });

/**
 * Called without filters it stays idle; `useAllProductSupplierLinks` is the one that reads
 * everything.
 */
export const useAllProductSuppliers = (filters: LinkFilters = {}) =>
  useQuery(allLinksQuery(filters));
