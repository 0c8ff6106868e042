import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { promotionCodeKeys } from '@/core/cache/queryKeys';
import { recordWrites } from '@/core/writes/recordWrites';

export type PromotionCodeInput = {
  promotionId: string;
  /** In capitals. */
  code: string;
  /** Null: as often as people like. */
  maxUses: number | null;
  maxUsesPerCustomer: number | null;
  validFrom: string | null;
  validTo: string | null;
  isActive: boolean;
};

/** With a code, a promotion waits until it is typed at the sale. */
export type PromotionCode = PromotionCodeInput & {
  id: string;
  /** How often it was used. */
  currentUses: number;
};

/** Those of every promotion. */
const promotionCodesQuery = queryOptions({
  queryKey: promotionCodeKeys.list(),
  queryFn: ({ signal }) => apiClient.get('promotion-codes', { signal }).json<PromotionCode[]>(),
  staleTime: 60_000,
});

export const usePromotionCodes = ({ enabled = true } = {}) =>
  useQuery({ ...promotionCodesQuery, enabled });

const { create, remove } = recordWrites<PromotionCode, PromotionCodeInput>({
  path: 'promotion-codes',
  list: promotionCodesQuery,
  knownBy: ['promotionId', 'code'],
  families: [promotionCodeKeys.all],
});

export const useCreatePromotionCode = () => useMutation(create);

export const useDeletePromotionCode = () => useMutation(remove);
