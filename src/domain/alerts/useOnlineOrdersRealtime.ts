import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { orderKeys, tableKeys } from '@/core/cache/queryKeys';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUser, useCurrentUserStore } from '@/core/session/currentUserStore';
import type { RealtimeSocket } from '@/domain/live/realtime/createRealtimeSocket';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { shareBinding } from '@/domain/live/realtime/shareBinding';
import { joinTenantRoom } from '@/domain/live/realtime/socket';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import {
  isWholeOnlineOrder,
  listedOrderOf,
  showOnlineOrder,
} from '@/domain/orders/online/showOnlineOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { announceOnlineOrder } from './announceOnlineOrder';

/** Announces online orders and keeps them up to date. Any number of screens may call it. */
export function useOnlineOrdersRealtime(enabled = true) {
  const client = useQueryClient();
  const tenantId = useCurrentUser()?.tenantId;
  useEffect(() => {
    if (enabled && tenantId) return listen(tenantId, client);
  }, [enabled, tenantId, client]);
}

const listen = shareBinding((socket: RealtimeSocket, tenantId: string, client: QueryClient) => {
  // An open order, too: its customer may add to it until it is accepted.
  const readAgain = () => catchUp(client, ooKeys.all);
  return listenToSocket(socket, {
    connect() {
      joinTenantRoom(tenantId);
      readAgain();
    },
    [REALTIME_EVENTS.NEW_ONLINE_ORDER](payload) {
      if (isOfOtherBranch(payload)) return;
      announceOnlineOrder((payload as { id?: unknown } | null | undefined)?.id);
      readAgain();
    },
    [REALTIME_EVENTS.ONLINE_ORDER_UPDATED](payload) {
      if (isPaidOtherwise(client, payload)) readSalesAgain(client);
      const isShown = isWholeOnlineOrder(payload) && showOnlineOrder(client, payload);
      // One that no list has may be new here. Those of other branches would have all lists read all day.
      if (!isShown && !isOfOtherBranch(payload)) readAgain();
    },
    [REALTIME_EVENTS.ONLINE_ORDER_REVERSED](payload) {
      if (isOfOtherBranch(payload)) return;
      addToast({
        title: 'Pago de un pedido online revertido',
        description: 'Revisá el pedido antes de prepararlo o entregarlo.',
        color: 'danger',
      });
      readAgain();
      readSalesAgain(client);
    },
  });
});

/** Whether a guest has paid on the web since, or got that back: its sale may not tell. */
function isPaidOtherwise(client: QueryClient, payload: unknown): boolean {
  const { convertedToPosOrderId: saleId, paymentStatus } = (payload ?? {}) as Partial<OnlineOrder>;
  const known = saleId && paymentStatus && listedOrderOf(client, saleId);
  return known ? known.paymentStatus !== paymentStatus : false;
}

/** What they owe stands on their own pages, and at their tables. */
function readSalesAgain(client: QueryClient) {
  catchUp(client, orderKeys.all);
  catchUp(client, tableKeys.allOpenOrders());
}

function isOfOtherBranch(payload: unknown): boolean {
  const { activeBranchId } = useCurrentUserStore.getState();
  const { branchId } = (payload ?? {}) as { branchId?: unknown };
  return Boolean(activeBranchId && branchId && branchId !== activeBranchId);
}
