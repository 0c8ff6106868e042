/*
 * Reads, saves and deletes the rules by which an assignment differs for single variants. Both
 * mutations end in `refreshRules`, which refreshes this assignment's rules and then the cached
 * bundles that contain it, so the terminal follows.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { refreshRules } from './refreshOffers';
import type { VariantRule, VariantRuleInput } from './types';

type Id = string | null | undefined;

/**
 * Null and undefined end in the same key, so a missing id has one cache entry and not two.
 */
const rulesKey = (pmgId: Id) => ['pmg-variant-rules', pmgId || ''];

const rulesPath = (pmgId: string) =>
  `product-modifier-groups/${encodeURIComponent(pmgId)}/variant-rules`;

const variantRulesQuery = (pmgId: Id) =>
  queryOptions({
    queryKey: rulesKey(pmgId),
    queryFn: pmgId
      ? ({ signal }) => apiClient.get(rulesPath(pmgId), { signal }).json<VariantRule[]>()
      : skipToken,
  });

/** What an assignment does differently for each variant. */
export const useVariantRules = (pmgId: Id, enabled = true) =>
  useQuery({ ...variantRulesQuery(pmgId), enabled });

const saveMutation = (pmgId: string) =>
  mutationOptions({
    // The request is passed as a function, so that a repeat sends a new one. A second arrival does
    // no harm, since saving replaces the variant's rule and adds none.
    mutationFn: (rule: VariantRuleInput) =>
      sendAgainIfInDoubt(() =>
        apiClient.post(rulesPath(pmgId), { json: rule }).json<VariantRule>(),
      ),
    onSuccess: refreshRules(pmgId, rulesKey(pmgId)),
  });

/** Replaces the variant's earlier rule. */
export const useUpsertVariantRule = (pmgId: string) => useMutation(saveMutation(pmgId));

const deleteMutation = (pmgId: string) =>
  mutationOptions({
    // The rule is addressed by its own id, while the refresh goes by the assignment's.
    mutationFn: (id: string) =>
      deleteRecord(`product-variant-modifier-group-rules/${encodeURIComponent(id)}`),
    onSuccess: refreshRules(pmgId, rulesKey(pmgId)),
  });

export const useDeleteVariantRule = (pmgId: string) => useMutation(deleteMutation(pmgId));
