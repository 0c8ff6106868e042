import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import { bundleItemGroupKeys, bundleItemKeys, productKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { createOnce } from '@/core/writes/createOnce';
import { productPath } from './productPath';
import type { BundleItem, BundleItemGroup, BundleItemGroupInput, BundleItemInput } from './types';

type Id = string | null | undefined;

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

const itemFamilies = (productId: string) => [bundleItemKeys.list(productId), productKeys.lists()];

/** Components refer to their choice, and those of a deleted one are gone. */
const groupFamilies = (productId: string) => [
  bundleItemGroupKeys.list(productId),
  ...itemFamilies(productId),
];

type ItemChange = { id: string; input: Partial<Omit<BundleItemInput, 'childProductId'>> };

const changeItem = ({ id, input }: ItemChange) =>
  apiClient.patch(itemPath(id), { json: input }).json<BundleItem>();

const addItemMutation = (productId: string) =>
  mutationOptions({
    mutationFn: ({ childProductId, ...input }: BundleItemInput, { client }) =>
      createOnce<BundleItem>({
        client,
        list: bundleItemKeys.list(productId),
        fields: { childProductId, groupId: input.groupId },
        create: () =>
          apiClient
            .post(productPath(productId, 'bundle-items'), { json: { childProductId, ...input } })
            .json(),
        change: (id) => changeItem({ id, input }),
      }),
    onSuccess: refreshOnSuccess(...itemFamilies(productId)),
  });

export const useAddBundleItem = (productId: string) => useMutation(addItemMutation(productId));

const updateItemMutation = (productId: string) =>
  mutationOptions({
    mutationFn: changeItem,
    onSuccess: refreshOnSuccess(...itemFamilies(productId)),
  });

export const useUpdateBundleItem = (productId: string) =>
  useMutation(updateItemMutation(productId));

const deleteItemMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(itemPath(id)),
    onSuccess: refreshOnSuccess(...itemFamilies(productId)),
  });

export const useDeleteBundleItem = (productId: string) =>
  useMutation(deleteItemMutation(productId));

export const useReorderBundleItems = (productId: string) =>
  useMutation(
    reorderMutation<BundleItem>({
      list: bundleItemKeys.list(productId),
      savePlace: (id, place) => apiClient.patch(itemPath(id), { json: place }),
      families: itemFamilies(productId),
    }),
  );

type GroupChange = { id: string; input: Partial<BundleItemGroupInput> };

const changeGroup = ({ id, input }: GroupChange) =>
  apiClient.patch(groupPath(id), { json: input }).json<BundleItemGroup>();

const addGroupMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (input: BundleItemGroupInput, { client }) =>
      createOnce<BundleItemGroup>({
        client,
        list: bundleItemGroupKeys.list(productId),
        fields: { name: input.name },
        create: () =>
          apiClient.post(productPath(productId, 'bundle-item-groups'), { json: input }).json(),
        change: (id) => changeGroup({ id, input }),
      }),
    onSuccess: refreshOnSuccess(...groupFamilies(productId)),
  });

export const useAddBundleItemGroup = (productId: string) =>
  useMutation(addGroupMutation(productId));

const updateGroupMutation = (productId: string) =>
  mutationOptions({
    mutationFn: changeGroup,
    onSuccess: refreshOnSuccess(...groupFamilies(productId)),
  });

export const useUpdateBundleItemGroup = (productId: string) =>
  useMutation(updateGroupMutation(productId));

const deleteGroupMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(groupPath(id)),
    onSuccess: refreshOnSuccess(...groupFamilies(productId)),
  });

/** Its components go with it. */
export const useDeleteBundleItemGroup = (productId: string) =>
  useMutation(deleteGroupMutation(productId));
