/*
 * Keeps purchase orders current while a user with a tenant is signed in. The hook binds to the
 * shared socket in an effect, and the events it hears refresh the cached orders and raise a
 * notice.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUser } from '@/core/session/currentUserStore';
import type { RealtimeSocket } from '@/domain/live/realtime/createRealtimeSocket';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { shareBinding } from '@/domain/live/realtime/shareBinding';
import { joinTenantRoom } from '@/domain/live/realtime/socket';
import { poKeys } from './purchaseOrderQueries';

/** Announces each order that its supplier confirms. Any number of screens may call it. */
export function usePurchaseOrderRealtime() {
  const client = useQueryClient();
  const tenantId = useCurrentUser()?.tenantId;
  useEffect(() => {
    // What `listen` returns becomes the effect's cleanup, so a change of tenant ends the old
    // binding first.
    if (tenantId) return listen(tenantId, client);
  }, [tenantId, client]);
}

const listen = shareBinding((socket: RealtimeSocket, tenantId: string, client: QueryClient) =>
  listenToSocket(socket, {
    // Runs on a reconnect, too: confirmations missed meanwhile are not announced, but the refresh
    // brings them in.
    connect() {
      joinTenantRoom(tenantId);
      catchUp(client, poKeys.all);
    },
    [REALTIME_EVENTS.PURCHASE_ORDER_CONFIRMED](payload) {
      // Without a number the title still reads well, as `trim` drops the space left at its end.
      const { poNumber = '' } = (payload ?? {}) as { poNumber?: string };
      catchUp(client, poKeys.all);
      addToast({
        title: `El proveedor confirmó la orden ${poNumber}`.trim(),
        color: 'success',
      });
    },
  }),
);
