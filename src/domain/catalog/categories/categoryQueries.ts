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
import { collectPages } from '@/core/cache/pages';
import { categoryKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { compareByPlace } from '@/core/text/collation';
import { refreshIfInDoubt } from '@/core/writes/inDoubt';
import { recordWrites } from '@/core/writes/recordWrites';
import { takeStep } from '@/core/writes/takeStep';
import type { Category, CategoryInput } from './types';

const CATEGORIES_FRESH_MS = 10 * 60_000;

const categoryPath = (id: string, ...parts: string[]) =>
  ['categories', id, ...parts].map(encodeURIComponent).join('/');

/** The hidden ones, too: their products stay on sale, and somebody has to make them. */
export const categoriesQuery = queryOptions({
  queryKey: categoryKeys.list(),
  queryFn: ({ signal }) => loadCategories({}, signal),
  staleTime: CATEGORIES_FRESH_MS,
});

/** For what becomes of the dishes, whether or not anybody sees their category. */
export const useAllCategories = ({ enabled = true, staysOpen = false } = {}) =>
  useQuery({
    ...categoriesQuery,
    enabled,
    refetchInterval: staysOpen && CATEGORIES_FRESH_MS,
  });

const activeOnes = (categories: readonly Category[]) =>
  categories.filter(({ isActive }) => isActive !== false);

/** The active ones, as the terminal offers them. */
export const useCategories = () => useQuery({ ...categoriesQuery, select: activeOnes });

const manageableCategoriesQuery = (params: Record<string, string> = {}) =>
  queryOptions({
    queryKey: categoryKeys.manage(params),
    queryFn: ({ signal }) => loadCategories(params, signal),
  });

/** Whether all of these were deleted by this moment. While nobody can tell, they weren't. */
export async function areDeleted(ids: readonly string[]): Promise<boolean> {
  if (ids.length === 0) return false;
  const left = await loadCategories({}).catch(() => null);
  return left !== null && !left.some(({ id }) => ids.includes(id));
}

type Manageable = {
  search?: string;
  /** Lists the deleted ones, which can be restored. */
  deleted?: boolean;
};

/** Active and inactive ones. */
export const useManageableCategories = ({ search, deleted }: Manageable = {}) => {
  const filters = listParams({ search: search?.trim(), deleted: deleted || null });
  return useQuery(manageableCategoriesQuery(filters));
};

async function loadCategories(filters: Record<string, string>, signal?: AbortSignal) {
  const { items } = await collectPages((page, limit) =>
    apiClient
      .get('categories', { searchParams: { ...filters, limit, page }, signal })
      .json<PagedList<Category>>(),
  );
  return items.sort(compareByPlace);
}

const listedQuery = manageableCategoriesQuery();

export const categoryWrites = recordWrites<Category, CategoryInput>({
  path: 'categories',
  list: listedQuery,
  knownBy: ['name'],
  families: [categoryKeys.all],
});

const restoreMutation = mutationOptions({
  mutationFn: (id: string, { client }) =>
    takeStep({
      send: () => apiClient.patch(categoryPath(id, 'restore')).json<Category>(),
      // After a refusal it is no proof that the category is listed: a colleague may have restored it.
      isEcho: () => false,
      read: async () => (await readNow(client, listedQuery)).find((category) => category.id === id),
    }),
  onSuccess: refreshOnSuccess(categoryKeys.all),
  onError: refreshIfInDoubt(categoryKeys.all),
});

export const useRestoreCategory = () => useMutation(restoreMutation);

const orderMutation = reorderMutation<Category>({
  list: categoryKeys.manage(),
  savePlace: (id, place) => apiClient.patch(categoryPath(id), { json: place }),
  families: [categoryKeys.all],
});

export const useReorderCategories = () => useMutation(orderMutation);

/* The rest of what the service offers here. No screen uses it yet. */

const categoryQuery = (id: string | null | undefined) =>
  queryOptions({
    queryKey: categoryKeys.detail(id),
    queryFn: id
      ? ({ signal }) => apiClient.get(categoryPath(id), { signal }).json<Category>()
      : skipToken,
    staleTime: CATEGORIES_FRESH_MS,
  });

export const useCategory = (id: string | null | undefined) => useQuery(categoryQuery(id));
