import { queryOptions } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList, WholeList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { categoryKeys, menuKeys, productKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { showProducts } from './showProducts';
import type { Product } from './types';

const FRESH_MS = 30_000;

type Search = { search: string; limit: number; isActive?: true };

/** The service knows them by name and by code. The lists of all, which may be older, take them over. */
export async function findProducts(search: Search, signal?: AbortSignal): Promise<Product[]> {
  const { activeBranchId } = useCurrentUserStore.getState();
  const { items } = await apiClient
    .get('products', { searchParams: listParams(search), signal })
    .json<PagedList<Product>>();
  // What the branch before has run out of says nothing of this one.
  if (useCurrentUserStore.getState().activeBranchId !== activeBranchId) return items;
  // The menu in force would leave a new one out, and its category, which says where it prints, may be new as well. Both
  // are read as seldom as a long list of products.
  if (areNews(items)) refresh(queryClient, menuKeys.list(), categoryKeys.list());
  showProducts(queryClient, items);
  return items;
}

export const foundProductsQuery = (branchId: string | null, search: Search) =>
  queryOptions({
    queryKey: ['searched-products', branchId, search],
    queryFn: ({ signal }) => findProducts(search, signal),
    staleTime: FRESH_MS,
  });

function areNews(found: readonly Product[]) {
  const onSale = productKeys.list({ isActive: true, all: true });
  const known = queryClient.getQueryData<WholeList<Product>>(onSale)?.items;
  return (
    known !== undefined &&
    found.some((one) => one.isActive !== false && !known.some(({ id }) => id === one.id))
  );
}
