/*
 * Ties the cached orders and ready list of one station to the socket. Connecting joins the
 * station's room, and both the connect and the kitchen events end in the same catch-up of the two
 * queries. What an event carries is not used: it only says that something changed.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { kdsKeys } from '@/core/cache/queryKeys';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { getSocket, joinKdsRoom } from '@/domain/live/realtime/socket';

/** Shows what changes in the kitchen before the board asks for it, for as long as it shows a station. */
export function useKdsRealtime(screenId: string) {
  const client = useQueryClient();
  const tenantId = useCurrentUser()?.tenantId;
  useEffect(() => {
    if (!screenId || !tenantId) return;
    const readAgain = () => {
      catchUp(client, kdsKeys.orders(screenId));
      catchUp(client, kdsKeys.ready(screenId));
    };
    return listenToSocket(getSocket(), {
      connect() {
        // Joining belongs to the connect handler, so a socket that reconnects enters the room
        // again, and the reading after it picks up what was missed.
        joinKdsRoom({ tenantId, kdsScreenId: screenId });
        readAgain();
      },
      [REALTIME_EVENTS.ORDER_ITEM_STATUS]: readAgain,
      [REALTIME_EVENTS.KDS_ORDER_INCOMING]: readAgain,
      [REALTIME_EVENTS.KDS_ORDER_READY]: readAgain,
      [REALTIME_EVENTS.KDS_ORDER_REMOVED]: readAgain,
    });
  }, [client, screenId, tenantId]);
}
