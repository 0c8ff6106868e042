/*
 * Reads and writes the components of a combo and the choices that group them. Both readings go
 * through `loadInOrder`, so every list reaches the cache sorted, and without a product id they
 * wait instead of asking. The writes name the same queries and keys that the hooks read, which is
 * how a change finds the lists it affects; the product itself is brought up to date through
 * `refreshProduct`.
 */
import { queryOptions, skipToken, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { bundleItemGroupKeys, bundleItemKeys, productKeys } from '@/core/cache/queryKeys';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { recordWrites } from '@/core/writes/recordWrites';
import { productPath } from './productPath';
import { refreshProduct } from './productQueries';
import type { BundleItem, BundleItemGroup, BundleItemGroupInput, BundleItemInput } from './types';

type Id = string | null | undefined;

/**
 * A component is addressed by its own id, not below its product. Encoding keeps the id one
 * segment: `a/b` becomes `a%2Fb`.
 */
const itemPath = (id: string) => `bundle-items/${encodeURIComponent(id)}`;

export const bundleItemsQuery = (productId: Id) =>
  queryOptions({
    queryKey: bundleItemKeys.list(productId),
    queryFn: productId
      ? ({ signal }) => loadInOrder<BundleItem>(productPath(productId, 'bundle-items'), signal)
      : skipToken,
  });

/** The components of a combo. */
export const useBundleItems = (productId: Id) => useQuery(bundleItemsQuery(productId));

export const bundleItemGroupsQuery = (productId: Id) =>
  queryOptions({
    queryKey: bundleItemGroupKeys.list(productId),
    queryFn: productId
      ? ({ signal }) =>
          loadInOrder<BundleItemGroup>(productPath(productId, 'bundle-item-groups'), signal)
      : skipToken,
  });

/** The choices that a combo offers. */
export const useBundleItemGroups = (productId: Id) => useQuery(bundleItemGroupsQuery(productId));

/**
 * Sorting in place is harmless here, as the array was just parsed from the answer and nobody else
 * holds it. Rows of equal `sortOrder` keep the order in which the service sent them.
 */
async function loadInOrder<Row extends { sortOrder: number }>(path: string, signal: AbortSignal) {
  const rows = await apiClient.get(path, { signal }).json<Row[]>();
  return rows.sort((a, b) => a.sortOrder - b.sortOrder);
}

export const bundleItemWrites = (productId: string) =>
  recordWrites<BundleItem, BundleItemInput>({
    path: productPath(productId, 'bundle-items'),
    ownPath: 'bundle-items',
    list: bundleItemsQuery(productId),
    knownBy: ['childProductId', 'groupId'],
    hasFixedIdentity: true,
    families: [bundleItemKeys.list(productId)],
    // `refreshProduct` returns nothing to wait for, so this settles at once while the product may
    // still be loading.
    followUp: async ({ client }) => refreshProduct(client, productId),
  });

/**
 * There is no follow-up here, so the lists of products are named among the families instead.
 */
export const useReorderBundleItems = (productId: string) =>
  useMutation(
    reorderMutation<BundleItem>({
      list: bundleItemKeys.list(productId),
      savePlace: (id, place) => apiClient.patch(itemPath(id), { json: place }),
      families: [bundleItemKeys.list(productId), productKeys.lists()],
    }),
  );

export const bundleItemGroupWrites = (productId: string) =>
  recordWrites<BundleItemGroup, BundleItemGroupInput>({
    path: productPath(productId, 'bundle-item-groups'),
    ownPath: 'bundle-item-groups',
    list: bundleItemGroupsQuery(productId),
    knownBy: ['name'],
    // Components refer to their choice, and those of a deleted one are gone.
    families: [bundleItemGroupKeys.list(productId), bundleItemKeys.list(productId)],
    followUp: async ({ client }) => refreshProduct(client, productId),
  });
