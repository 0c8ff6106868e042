/*
 * Reads the open list of a branch's calls by polling, and sends the two answers staff can give:
 * that somebody is coming, and that it is done. Both answers go through one step that can send the
 * request and, given a failure, look at the list to see how the call stands. Each success then has
 * the cached lists read again.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { takeStep } from '@/core/writes/takeStep';
import type { ServiceCallStatus } from './serviceCallEvents';

const REFRESH_MS = 30_000;

export type ServiceCall = {
  id: string;
  tableCode: string;
  kind: string;
  status: ServiceCallStatus;
  note: string | null;
  createdAt: string;
  /** Whoever attends it. Not every service tells. */
  assignedUserId?: string | null;
  escalationLevel?: number;
};

export const tableServiceCallKeys = {
  all: ['table-service-call'],
  // The start of every list's key, so that refreshing it reaches the lists of all locations.
  lists: () => ['table-service-call', 'list'],
  list: (locationId: string) => ['table-service-call', 'list', locationId],
} as const;

/**
 * Without a location there is nothing to ask for: skipToken keeps the query from running, under a
 * key that ends in an empty string.
 */
const serviceCallsQuery = (locationId: string | null | undefined) =>
  queryOptions({
    queryKey: tableServiceCallKeys.list(locationId ?? ''),
    queryFn: locationId ? ({ signal }) => fetchCalls(locationId, signal) : skipToken,
    refetchInterval: REFRESH_MS,
  });

export const fetchCalls = (locationId: string, signal?: AbortSignal) =>
  apiClient
    .get('table-service-calls', { searchParams: { locationId }, signal })
    .json<ServiceCall[]>();

/** What the guests of a branch have asked for. */
export const useTableServiceCalls = (
  locationId: string | null | undefined,
  { enabled = true } = {},
) => useQuery({ ...serviceCallsQuery(locationId), enabled });

type Answer = { isByColleague: boolean; tableCode?: string };

const answerCall = (id: string, action: 'acknowledge' | 'resolve') =>
  takeStep<Answer>({
    async send() {
      await apiClient.post(`table-service-calls/${encodeURIComponent(id)}/${action}`).json();
      return { isByColleague: false };
    },
    async read(failure) {
      const { user, activeBranchId } = useCurrentUserStore.getState();
      const call = (await fetchCalls(activeBranchId ?? '')).find((one) => one.id === id);
      // A call that is gone from the list counts as answered. One still listed is left to resolve,
      // whereas for acknowledging it is left only until its status is "ACKNOWLEDGED".
      const isLeft = action === 'resolve' ? call : call && call.status !== 'ACKNOWLEDGED';
      if (isLeft) return null;
      // If the attendant is known, the ids decide. If not, the failure does: a request that may
      // have arrived counts as this user's own.
      const attendant = call?.assignedUserId;
      return {
        // Otherwise both would think that the other one goes to the table.
        isByColleague: attendant ? attendant !== user?.id : !mayBeDone(failure),
        tableCode: call?.tableCode,
      };
    },
  });

const acknowledgeMutation = mutationOptions({
  mutationFn: (id: string) => answerCall(id, 'acknowledge'),
  onSuccess(answer, _id, _before, { client }) {
    if (answer.isByColleague) tellOfColleague(answer);
    refresh(client, tableServiceCallKeys.lists());
  },
});

/**
 * The table is unknown if the call had already left the list when it was read.
 */
const tellOfColleague = ({ tableCode }: Answer) =>
  addToast({
    title: tableCode
      ? `Un colega ya atiende la mesa ${tableCode}`
      : 'Un colega ya atendió esta llamada',
    color: 'info',
  });

/** Tells the guest and the colleagues that somebody is on the way. */
export const useAcknowledgeServiceCall = () => useMutation(acknowledgeMutation);

const resolveMutation = mutationOptions({
  mutationFn: (id: string) => answerCall(id, 'resolve'),
  onSuccess: refreshOnSuccess(tableServiceCallKeys.lists()),
});

export const useResolveServiceCall = () => useMutation(resolveMutation);
