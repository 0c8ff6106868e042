import {
  keepPreviousData,
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/api/deleteRecord';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { modifierGroupKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { createOnce } from '@/core/writes/createOnce';
import type { ModifierGroup, ModifierGroupInput } from './types';

const groupPath = (id: string) => `modifier-groups/${encodeURIComponent(id)}`;

const ALL = { limit: '100' };

const modifierGroupsQuery = (params: Record<string, string>) =>
  queryOptions({
    queryKey: modifierGroupKeys.list(params),
    queryFn: ({ signal }) => loadGroups(params, signal),
    placeholderData: keepPreviousData,
  });

/** The first hundred. They stay while the next search loads. */
export const useModifierGroups = ({ search = '' } = {}) =>
  useQuery(modifierGroupsQuery({ ...ALL, ...listParams({ search: search.trim() }) }));

async function loadGroups(searchParams: Record<string, string>, signal: AbortSignal) {
  const { items } = await apiClient
    .get('modifier-groups', { searchParams, signal })
    .json<PagedList<ModifierGroup>>();
  return items;
}

const modifierGroupQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: modifierGroupKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(groupPath(id), { signal }).json<ModifierGroup>()
      : skipToken,
  });

export const useModifierGroup = (id: string | null | undefined) => useQuery(modifierGroupQuery(id));

const update = (id: string, input: Partial<ModifierGroupInput>) =>
  apiClient.patch(groupPath(id), { json: input }).json<ModifierGroup>();

const createMutation = mutationOptions({
  mutationFn: (group: ModifierGroupInput, { client }) =>
    createOnce<ModifierGroup>({
      client,
      list: modifierGroupKeys.list(ALL),
      fields: { name: group.name },
      create: () => apiClient.post('modifier-groups', { json: group }).json(),
      change: (id) => update(id, group),
    }),
  onSuccess: refreshOnSuccess(modifierGroupKeys.all),
});

export const useCreateModifierGroup = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: Partial<ModifierGroupInput> }) =>
    update(id, input),
  onSuccess: refreshOnSuccess(modifierGroupKeys.all),
});

export const useUpdateModifierGroup = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(groupPath(id)),
  onSuccess: refreshOnSuccess(modifierGroupKeys.all),
});

/** Takes its options along, and takes it from every product. */
export const useDeleteModifierGroup = () => useMutation(deleteMutation);
