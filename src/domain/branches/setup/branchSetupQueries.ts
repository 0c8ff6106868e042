/*
 * Reads how far a branch's set-up has come and declares it finished. Both requests answer with the
 * same status, so the answer to the completion goes straight into the cache entry that the reading
 * hook watches, without another read.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { onboardingKeys } from '@/core/cache/queryKeys';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import type { BranchSetupStatus } from './branchSetupSteps';

const STATUS_FRESH_MS = 30_000;

/**
 * Encoding keeps an id within its own path segment: "a/b" becomes "a%2Fb".
 */
const setupPath = (branchId: string, action: string) =>
  `onboarding/branches/${encodeURIComponent(branchId)}/${action}`;

/**
 * Without a branch id, skipToken keeps the query from fetching, even where the caller leaves it
 * enabled.
 */
const setupStatusQuery = (branchId: string | null | undefined) =>
  queryOptions({
    queryKey: onboardingKeys.setupStatus(branchId),
    queryFn: branchId
      ? ({ signal }) =>
          apiClient.get(setupPath(branchId, 'setup-status'), { signal }).json<BranchSetupStatus>()
      : skipToken,
    staleTime: STATUS_FRESH_MS,
  });

export const useBranchSetupStatus = (branchId: string | null | undefined, enabled = true) =>
  useQuery({ ...setupStatusQuery(branchId), enabled });

const completeSetupMutation = mutationOptions({
  mutationFn: (branchId: string) =>
    sendAgainIfInDoubt(() =>
      apiClient.post(setupPath(branchId, 'setup-complete')).json<BranchSetupStatus>(),
    ),
  // The mutation stays pending until this is through, so whoever awaits it finds the new status in
  // the cache.
  async onSuccess(status, _branchId, _before, { client }) {
    const { queryKey } = setupStatusQuery(status.branchId);
    // A read on its way would bring back the unfinished set-up.
    await client.cancelQueries({ queryKey });
    client.setQueryData(queryKey, status);
  },
});

export const useCompleteBranchSetup = () => useMutation(completeSetupMutation);

/* The rest of what the service offers here. No screen uses it yet. */

const joinMutation = mutationOptions({
  mutationFn: (body: Record<string, unknown>) =>
    apiClient.post('onboarding/join-with-code', { json: body }).json<unknown>(),
  onSuccess(_answer, _body, _before, { client }) {
    // Not awaited: joining counts as done before these are read again.
    void client.invalidateQueries({ queryKey: ['auth', 'me'] });
    void client.invalidateQueries({ queryKey: ['workspaces'] });
  },
});

export const useJoinWithCode = () => useMutation(joinMutation);
