/*
 * Reads the service calls of one branch and changes them by two actions, acknowledge and resolve.
 * Both actions are built by callAction and mark the cached lists as stale once the server has
 * answered, so that a list on screen is fetched again.
 */
import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { ServiceCallStatus } from './serviceCallEvents';

/**
 * A list on screen is also read again every 30 seconds, whether or not anything else has marked it
 * as stale.
 */
const REFRESH_MS = 30_000;

export type ServiceCall = {
  id: string;
  tableCode: string;
  kind: string;
  status: ServiceCallStatus;
  note: string | null;
  createdAt: string;
};

export const tableServiceCallKeys = {
  all: ['table-service-call'],
  // The beginning of every list key: invalidating it reaches the lists of all branches, so an
  // action needn't know the branch of its call.
  lists: () => ['table-service-call', 'list'],
  list: (locationId: string) => ['table-service-call', 'list', locationId],
} as const;

/**
 * Without a branch, skipToken keeps the query from fetching, even when enabled is true.
 */
const serviceCallsQuery = (locationId: string | null | undefined) =>
  queryOptions({
    queryKey: tableServiceCallKeys.list(locationId ?? ''),
    queryFn: locationId
      ? ({ signal }) =>
          apiClient
            .get('table-service-calls', { searchParams: { locationId }, signal })
            .json<ServiceCall[]>()
      : skipToken,
    refetchInterval: REFRESH_MS,
  });

/** What the guests of a branch have asked for. */
export const useTableServiceCalls = (
  locationId: string | null | undefined,
  { enabled = true } = {},
) => useQuery({ ...serviceCallsQuery(locationId), enabled });

const callAction = (action: 'acknowledge' | 'resolve') =>
  mutationOptions({
    // The id is encoded so that a character such as a slash can't change the path.
    mutationFn: (id: string) =>
      apiClient.post(`table-service-calls/${encodeURIComponent(id)}/${action}`).json<unknown>(),
    // Returning the promise would keep the mutation pending until the lists were read again.
    onSuccess(_answer, _id, _before, { client }) {
      // Nobody waits for it: the call is answered.
      void client.invalidateQueries({ queryKey: tableServiceCallKeys.lists() });
    },
  });

const acknowledgeMutation = callAction('acknowledge');

/** Tells the guest and the colleagues that somebody is on the way. */
export const useAcknowledgeServiceCall = () => useMutation(acknowledgeMutation);

const resolveMutation = callAction('resolve');

export const useResolveServiceCall = () => useMutation(resolveMutation);
