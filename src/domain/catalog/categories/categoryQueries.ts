import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages, type PagedList } from '@/core/cache/pagedList';
import { categoryKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { reorderMutation } from '@/core/cache/reorderMutation';
import { isUnanswered } from '@/core/errors/httpStatus';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { holdsFields } from '@/core/writes/holdsFields';
import type { Category, CategoryInput } from './types';

const CATEGORIES_FRESH_MS = 10 * 60_000;
const FIRST_HUNDRED = { limit: '100' };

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
      return categories.sort((a, b) => a.sortOrder - b.sortOrder);
    },
  });

/**
 * Of these categories the ones that are still active at this moment. While nobody can tell, all are.
 */
export async function activeCategoryIds(ids: readonly string[]): Promise<string[]> {
  if (ids.length === 0) return [];
  const active = await fetchAllPages<Category>('categories', { isActive: 'true' }).catch(
    () => null,
  );
  if (!active || active.truncated) return [...ids];
  return ids.filter((id) => active.items.some((category) => category.id === id));
}

type Manageable = {
  search?: string;
  /** Lists the deleted ones, which can be restored. */
  deleted?: boolean;
};

/** Active and inactive ones. */
export const useManageableCategories = ({ search, deleted }: Manageable = {}) => {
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

const listedQuery = manageableCategoriesQuery(FIRST_HUNDRED);
const deletedQuery = manageableCategoriesQuery({ ...FIRST_HUNDRED, deleted: 'true' });

/** Looks for what a write without an answer would have left behind. */
async function findNow(
  client: QueryClient,
  query: typeof listedQuery,
  isMeant: (category: Category) => boolean,
) {
  const categories = await client.fetchQuery({ ...query, staleTime: 0, retry: false });
  return categories.find(isMeant) ?? null;
}

const createMutation = mutationOptions({
  mutationFn(category: CategoryInput, { client }) {
    const known = client.getQueryData(listedQuery.queryKey);
    const isNew = ({ id }: Category) => known?.every((one) => one.id !== id) ?? false;
    return doneDespiteError(apiClient.post('categories', { json: category }).json<Category>(), () =>
      findNow(client, listedQuery, (one) => isNew(one) && holdsFields(one, category)),
    );
  },
  onSuccess: refreshCategories,
});

export const useCreateCategory = () => useMutation(createMutation);

const updateMutation = mutationOptions({
  mutationFn: ({ id, input }: { id: string; input: Partial<CategoryInput> }) =>
    doneDespiteError(
      apiClient.patch(categoryPath(id), { json: input }).json<Category>(),
      async () => {
        const category = await apiClient.get(categoryPath(id)).json<Category>();
        return holdsFields(category, input) ? category : null;
      },
    ),
  onSuccess: refreshCategories,
});

export const useUpdateCategory = () => useMutation(updateMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string, { client }) =>
    doneDespiteError<unknown>(apiClient.delete(categoryPath(id)), () =>
      findNow(client, deletedQuery, (category) => category.id === id),
    ),
  onSuccess: refreshCategories,
});

/** A deleted category can be restored. */
export const useDeleteCategory = () => useMutation(deleteMutation);

const restoreMutation = mutationOptions({
  mutationFn: (id: string, { client }) =>
    doneDespiteError(
      apiClient.patch(categoryPath(id, 'restore')).json<Category>(),
      // Refused, it may be on the list all the same: a colleague was first, and the server says so.
      async (error) =>
        isUnanswered(error) ? findNow(client, listedQuery, (category) => category.id === id) : null,
    ),
  onSuccess: refreshCategories,
});

export const useRestoreCategory = () => useMutation(restoreMutation);

const orderMutation = reorderMutation<Category>({
  list: categoryKeys.manage(FIRST_HUNDRED),
  savePlace: (id, place) => apiClient.patch(categoryPath(id), { json: place }),
  families: [categoryKeys.all],
});

export const useReorderCategories = () => useMutation(orderMutation);
