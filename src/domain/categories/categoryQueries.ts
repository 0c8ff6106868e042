/*
 * Reads and writes the categories of the menu. There are two kinds of list, each under its own
 * key: the active ones that the terminal offers, and those that people manage, with a search or
 * the deleted ones. Both go through loadCategories, which unwraps one page. Creating, changing,
 * deleting, restoring and reordering all name categoryKeys.all for the refresh, so a change made
 * in one list also reaches the other and the details.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { categoryKeys } from '@/core/cache/queryKeys';
import { readAgainIfUnanswered } from '@/core/cache/readAgainIfUnanswered';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import type { Category, CategoryInput } from './types';

const CATEGORIES_FRESH_MS = 10 * 60_000;
/**
 * Text, because loadCategories takes its search parameters as strings. It is part of the key of
 * the managed lists too, so reads and reordering must share it.
 */
const FIRST_HUNDRED = { limit: '100' };

/**
 * Each part is encoded by itself, so a slash within an id can't open another path: 'a/b' with
 * 'restore' gives categories/a%2Fb/restore.
 */
const categoryPath = (id: string, ...parts: string[]) =>
  ['categories', id, ...parts].map(encodeURIComponent).join('/');

const activeCategoriesQuery = queryOptions({
  queryKey: categoryKeys.list(),
  queryFn: ({ signal }) => loadCategories({ ...FIRST_HUNDRED, isActive: 'true' }, signal),
  staleTime: CATEGORIES_FRESH_MS,
});

/** The active ones, as the terminal offers them. */
export const useCategories = () => useQuery(activeCategoriesQuery);

const manageableCategoriesQuery = (params: Record<string, string>) =>
  queryOptions({
    queryKey: categoryKeys.manage(params),
    queryFn: async ({ signal }) => {
      const categories = await loadCategories(params, signal);
      // Sorts in place, which is harmless for an array just parsed from the answer. Places 3, 1, 2
      // come out as 1, 2, 3, and equal ones keep the order of the service.
      return categories.sort((a, b) => a.sortOrder - b.sortOrder);
    },
  });

type Manageable = {
  search?: string;
  /** Lists the deleted ones, which can be restored. */
  deleted?: boolean;
};

/** Active and inactive ones. */
export const useManageableCategories = ({ search, deleted }: Manageable = {}) => {
  // The search is trimmed before it enters the key, so 'pan ' and 'pan' share one entry. A false
  // `deleted` is turned into null.
  const filters = listParams({ search: search?.trim(), deleted: deleted || null });
  return useQuery(manageableCategoriesQuery({ ...FIRST_HUNDRED, ...filters }));
};

async function loadCategories(searchParams: Record<string, string>, signal: AbortSignal) {
  const { items } = await apiClient
    .get('categories', { searchParams, signal })
    .json<PagedList<Category>>();
  return items;
}

const categoryQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: categoryKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(categoryPath(id), { signal }).json<Category>()
      : skipToken,
    staleTime: CATEGORIES_FRESH_MS,
  });

export const useCategory = (id: string | null | undefined) => useQuery(categoryQuery(id));

const refreshCategories = refreshOnSuccess(categoryKeys.all);

/**
 * A POST without an answer may still have created the category, hence the second handler, which
 * the other writes here do without.
 */
const createMutation = mutationOptions({
  mutationFn: (category: CategoryInput) =>
    apiClient.post('categories', { json: category }).json<Category>(),
  onSuccess: refreshCategories,
  onError: readAgainIfUnanswered(categoryKeys.all),
});

export const useCreateCategory = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: Partial<CategoryInput> }) =>
    apiClient.patch(categoryPath(id), { json: input }).json<Category>(),
  onSuccess: refreshCategories,
});

export const useUpdateCategory = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.delete(categoryPath(id)),
  onSuccess: refreshCategories,
});

/** A deleted category can be restored. */
export const useDeleteCategory = () => useMutation(deleteMutation);

const restoreMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.patch(categoryPath(id, 'restore')).json<Category>(),
  onSuccess: refreshCategories,
});

export const useRestoreCategory = () => useMutation(restoreMutation);

/**
 * Works on the managed list that is read with FIRST_HUNDRED alone, without a search or the deleted
 * ones. Each place is saved by a PATCH of one category.
 */
const orderMutation = reorderMutation<Category>({
  list: categoryKeys.manage(FIRST_HUNDRED),
  savePlace: (id, place) => apiClient.patch(categoryPath(id), { json: place }),
  families: [categoryKeys.all],
});

export const useReorderCategories = () => useMutation(orderMutation);
