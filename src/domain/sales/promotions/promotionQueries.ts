/*
 * Reads the promotions through one cached query, and hands that same query to the writes, so both
 * work on a single list.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import { promotionKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import type { Promotion, PromotionInput } from './promotion';

const PROMOTIONS_FRESH_MS = 30_000;

const promotionsQuery = queryOptions({
  queryKey: promotionKeys.list(),
  // Every page request gets the query's signal, so cancelling the query also aborts the page being
  // fetched.
  queryFn: ({ signal }) =>
    collectPages((page, limit) =>
      apiClient
        .get('promotions', { searchParams: { limit, page }, signal })
        .json<PagedList<Promotion>>(),
    ),
  staleTime: PROMOTIONS_FRESH_MS,
});

/**
 * With `enabled` false it fetches nothing by itself, but still returns a list that is already
 * cached.
 */
export const usePromotions = ({ enabled = true } = {}) => useQuery({ ...promotionsQuery, enabled });

/** A deleted promotion stays on the list, switched off. */
export const promotionWrites = recordWrites<Promotion, PromotionInput>({
  path: 'promotions',
  list: promotionsQuery,
  knownBy: ['name'],
  families: [promotionKeys.all],
});
