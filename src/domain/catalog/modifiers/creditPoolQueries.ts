/*
 * Reads and writes the credit pools of a product and the rules that give a pool other credits for
 * a variant. Pools are listed by product, variant rules by pool, and a missing id skips the
 * request. Writes to pools go through the shared record writes, while variant rules have their own
 * save and delete mutations, which refresh the rules of their pool after success.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { modifierBundleKeys, productModifierKeys } from '@/core/cache/queryKeys';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { recordWrites } from '@/core/writes/recordWrites';
import { productPath } from '../products/productPath';
import { refreshRules } from './refreshOffers';
import type { CreditPool, CreditPoolInput, PoolVariantRule, PoolVariantRuleInput } from './types';

type Id = string | null | undefined;

/**
 * Queries and writes must build their keys here, or a write would refresh an entry that no screen
 * reads.
 */
const creditPoolKeys = {
  list: (productId: Id) => ['credit-pools', productId],
  variantRules: (poolId: Id) => ['pool-variant-rules', poolId || ''],
} as const;

/**
 * Encodes each part on its own, so a slash inside an id can't split the path: 'a/b' with
 * 'variant-rules' gives credit-pools/a%2Fb/variant-rules.
 */
const poolPath = (id: string, ...parts: string[]) =>
  ['credit-pools', id, ...parts].map(encodeURIComponent).join('/');

const creditPoolsQuery = (productId: Id) =>
  queryOptions({
    queryKey: creditPoolKeys.list(productId),
    queryFn: productId
      ? ({ signal }) =>
          apiClient.get(productPath(productId, 'credit-pools'), { signal }).json<CreditPool[]>()
      : skipToken,
  });

export const useCreditPools = (productId: Id, enabled = true) =>
  useQuery({ ...creditPoolsQuery(productId), enabled });

export const creditPoolWrites = (productId: string) =>
  recordWrites<CreditPool, CreditPoolInput>({
    path: productPath(productId, 'credit-pools'),
    ownPath: 'credit-pools',
    list: creditPoolsQuery(productId),
    knownBy: ['name'],
    // Assigned groups carry the credits of their pool.
    families: [
      creditPoolKeys.list(productId),
      productModifierKeys.list(productId),
      modifierBundleKeys.detail(productId),
    ],
  });

const variantRulesQuery = (poolId: Id) =>
  queryOptions({
    queryKey: creditPoolKeys.variantRules(poolId),
    queryFn: poolId
      ? ({ signal }) =>
          apiClient.get(poolPath(poolId, 'variant-rules'), { signal }).json<PoolVariantRule[]>()
      : skipToken,
  });

export const usePoolVariantRules = (poolId: Id, enabled = true) =>
  useQuery({ ...variantRulesQuery(poolId), enabled });

const saveRuleMutation = (poolId: string) =>
  mutationOptions({
    // Sending twice does no harm, as a second save for the same variant replaces the first and
    // doesn't add a rule.
    mutationFn: (rule: PoolVariantRuleInput) =>
      sendAgainIfInDoubt(() =>
        apiClient.post(poolPath(poolId, 'variant-rules'), { json: rule }).json<PoolVariantRule>(),
      ),
    onSuccess: refreshRules(poolId, creditPoolKeys.variantRules(poolId)),
  });

/** Replaces the variant's earlier rule. */
export const useUpsertPoolVariantRule = (poolId: string) => useMutation(saveRuleMutation(poolId));

const deleteRuleMutation = (poolId: string) =>
  mutationOptions({
    // Takes the id of the rule. The pool's id serves only to refresh the list afterwards.
    mutationFn: (id: string) => deleteRecord(`credit-pool-variant-rules/${encodeURIComponent(id)}`),
    onSuccess: refreshRules(poolId, creditPoolKeys.variantRules(poolId)),
  });

export const useDeletePoolVariantRule = (poolId: string) => useMutation(deleteRuleMutation(poolId));
