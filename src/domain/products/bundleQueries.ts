/*
 * Reads and writes the components of a combo and the groups of choices it offers. Lists and
 * additions go through the product's path, while a single component or group is changed and
 * deleted under a path of its own. That is why the write hooks still take the product's id: it
 * tells which cached lists to refresh after a success.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { bundleItemGroupKeys, bundleItemKeys, productKeys } from '@/core/cache/queryKeys';
import { readAgainIfUnanswered } from '@/core/cache/readAgainIfUnanswered';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { productPath } from './productPath';
import type { BundleItem, BundleItemGroup, BundleItemGroupInput, BundleItemInput } from './types';

/**
 * Screens may call the reading hooks before they know the product; until then skipToken keeps the
 * query from running.
 */
type Id = string | null | undefined;

/**
 * Ids are escaped, so one with a slash in it can't turn into a longer path.
 */
const itemPath = (id: string) => `bundle-items/${encodeURIComponent(id)}`;
const groupPath = (id: string) => `bundle-item-groups/${encodeURIComponent(id)}`;

const bundleItemsQuery = (productId: Id) =>
  queryOptions({
    queryKey: bundleItemKeys.list(productId),
    queryFn: productId
      ? ({ signal }) =>
          apiClient.get(productPath(productId, 'bundle-items'), { signal }).json<BundleItem[]>()
      : skipToken,
  });

/** The components of a combo. */
export const useBundleItems = (productId: Id) => useQuery(bundleItemsQuery(productId));

/**
 * Cached apart from the components, so a change to a component alone doesn't read the groups
 * again.
 */
const bundleItemGroupsQuery = (productId: Id) =>
  queryOptions({
    queryKey: bundleItemGroupKeys.list(productId),
    queryFn: productId
      ? ({ signal }) =>
          apiClient
            .get(productPath(productId, 'bundle-item-groups'), { signal })
            .json<BundleItemGroup[]>()
      : skipToken,
  });

/** The choices that a combo offers. */
export const useBundleItemGroups = (productId: Id) => useQuery(bundleItemGroupsQuery(productId));

/**
 * The lists of products are refreshed along with the components after each write to a combo.
 */
const itemFamilies = (productId: string) => [bundleItemKeys.list(productId), productKeys.lists()];

/** Components refer to their choice, and those of a deleted one are gone. */
const groupFamilies = (productId: string) => [
  bundleItemGroupKeys.list(productId),
  ...itemFamilies(productId),
];

/**
 * An addition without an answer may still have reached the server. The list is then read again, so
 * that people see whether the component is there before they add it a second time.
 */
const addItemMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (item: BundleItemInput) =>
      apiClient.post(productPath(productId, 'bundle-items'), { json: item }).json<BundleItem>(),
    onSuccess: refreshOnSuccess(...itemFamilies(productId)),
    onError: readAgainIfUnanswered(bundleItemKeys.list(productId)),
  });

export const useAddBundleItem = (productId: string) => useMutation(addItemMutation(productId));

/**
 * The product behind a component can't be changed here; another product means deleting this
 * component and adding a new one.
 */
type ItemChange = { id: string; input: Omit<BundleItemInput, 'childProductId'> };

const updateItemMutation = (productId: string) =>
  mutationOptions({
    // The id comes with each call, so one hook serves all components of the combo.
    mutationFn: ({ id, input }: ItemChange) =>
      apiClient.patch(itemPath(id), { json: input }).json<BundleItem>(),
    onSuccess: refreshOnSuccess(...itemFamilies(productId)),
  });

export const useUpdateBundleItem = (productId: string) =>
  useMutation(updateItemMutation(productId));

const deleteItemMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (id: string) => apiClient.delete(itemPath(id)),
    onSuccess: refreshOnSuccess(...itemFamilies(productId)),
  });

export const useDeleteBundleItem = (productId: string) =>
  useMutation(deleteItemMutation(productId));

/**
 * Works on the cached list of components, which must be the same key that bundleItemsQuery fills.
 */
export const useReorderBundleItems = (productId: string) =>
  useMutation(
    reorderMutation<BundleItem>({
      list: bundleItemKeys.list(productId),
      // A place is saved by the same PATCH as any other change to the component.
      savePlace: (id, place) => apiClient.patch(itemPath(id), { json: place }),
      families: itemFamilies(productId),
    }),
  );

/**
 * Like adding a component, but a success refreshes the groups as well as the components and
 * product lists.
 */
const addGroupMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (group: BundleItemGroupInput) =>
      apiClient
        .post(productPath(productId, 'bundle-item-groups'), { json: group })
        .json<BundleItemGroup>(),
    onSuccess: refreshOnSuccess(...groupFamilies(productId)),
    onError: readAgainIfUnanswered(bundleItemGroupKeys.list(productId)),
  });

export const useAddBundleItemGroup = (productId: string) =>
  useMutation(addGroupMutation(productId));

const updateGroupMutation = (productId: string) =>
  mutationOptions({
    // Takes the same input type as adding a group, unlike a component's change, which leaves the
    // product out.
    mutationFn: ({ id, input }: { id: string; input: BundleItemGroupInput }) =>
      apiClient.patch(groupPath(id), { json: input }).json<BundleItemGroup>(),
    onSuccess: refreshOnSuccess(...groupFamilies(productId)),
  });

export const useUpdateBundleItemGroup = (productId: string) =>
  useMutation(updateGroupMutation(productId));

const deleteGroupMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (id: string) => apiClient.delete(groupPath(id)),
    onSuccess: refreshOnSuccess(...groupFamilies(productId)),
  });

/** Its components go with it. */
export const useDeleteBundleItemGroup = (productId: string) =>
  useMutation(deleteGroupMutation(productId));
