import { keepPreviousData, queryOptions, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import type { PagedList } from '@/core/cache/pagedList';
import { promotionKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import { LIST_PAGE_LIMIT } from '@/ui';
import type { Promotion, PromotionInput } from './promotion';

const PROMOTIONS_FRESH_MS = 30_000;

const promotionsQuery = (filters: { limit?: number } = {}) =>
  queryOptions({
    queryKey: promotionKeys.list(filters),
    queryFn: ({ signal }) =>
      apiClient
        .get('promotions', { searchParams: listParams(filters), signal })
        .json<PagedList<Promotion>>(),
    staleTime: PROMOTIONS_FRESH_MS,
    placeholderData: keepPreviousData,
  });

const listedPromotions = promotionsQuery({ limit: LIST_PAGE_LIMIT });

export const usePromotions = ({ enabled = true } = {}) =>
  useQuery({ ...listedPromotions, enabled });

/** A deleted promotion stays on the list, switched off. */
export const promotionWrites = recordWrites<Promotion, PromotionInput>({
  path: 'promotions',
  list: listedPromotions,
  knownBy: ['name'],
  families: [promotionKeys.all],
});
