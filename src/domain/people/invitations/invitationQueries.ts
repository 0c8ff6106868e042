/*
 * Lists, creates, revokes and resends team invitations, and previews one by its code. The
 * mutations share one handler that refreshes the invitation queries whether they succeed or fail.
 * Creation is the involved path: it works against the latest page, looks for an open invitation
 * after a conflict, and tells people when an earlier attempt left a different invitation behind.
 */
import {
  infiniteQueryOptions,
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useInfiniteQuery,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { findInPages, loadsOn } from '@/core/cache/pages';
import { invitationKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { createOnce, formOf } from '@/core/writes/createOnce';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { holdsFields } from '@/core/writes/holdsFields';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { readRows } from '@/core/writes/readRows';
import { takeStep } from '@/core/writes/takeStep';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { useCreation } from '@/core/writes/useCreation';
import { LIST_PAGE_LIMIT } from '@/ui';
import type { InvitationInput, TeamInvitation } from './invitation';
import { invitationStatus } from './invitationStatus';

const INVITATIONS_FRESH_MS = 30_000;
/**
 * The preview asks the server only for a code of exactly this length, counted after trimming: "
 * ab12cd34 " is sent as "AB12CD34", while seven characters send nothing.
 */
const CODE_LENGTH = 8;

/**
 * Encoding keeps an id with a slash or a question mark within its own path segment.
 */
const invitationPath = (id: string, action?: string) =>
  `invitations/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

const fetchInvitations = (page: number, signal?: AbortSignal) =>
  apiClient
    .get('invitations', { searchParams: { page, limit: LIST_PAGE_LIMIT }, signal })
    .json<PagedList<TeamInvitation>>();

const invitationsQuery = infiniteQueryOptions({
  queryKey: invitationKeys.list(),
  ...loadsOn(fetchInvitations),
  staleTime: INVITATIONS_FRESH_MS,
});

/** The latest first. */
export const useTeamInvitations = () => useInfiniteQuery(invitationsQuery);

/** Also after a refusal: somebody may have joined or been turned away meanwhile. */
const onSettled = (
  _answer: unknown,
  _error: unknown,
  _input: unknown,
  _before: unknown,
  { client }: { client: QueryClient },
) => refresh(client, invitationKeys.all);

/**
 * The first page alone, cached apart from the paged list. Its key starts with
 * `invitationKeys.all`, the same key that the mutations refresh.
 */
const latestInvitations = queryOptions({
  queryKey: [...invitationKeys.all, 'latest'],
  queryFn: ({ signal }) => fetchInvitations(1, signal),
  staleTime: INVITATIONS_FRESH_MS,
});

/**
 * The duration is left out, so an open invitation for the same person, role and branch counts as a
 * match even if it runs for another length of time.
 */
type Invited = Omit<InvitationInput, 'expiresInHours'>;

/** Whoever has lost a code invites again, and the server refuses: the code in force is what they need. */
const findOpenInvitation = async (invited: Invited, error: unknown) =>
  httpStatusOf(error) === 409
    ? findInPages(
        (page) => fetchInvitations(page),
        (one) => isOpen(one) && isFor(one, invited),
      )
    : null;

/**
 * Goes by the status first and the dates after it, so an invitation past its expiry isn't open
 * even if nobody revoked it.
 */
const isOpen = (invitation: TeamInvitation) => invitationStatus(invitation) === 'PENDING';

/**
 * A branch that was left out is compared as an explicit null, the value for an invitation without
 * one.
 */
const isFor = (invitation: TeamInvitation, invited: Invited) =>
  holdsFields(invitation, { ...invited, branchId: invited.branchId ?? null });

/** It had no answer, and people have corrected its address or role since: both let somebody in. */
const tellOfFirst = (client: QueryClient, { id, email }: TeamInvitation) =>
  tellOfDouble({
    title: `Hay otra invitación para ${email}`,
    description: 'Es la que quedó sin respuesta: sí salió. Anulala si era un error.',
    // The id alone won't do: an invitation that was revoked, accepted or has expired may still be
    // listed, and needs no warning.
    isThere: async () =>
      (await readRows(latestInvitations)).some((one) => one.id === id && isOpen(one)),
    families: [invitationKeys.all],
    takeBack: {
      label: 'Anular',
      async run() {
        // Awaited before the refresh, so that the lists are read again after the deletion. If it
        // throws, the success title isn't returned.
        await deleteRecord(invitationPath(id));
        refresh(client, invitationKeys.all);
        return { title: 'Invitación anulada' };
      },
    },
  });

const createMutation = mutationOptions({
  // `expiresInHours` is split off here: it goes into the request body, but takes no part in
  // recognising an invitation.
  mutationFn: ({ expiresInHours, ...invitation }: InvitationInput, { client, meta }) =>
    createOnce<TeamInvitation, Invited>({
      client,
      list: latestInvitations,
      input: invitation,
      // Somebody can be invited into several roles and branches.
      knownBy: ['email', 'roleId', 'branchId'],
      create: (patience) =>
        takeStep({
          send: () =>
            apiClient
              .post('invitations', { json: { ...invitation, expiresInHours }, ...patience })
              .json<TeamInvitation>(),
          // Gives an invitation only after a 409, when an open one with the same email, role and
          // branch is found in the pages. Other failures yield null without a search.
          read: (failure) => findOpenInvitation(invitation, failure),
        }),
      form: formOf(meta),
      // `left` is what an earlier attempt created. If it still fits the form, it serves as the
      // result. If the address, role or branch was changed since, people are told of it and null
      // says that it can't stand in for the new one.
      async change(left) {
        if (isFor(left, invitation)) return left;
        tellOfFirst(client, left);
        return null;
      },
    }),
  onSettled,
});

export const useCreateTeamInvitation = () => useCreation(createMutation);

const revokeMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(invitationPath(id)),
  onSettled,
});

export const useRevokeTeamInvitation = () => useMutation(revokeMutation);

const resendMutation = mutationOptions({
  // At worst the person gets the same mail twice.
  mutationFn: (id: string) =>
    sendAgainIfInDoubt(() => apiClient.post(invitationPath(id, 'resend'))),
  onSettled,
});

export const useResendTeamInvitation = () => useMutation(resendMutation);

/* The rest of what the service offers here. No screen uses it yet. */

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
