/*
 * Reads the options of one modifier group in their sort order, and creates, changes, removes and
 * reorders them. Reading and writing share the key of the group's list, so the list follows each
 * write. Record writes also refresh the offers in which the group appears.
 */
import { queryOptions, skipToken, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { modifierOptionKeys } from '@/core/cache/queryKeys';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { recordWrites } from '@/core/writes/recordWrites';
import { refreshOffers } from './refreshOffers';
import type { ModifierOption, ModifierOptionInput } from './types';

/**
 * Without an id it is the path of the list, with one that of a single option.
 */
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
  const path = optionPath(groupId);
  const { items } = await fetchAllPages<ModifierOption>(path, {}, signal, { atMost: 100 });
  // Sorted here, so the order on screen doesn't depend on the order of the answer.
  return items.sort((a, b) => a.sortOrder - b.sortOrder);
}

export const modifierOptionWrites = (groupId: string) =>
  recordWrites<ModifierOption, ModifierOptionInput>({
    path: optionPath(groupId),
    list: modifierOptionsQuery(groupId),
    knownBy: ['name'],
    families: [modifierOptionKeys.list(groupId)],
    // The families cover only the group's own list. Product offers hold copies of the options
    // under other keys and would otherwise show the old price or name.
    followUp: async ({ client }) => refreshOffers(client, groupId),
  });

export const useCreateModifierOption = (groupId: string) =>
  useMutation(modifierOptionWrites(groupId).create);

export const useReorderModifierOptions = (groupId: string) =>
  useMutation(
    reorderMutation<ModifierOption>({
      list: modifierOptionKeys.list(groupId),
      // Saves the place of one option with a request of its own.
      savePlace: (id, place) => apiClient.patch(optionPath(groupId, id), { json: place }),
      families: [modifierOptionKeys.list(groupId)],
    }),
  );
