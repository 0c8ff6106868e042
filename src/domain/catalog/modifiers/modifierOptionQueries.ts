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
import { modifierOptionKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { createOnce } from '@/core/writes/createOnce';
import type { ModifierOption, ModifierOptionInput } from './types';

const optionPath = (groupId: string, ...id: string[]) =>
  ['modifier-groups', groupId, 'options', ...id].map(encodeURIComponent).join('/');

const modifierOptionsQuery = (groupId: string | null | undefined) =>
  queryOptions({
    queryKey: modifierOptionKeys.list(groupId),
    queryFn: groupId ? ({ signal }) => loadOptions(groupId, signal) : skipToken,
  });

/** The first hundred of a group. */
export const useModifierOptions = (groupId: string | null | undefined) =>
  useQuery(modifierOptionsQuery(groupId));

async function loadOptions(groupId: string, signal: AbortSignal) {
  const { items } = await apiClient
    .get(optionPath(groupId), { searchParams: { limit: 100 }, signal })
    .json<PagedList<ModifierOption>>();
  return items.sort((a, b) => a.sortOrder - b.sortOrder);
}

const update = (groupId: string, id: string, input: Partial<ModifierOptionInput>) =>
  apiClient.patch(optionPath(groupId, id), { json: input }).json<ModifierOption>();

const createMutation = (groupId: string) =>
  mutationOptions({
    mutationFn: (option: ModifierOptionInput, { client }) =>
      createOnce<ModifierOption>({
        client,
        list: modifierOptionKeys.list(groupId),
        fields: { name: option.name },
        create: () => apiClient.post(optionPath(groupId), { json: option }).json(),
        change: (id) => update(groupId, id, option),
      }),
    onSuccess: refreshOnSuccess(modifierOptionKeys.list(groupId)),
  });

export const useCreateModifierOption = (groupId: string) => useMutation(createMutation(groupId));

const updateMutation = (groupId: string) =>
  mutationOptions({
    mutationFn: ({ id, input }: { id: string; input: Partial<ModifierOptionInput> }) =>
      update(groupId, id, input),
    onSuccess: refreshOnSuccess(modifierOptionKeys.list(groupId)),
  });

export const useUpdateModifierOption = (groupId: string) => useMutation(updateMutation(groupId));

const deleteMutation = (groupId: string) =>
  mutationOptions({
    mutationFn: (id: string) => deleteRecord(optionPath(groupId, id)),
    onSuccess: refreshOnSuccess(modifierOptionKeys.list(groupId)),
  });

export const useDeleteModifierOption = (groupId: string) => useMutation(deleteMutation(groupId));

export const useReorderModifierOptions = (groupId: string) =>
  useMutation(
    reorderMutation<ModifierOption>({
      list: modifierOptionKeys.list(groupId),
      savePlace: (id, place) => apiClient.patch(optionPath(groupId, id), { json: place }),
      families: [modifierOptionKeys.list(groupId)],
    }),
  );
