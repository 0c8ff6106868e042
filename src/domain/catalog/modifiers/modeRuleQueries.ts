/*
 * Reads, saves and deletes the rules by which one assignment differs in a dining mode. Every query
 * and refresh uses the key of that assignment, so a write reaches both the single list and the
 * combined reading of several assignments. Without an assignment id no request is sent.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQueries,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { refreshRules } from './refreshOffers';
import type { ModeRule, ModeRuleInput } from './types';

type Id = string | null | undefined;

/**
 * Null, undefined and an empty id share one key, under which nothing is fetched.
 */
const rulesKey = (pmgId: Id) => ['mode-rules', pmgId || ''];

const rulesPath = (pmgId: string) =>
  `product-modifier-groups/${encodeURIComponent(pmgId)}/mode-rules`;

const modeRulesQuery = (pmgId: Id) =>
  queryOptions({
    queryKey: rulesKey(pmgId),
    queryFn: pmgId
      ? ({ signal }) => apiClient.get(rulesPath(pmgId), { signal }).json<ModeRule[]>()
      : skipToken,
  });

/** What an assignment does differently in each dining mode. */
export const useModeRules = (pmgId: Id, enabled = true) =>
  useQuery({ ...modeRulesQuery(pmgId), enabled });

const saveMutation = (pmgId: string) =>
  mutationOptions({
    // A repeated save ends in the same single rule for the mode, which is what allows sending it
    // again.
    mutationFn: (rule: ModeRuleInput) =>
      sendAgainIfInDoubt(() => apiClient.post(rulesPath(pmgId), { json: rule }).json<ModeRule>()),
    onSuccess: refreshRules(pmgId, rulesKey(pmgId)),
  });

/** Replaces the mode's earlier rule. */
export const useUpsertModeRule = (pmgId: string) => useMutation(saveMutation(pmgId));

const deleteMutation = (pmgId: string) =>
  mutationOptions({
    mutationFn: (id: string) =>
      deleteRecord(`product-modifier-group-mode-rules/${encodeURIComponent(id)}`),
    onSuccess: refreshRules(pmgId, rulesKey(pmgId)),
  });

export const useDeleteModeRule = (pmgId: string) => useMutation(deleteMutation(pmgId));

/* The rest of what the service offers here. No screen uses it yet. */

/** By assignment, those that have loaded. */
export const useModeRulesForGroups = (pmgIds: readonly string[], enabled = true) =>
  useQueries({
    queries: pmgIds.map((pmgId) => ({ ...modeRulesQuery(pmgId), enabled })),
    // With ids a and b of which only b has loaded, the map holds b alone. A missing entry
    // therefore means not loaded, while an empty list means that there are no rules.
    combine: (lists) =>
      new Map(
        pmgIds.flatMap((pmgId, index) => {
          const rules = lists[index]?.data;
          return rules ? [[pmgId, rules] as const] : [];
        }),
      ),
  });
