import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { useCurrentUser, useCurrentUserStore } from '@/core/session/currentUserStore';
import type { RealtimeSocket } from '@/domain/live/realtime/createRealtimeSocket';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { shareBinding } from '@/domain/live/realtime/shareBinding';
import { joinTenantRoom } from '@/domain/live/realtime/socket';
import { incomingCallsStore } from './incomingCallsStore';
import {
  clearsIncoming,
  readServiceCallEvent,
  ringsForMe,
  type ServiceCallEvent,
} from './serviceCallEvents';
import { tableServiceCallKeys } from './serviceCallQueries';

/** Lets guests' calls ring here, and their list follow. Any number of screens may call it. */
export function useTableServiceCallsRealtime(enabled: boolean) {
  const client = useQueryClient();
  const tenantId = useCurrentUser()?.tenantId;
  useEffect(() => {
    if (enabled && tenantId) return listen(tenantId, client);
  }, [enabled, tenantId, client]);
}

const listen = shareBinding((socket: RealtimeSocket, tenantId: string, client: QueryClient) => {
  const readAgain = () => catchUp(client, tableServiceCallKeys.lists());
  const unlisten = listenToSocket(socket, {
    connect() {
      joinTenantRoom(tenantId);
      readAgain();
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

function isOfThisBranch({ branchId }: ServiceCallEvent) {
  const { activeBranchId } = useCurrentUserStore.getState();
  return !activeBranchId || branchId === activeBranchId;
}

function followCall(event: ServiceCallEvent) {
  const { user } = useCurrentUserStore.getState();
  if (ringsForMe(event, user?.id)) incomingCallsStore.upsert(event);
  else if (clearsIncoming(event.status)) incomingCallsStore.remove(event.callId);
}
