import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import { keepPreviousOf } from '@/core/cache/keepPreviousOf';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { productSupplierKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { createOnce } from '@/core/writes/createOnce';
import type { NewProductSupplier, ProductSupplierChanges, ProductSupplierLink } from './types';

const LINKS_FRESH_MS = 30_000;

/** Whose links are asked for. Without either nothing is read. */
type LinkFilters = { inventoryItemId?: string; supplierId?: string; page?: number; limit?: number };

const path = (id: string) => `product-suppliers/${encodeURIComponent(id)}`;

const namesOwner = ({ inventoryItemId, supplierId }: LinkFilters) =>
  Boolean(inventoryItemId || supplierId);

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
  fetchAllPages<ProductSupplierLink>('product-suppliers', listParams(filters), signal);

const allLinksQuery = (filters: LinkFilters) =>
  queryOptions({
    queryKey: [...productSupplierKeys.list(filters), 'all'],
    queryFn: namesOwner(filters) ? ({ signal }) => readAll(filters, signal) : skipToken,
    staleTime: LINKS_FRESH_MS,
  });

export const useAllProductSuppliers = (filters: LinkFilters = {}) =>
  useQuery(allLinksQuery(filters));

const tenantLinksQuery = queryOptions({
  queryKey: [...productSupplierKeys.all, 'list', 'tenant-wide'],
  queryFn: ({ signal }) => readAll({}, signal),
  staleTime: LINKS_FRESH_MS,
});

/** Every link of the business. */
export const useAllProductSupplierLinks = () => useQuery(tenantLinksQuery);

/** Who sells an item already, as it is known before another one is added. */
const itemLinksQuery = (inventoryItemId: string) =>
  queryOptions({
    queryKey: [...productSupplierKeys.list({ inventoryItemId }), 'rows'],
    queryFn: async ({ signal }) => (await readAll({ inventoryItemId }, signal)).items,
  });

const changeLink = (id: string, link: Partial<ProductSupplierChanges>) =>
  apiClient.patch(path(id), { json: link }).json<ProductSupplierLink>();

const createMutation = mutationOptions({
  async mutationFn({ inventoryItemId, supplierId, ...link }: NewProductSupplier, { client }) {
    const json = { inventoryItemId, supplierId, ...link };
    const known = itemLinksQuery(inventoryItemId);
    await client.ensureQueryData(known);
    return createOnce<ProductSupplierLink>({
      client,
      list: known.queryKey,
      fields: { supplierId },
      create: () => apiClient.post('product-suppliers', { json }).json(),
      change: (id) => changeLink(id, link),
    });
  },
  onSuccess: refreshOnSuccess(productSupplierKeys.all),
});

export const useCreateProductSupplier = () => useMutation(createMutation);

const updateMutation = (id: string) =>
  mutationOptions({
    mutationFn: (link: Partial<ProductSupplierChanges>) => changeLink(id, link),
    onSuccess: refreshOnSuccess(productSupplierKeys.all),
  });

export const useUpdateProductSupplier = (id: string) => useMutation(updateMutation(id));

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(path(id)),
  onSuccess: refreshOnSuccess(productSupplierKeys.all),
});

export const useDeleteProductSupplier = () => useMutation(deleteMutation);
