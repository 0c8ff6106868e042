/*
 * Loads all pages of products as one list and keeps it fresh for five minutes.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { listParams } from '@/core/cache/listParams';
import { fetchAllPages } from '@/core/cache/pagedList';
import { productKeys } from '@/core/cache/queryKeys';

type Product = { id: string; name: string };

/**
 * The filters are part of the key, so each choice is cached apart; "all" marks the complete list.
 */
const allProductsQuery = (filters: { isActive?: boolean }) =>
  queryOptions({
    queryKey: productKeys.list({ ...filters, all: true }),
    queryFn: ({ signal }) => fetchAllPages<Product>('products', listParams(filters), signal),
    staleTime: 5 * 60_000,
  });

export const useAllProducts = (filters: { isActive?: boolean } = {}) =>
  useQuery(allProductsQuery(filters));
