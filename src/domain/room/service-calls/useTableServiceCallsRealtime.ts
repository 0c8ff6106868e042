import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { queryClient, shouldRetryQuery } from '@/core/cache/queryClient';
import {
  useCurrentBranchId,
  useCurrentUser,
  useCurrentUserStore,
} from '@/core/session/currentUserStore';
import { lookOnceBack } from '@/core/writes/lookLater';
import type { RealtimeSocket } from '@/domain/live/realtime/createRealtimeSocket';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { shareBinding } from '@/domain/live/realtime/shareBinding';
import { joinTenantRoom } from '@/domain/live/realtime/socket';
import { incomingCallsStore } from './incomingCallsStore';
import {
  CALLS_EVERYBODY,
  clearsIncoming,
  readServiceCallEvent,
  ringsForMe,
  type ServiceCallEvent,
} from './serviceCallEvents';
import { fetchCalls, tableServiceCallKeys } from './serviceCallQueries';

/** Lets guests' calls ring here, and their list follow. Any number of screens may call it. */
export function useTableServiceCallsRealtime(enabled: boolean) {
  const client = useQueryClient();
  const tenantId = useCurrentUser()?.tenantId;
  const branchId = useCurrentBranchId();
  useEffect(() => {
    if (enabled && tenantId) return listen({ tenantId, branchId }, client);
  }, [enabled, tenantId, branchId, client]);
}

type Place = { tenantId: string; branchId: string | null };

const listen = shareBinding((socket: RealtimeSocket, place: Place, client: QueryClient) => {
  const readAgain = () => catchUp(client, tableServiceCallKeys.lists());
  const unlisten = listenToSocket(socket, {
    connect() {
      joinTenantRoom(place.tenantId);
      readAgain();
      if (place.branchId) void showMissed(client, place.branchId);
    },
    [REALTIME_EVENTS.TABLE_SERVICE_CALL](payload) {
      const event = readServiceCallEvent(payload);
      if (!event || !isOfThisBranch(event)) return;
      followCall(event);
      readAgain();
    },
  });
  return () => {
    unlisten();
    incomingCallsStore.clearAll();
  };
});

/** About a minute, with growing pauses: no other look at the service shows them. */
const READINGS = 6;

/** Guests who called before this device was there, or while it had no network, wait all the same. */
async function showMissed(client: QueryClient, branchId: string) {
  const known = incomingCallsStore.knownIds();
  const calls = await client
    .fetchQuery({
      queryKey: [...tableServiceCallKeys.all, 'missed', branchId],
      queryFn: ({ signal }) => fetchCalls(branchId, signal),
      retry: (count, error) => count < READINGS && shouldRetryQuery(0, error),
      staleTime: 0,
    })
    .catch(() => null);
  const { activeBranchId, user } = useCurrentUserStore.getState();
  if (!calls || activeBranchId !== branchId) return;
  const ringing = calls.map((call) => ({
    ...call,
    callId: call.id,
    branchId,
    tableId: null,
    assignedUserId: call.assignedUserId ?? null,
    // Better seen too early than never, where the service doesn't tell.
    escalationLevel: call.escalationLevel ?? CALLS_EVERYBODY,
  }));
  incomingCallsStore.catchUp({
    ringing: ringing.filter((call) => ringsForMe(call, user?.id)),
    waiting: calls.filter(({ status }) => !clearsIncoming(status)).map(({ id }) => id),
    known,
  });
}

/**
 * Somebody meant to answer it and couldn't. The next guest must not wait for that fault; this one is there again a little
 * later, also where only the request was lost and nothing connects anew.
 */
export function bringBackLater(callId: string) {
  incomingCallsStore.forget(callId);
  const { activeBranchId } = useCurrentUserStore.getState();
  lookOnceBack('missed calls', async () => {
    if (activeBranchId) await showMissed(queryClient, activeBranchId);
    return null;
  });
}

function isOfThisBranch({ branchId }: ServiceCallEvent) {
  const { activeBranchId } = useCurrentUserStore.getState();
  return !activeBranchId || branchId === activeBranchId;
}

function followCall(event: ServiceCallEvent) {
  const { user } = useCurrentUserStore.getState();
  if (ringsForMe(event, user?.id)) incomingCallsStore.upsert(event);
  else if (clearsIncoming(event.status)) incomingCallsStore.remove(event.callId);
}
