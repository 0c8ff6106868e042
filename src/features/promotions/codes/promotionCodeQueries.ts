/*
 * Reads and writes coupon codes through one shared list. The writes are built on the same query
 * that the readers use, and it holds the codes of all promotions, so a reader has to pick out its
 * own.
 */
import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { promotionCodeKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';
import type { PromotionCode, PromotionCodeInput } from './promotionCode';

/** Those of every promotion. */
const promotionCodesQuery = queryOptions({
  queryKey: promotionCodeKeys.list(),
  // With the signal, a request that nobody waits for any more can be aborted.
  queryFn: ({ signal }) => apiClient.get('promotion-codes', { signal }).json<PromotionCode[]>(),
  staleTime: 60_000,
});

export const usePromotionCodes = () => useQuery(promotionCodesQuery);

const { create, remove } = recordWrites<PromotionCode, PromotionCodeInput>({
  path: 'promotion-codes',
  list: promotionCodesQuery,
  knownBy: ['promotionId', 'code'],
  families: [promotionCodeKeys.all],
});

export const useCreatePromotionCode = () => useMutation(create);

export const useDeletePromotionCode = () => useMutation(remove);
