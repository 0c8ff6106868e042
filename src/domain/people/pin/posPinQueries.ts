/*
 * Reads whether a person has a code for the till, and sets or clears it. The signed-in user's
 * status and that of a given person are separate queries with separate keys, so both writes mark
 * the two as stale afterwards.
 */
import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { useIsAuthenticated } from '@/core/session/currentUserStore';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { userPath } from '../userQueries';

/**
 * Applies to the own status only. Mounting reads it again regardless, so this minute only spares
 * reads with other causes, such as the app coming back into focus.
 */
const STATUS_FRESH_MS = 60_000;

/** Nobody can read a code, only whether there is one. */
type PosPinStatus = { hasPosPin: boolean };

const ownStatusQuery = queryOptions({
  queryKey: ['pos-pin-status'],
  queryFn: ({ signal }) => apiClient.get('pos/pin-status', { signal }).json<PosPinStatus>(),
  staleTime: STATUS_FRESH_MS,
  refetchOnMount: 'always',
});

/**
 * The request waits until somebody is signed in.
 */
export const usePosPinStatus = () => useQuery({ ...ownStatusQuery, enabled: useIsAuthenticated() });

const userStatusQuery = (userId: string) =>
  queryOptions({
    queryKey: ['user-pos-pin-status', userId],
    queryFn: ({ signal }) =>
      apiClient.get(userPath(userId, 'pin-status'), { signal }).json<PosPinStatus>(),
    refetchOnMount: 'always',
  });

/**
 * An empty id keeps the query idle even when enabled is true, as there is no person to ask about.
 */
export const useUserPosPinStatus = (userId: string, enabled = true) =>
  useQuery({ ...userStatusQuery(userId), enabled: enabled && userId !== '' });

const setPinMutation = mutationOptions({
  // The request is passed as a function so that it can be sent a second time.
  mutationFn: ({ userId, pin }: { userId: string; pin: string }) =>
    sendAgainIfInDoubt(() => apiClient.post(userPath(userId, 'pin'), { json: { pin } })),
  // The refresh is not awaited, so saving counts as finished without waiting for the new status.
  // Clearing returns its refresh and stays pending until that is through.
  onSuccess(_answer, { userId }, _before, { client }) {
    void refreshStatus(client, userId);
  },
  // The cache would hold on to the code for a while.
  gcTime: 0,
});

export const useSetUserPosPin = () => useMutation(setPinMutation);

const clearPinMutation = mutationOptions({
  mutationFn: ({ userId }: { userId: string }) =>
    sendAgainIfInDoubt(() => apiClient.post(userPath(userId, 'pin/clear'))),
  onSuccess: (_answer, { userId }, _before, { client }) => refreshStatus(client, userId),
});

export const useClearUserPosPin = () => useMutation(clearPinMutation);

/** The person may be the signed-in user. */
const refreshStatus = (client: QueryClient, userId: string) =>
  Promise.all([
    client.invalidateQueries({ queryKey: userStatusQuery(userId).queryKey }),
    client.invalidateQueries({ queryKey: ownStatusQuery.queryKey }),
  ]);
