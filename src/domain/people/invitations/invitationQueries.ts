import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { invitationKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { keepBranchFor } from '@/core/session/changeBranch';
import { createOnce } from '@/core/writes/createOnce';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { sendAgainIfUnanswered } from '@/core/writes/sendAgainIfUnanswered';
import type { InvitationInput, TeamInvitation } from './invitation';

const INVITATIONS_FRESH_MS = 30_000;
const CODE_LENGTH = 8;

const invitationPath = (id: string, action?: string) =>
  `invitations/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

const invitationsQuery = (page: number, limit: number) =>
  queryOptions({
    queryKey: invitationKeys.list({ page, limit }),
    queryFn: ({ signal }) =>
      apiClient
        .get('invitations', { searchParams: { page, limit }, signal })
        .json<PagedList<TeamInvitation>>(),
    staleTime: INVITATIONS_FRESH_MS,
  });

export const useTeamInvitations = (page = 1, limit = 20) => useQuery(invitationsQuery(page, limit));

/** Also after a refusal: somebody may have joined or been turned away meanwhile. */
const onSettled = (
  _answer: unknown,
  _error: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) => refresh(client, invitationKeys.all);

const createMutation = mutationOptions({
  mutationFn: ({ expiresInHours, ...invitation }: InvitationInput, { client }) =>
    keepBranchFor(
      createOnce<TeamInvitation, Omit<InvitationInput, 'expiresInHours'>>({
        client,
        list: invitationsQuery(1, 100),
        input: invitation,
        // Somebody can be invited into several roles and branches.
        knownBy: ['email', 'roleId', 'branchId'],
        create: () =>
          apiClient.post('invitations', { json: { ...invitation, expiresInHours } }).json(),
        // It can't be changed. People see until when it is good.
        change: async (left) => left,
      }),
    ),
  onSettled,
});

export const useCreateTeamInvitation = () => useMutation(createMutation);

const revokeMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(invitationPath(id)),
  onSettled,
});

export const useRevokeTeamInvitation = () => useMutation(revokeMutation);

const resendMutation = mutationOptions({
  // At worst the person gets the same mail twice.
  mutationFn: (id: string) =>
    sendAgainIfUnanswered(() => apiClient.post(invitationPath(id, 'resend'))),
  onSettled,
});

export const useResendTeamInvitation = () => useMutation(resendMutation);

const previewQuery = (code: string) =>
  queryOptions({
    queryKey: ['invitation-preview', code],
    queryFn:
      code.length === CODE_LENGTH
        ? ({ signal }) =>
            apiClient
              .get(`invitations/preview/${encodeURIComponent(code)}`, { signal })
              .json<unknown>()
        : skipToken,
    retry: false,
    staleTime: INVITATIONS_FRESH_MS,
  });

/** What a code would lead to, before somebody redeems it. */
export const useInvitationPreview = (code: string) =>
  useQuery(previewQuery(code.trim().toUpperCase()));
