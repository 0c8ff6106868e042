/*
 * Reads the user's open sign-ins and closes one of them or all the others. Both writes refresh the
 * list under the same query key, so the page needs no refetch of its own.
 */
import { mutationOptions, queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { leaveOpen } from '@/core/errors/failedWrite';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { refreshIfInDoubt } from '@/core/writes/inDoubt';
import type { SignInSession } from './signInSessions';

const mySessionsQuery = queryOptions({
  queryKey: ['my-sessions'],
  queryFn: ({ signal }) => apiClient.get('auth/sessions', { signal }).json<SignInSession[]>(),
  staleTime: 15_000,
});

export const useMySessions = () => useQuery(mySessionsQuery);

const revokeSessionMutation = mutationOptions({
  // Encoded, so that an id with a slash or a question mark stays one path segment.
  mutationFn: (id: string) => deleteRecord(`auth/sessions/${encodeURIComponent(id)}`),
  onSuccess: refreshOnSuccess(mySessionsQuery.queryKey),
});

export const useRevokeSession = () => useMutation(revokeSessionMutation);

const revokeOthersMutation = mutationOptions({
  mutationFn: () =>
    apiClient
      .post('auth/sessions/revoke-others')
      .json<{ revoked: number }>()
      .catch((error) => {
        // Throwing again keeps the promise rejected; a plain return would turn the failure into a
        // success and skip onError.
        throw leaveOpen(error);
      }),
  onSuccess: refreshOnSuccess(mySessionsQuery.queryKey),
  onError: refreshIfInDoubt(mySessionsQuery.queryKey),
});

export const useRevokeOtherSessions = () => useMutation(revokeOthersMutation);
