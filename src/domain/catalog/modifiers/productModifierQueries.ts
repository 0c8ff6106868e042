import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import type { PagedList } from '@/core/cache/pagedList';
import { productModifierKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { createOnce } from '@/core/writes/createOnce';
import { productPath } from '../products/productPath';
import type {
  AssignmentInput,
  AssignmentRules,
  ModifierBundle,
  ProductModifierGroup,
} from './types';

const BUNDLE_FRESH_MS = 5 * 60_000;

type Id = string | null | undefined;

const assignmentPath = (productId: string, ...id: string[]) =>
  productPath(productId, 'modifier-groups', ...id);

const productModifierGroupsQuery = (productId: Id) =>
  queryOptions({
    queryKey: productModifierKeys.list(productId),
    queryFn: productId ? ({ signal }) => loadAssignments(productId, signal) : skipToken,
  });

/** The groups assigned to a product. */
export const useProductModifierGroups = (productId: Id) =>
  useQuery(productModifierGroupsQuery(productId));

async function loadAssignments(productId: string, signal: AbortSignal) {
  const { items } = await apiClient
    .get(assignmentPath(productId), { searchParams: { limit: 100 }, signal })
    .json<PagedList<ProductModifierGroup>>();
  return items.sort((a, b) => a.sortOrder - b.sortOrder);
}

const update = (productId: string, id: string, input: Partial<AssignmentRules>) =>
  apiClient.patch(assignmentPath(productId, id), { json: input }).json<ProductModifierGroup>();

const assignMutation = (productId: string) =>
  mutationOptions({
    mutationFn: ({ modifierGroupId, ...rules }: AssignmentInput, { client }) =>
      createOnce<ProductModifierGroup>({
        client,
        list: productModifierKeys.list(productId),
        fields: { modifierGroupId },
        create: () =>
          apiClient.post(assignmentPath(productId), { json: { modifierGroupId, ...rules } }).json(),
        change: (id) => update(productId, id, rules),
      }),
    onSuccess: refreshOnSuccess(productModifierKeys.list(productId)),
  });

export const useAssignModifierGroup = (productId: string) => useMutation(assignMutation(productId));

const updateMutation = (productId: string) =>
  mutationOptions({
    mutationFn: ({ id, input }: { id: string; input: Partial<AssignmentRules> }) =>
      update(productId, id, input),
    onSuccess: refreshOnSuccess(productModifierKeys.list(productId)),
  });

export const useUpdateAssignment = (productId: string) => useMutation(updateMutation(productId));

const unassignMutation = (productId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(assignmentPath(productId, id)),
    onSuccess: refreshOnSuccess(productModifierKeys.list(productId)),
  });

export const useUnassignModifierGroup = (productId: string) =>
  useMutation(unassignMutation(productId));

export const useReorderAssignments = (productId: string) =>
  useMutation(
    reorderMutation<ProductModifierGroup>({
      list: productModifierKeys.list(productId),
      savePlace: (id, place) => apiClient.patch(assignmentPath(productId, id), { json: place }),
      families: [productModifierKeys.list(productId)],
    }),
  );

export const modifierBundleQuery = (productId: Id) =>
  queryOptions({
    queryKey: ['product-modifier-bundle', productId],
    queryFn: productId
      ? ({ signal }) =>
          apiClient
            .get(productPath(productId, 'modifier-bundle'), { signal })
            .json<ModifierBundle>()
      : skipToken,
    staleTime: BUNDLE_FRESH_MS,
  });

/** What the terminal offers with a product. Changes of the catalogue reach it within five minutes. */
export const useProductModifierBundle = (productId: Id, enabled: boolean) =>
  useQuery({ ...modifierBundleQuery(productId), enabled });
