/*
 * Reads and writes the modifier groups assigned to a product, and reads the bundle that the
 * terminal offers with it. The record writes take the same query definition that the list hook
 * uses, so both mean one cache entry. Saving and reordering hand over the same two families, the
 * list and the bundle, because a changed assignment alters both. A first assignment also refreshes
 * the product itself.
 */
import { queryOptions, skipToken, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { modifierBundleKeys, productModifierKeys } from '@/core/cache/queryKeys';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { recordWrites } from '@/core/writes/recordWrites';
import { productPath } from '../products/productPath';
import { refreshProduct } from '../products/productQueries';
import type { AssignmentInput, ModifierBundle, ProductModifierGroup } from './types';

/**
 * 300,000 ms. A younger bundle is served from the cache without a request when a screen mounts,
 * but an invalidation makes it stale at once.
 */
const BUNDLE_FRESH_MS = 5 * 60_000;

type Id = string | null | undefined;

/**
 * Without an id this is the path of the whole list, with one that of a single assignment.
 */
const assignmentPath = (productId: string, ...id: string[]) =>
  productPath(productId, 'modifier-groups', ...id);

/**
 * Without a product id the query gets `skipToken`, so it stays pending and sends nothing.
 */
const productModifierGroupsQuery = (productId: Id) =>
  queryOptions({
    queryKey: productModifierKeys.list(productId),
    queryFn: productId ? ({ signal }) => loadAssignments(productId, signal) : skipToken,
  });

/** The groups assigned to a product. */
export const useProductModifierGroups = (productId: Id) =>
  useQuery(productModifierGroupsQuery(productId));

async function loadAssignments(productId: string, signal: AbortSignal) {
  const path = assignmentPath(productId);
  const { items } = await fetchAllPages<ProductModifierGroup>(path, {}, signal, { atMost: 100 });
  // Sorted before it is cached, so each reader gets the same order: places 2, 0, 1 come out as 0,
  // 1, 2.
  return items.sort((a, b) => a.sortOrder - b.sortOrder);
}

/** Also what the terminal offers with it. */
const familiesOf = (productId: string) => [
  productModifierKeys.list(productId),
  modifierBundleKeys.detail(productId),
];

export const assignmentWrites = (productId: string) =>
  recordWrites<ProductModifierGroup, AssignmentInput>({
    path: assignmentPath(productId),
    list: productModifierGroupsQuery(productId),
    knownBy: ['modifierGroupId'],
    hasFixedIdentity: true,
    families: familiesOf(productId),
    // With the first one, the terminal has something to ask for.
    followUp: async ({ client }) => refreshProduct(client, productId),
  });

export const useReorderAssignments = (productId: string) =>
  useMutation(
    reorderMutation<ProductModifierGroup>({
      list: productModifierKeys.list(productId),
      savePlace: (id, place) => apiClient.patch(assignmentPath(productId, id), { json: place }),
      families: familiesOf(productId),
    }),
  );

export const modifierBundleQuery = (productId: Id) =>
  queryOptions({
    queryKey: modifierBundleKeys.detail(productId),
    queryFn: productId
      ? ({ signal }) =>
          apiClient
            .get(productPath(productId, 'modifier-bundle'), { signal })
            .json<ModifierBundle>()
      : skipToken,
    staleTime: BUNDLE_FRESH_MS,
  });

/** What the terminal offers with a product. Changes of other devices reach it within five minutes. */
export const useProductModifierBundle = (productId: Id, enabled: boolean) =>
  useQuery({ ...modifierBundleQuery(productId), enabled });
