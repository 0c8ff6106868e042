import { queryOptions } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { showProducts } from './showProducts';
import type { Product } from './types';

const FRESH_MS = 30_000;

type Search = { search: string; limit: number; isActive?: true };

/** The service knows them by name and by code. The lists of all, which may be older, take them over. */
export async function findProducts(search: Search, signal?: AbortSignal): Promise<Product[]> {
  const { items } = await apiClient
    .get('products', { searchParams: listParams(search), signal })
    .json<PagedList<Product>>();
  showProducts(queryClient, items);
  return items;
}

export const foundProductsQuery = (branchId: string | null, search: Search) =>
  queryOptions({
    queryKey: ['searched-products', branchId, search],
    queryFn: ({ signal }) => findProducts(search, signal),
    staleTime: FRESH_MS,
  });
