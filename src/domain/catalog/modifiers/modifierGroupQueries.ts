/*
 * Reads modifier groups as a searchable list or one by one, and writes them. The list is gathered
 * from all its pages into one array. Each set of filters has its own cache entry, and the
 * unfiltered one is also the list that the writes work with.
 */
import { keepPreviousData, queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import { modifierBundleKeys, modifierGroupKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import { useCreation } from '@/core/writes/useCreation';
import type { ModifierGroup, ModifierGroupInput } from './types';

const groupPath = (id: string) => `modifier-groups/${encodeURIComponent(id)}`;

export const modifierGroupsQuery = (params: Record<string, string> = {}) =>
  queryOptions({
    queryKey: modifierGroupKeys.list(params),
    // The filters belong to the key as well, so two searches never share an entry.
    queryFn: ({ signal }) => loadGroups(params, signal),
    placeholderData: keepPreviousData,
  });

/** They stay while the next search loads. */
export const useModifierGroups = ({ search = '' } = {}) =>
  useQuery(modifierGroupsQuery(listParams({ search: search.trim() })));

/**
 * Each page is requested with the same filters and signal, so a cancelled search stops the
 * remaining pages too. Callers get a plain array without page details.
 */
async function loadGroups(filters: Record<string, string>, signal: AbortSignal) {
  const { items } = await collectPages((page, limit) =>
    apiClient
      .get('modifier-groups', { searchParams: { ...filters, limit, page }, signal })
      .json<PagedList<ModifierGroup>>(),
  );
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

/**
 * Bundles contain groups, so their whole family is refreshed along with the lists and details of
 * groups.
 */
export const modifierGroupWrites = recordWrites<ModifierGroup, ModifierGroupInput>({
  path: 'modifier-groups',
  list: modifierGroupsQuery(),
  knownBy: ['name'],
  families: [modifierGroupKeys.all, modifierBundleKeys.all],
});

export const useCreateModifierGroup = () => useCreation(modifierGroupWrites.create);
