/*
 * Ties the events of the socket to the cached orders and tills for as long as a branch and a
 * tenant are known. Order events go to `followOrders`; new web orders go to `awaitWebSales`, which
 * reports through the same `orders.hear`. A new link or a newly opened till also gives refused
 * sales another try.
 */
import { focusManager, type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { orderKeys, sessionKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { getSocket, joinPosRoom, joinTenantRoom } from '@/domain/live/realtime/socket';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { tryRefused } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { rememberActiveTill } from '@/domain/till/activeTill';
import { tellOfClosedTill } from '@/domain/till/closings';
import { awaitWebSales } from './awaitWebSales';
import { followOrders } from './followOrders';

/** Keeps orders, tables and tills in step with the other devices, whatever screen is open. */
export function usePosRealtime() {
  const client = useQueryClient();
  const branchId = useCurrentBranchId();
  const tenantId = useCurrentUser()?.tenantId;
  const tillId = useSessionStore(({ activeSession }) => activeSession?.id);
  // The handlers keep the values they were bound with, so a change of branch, tenant or till takes
  // all of them down and binds anew.
  useEffect(() => {
    if (branchId && tenantId) return bind(client, { tenantId, branchId, tillId });
  }, [client, branchId, tenantId, tillId]);
}

type Place = { tenantId: string; branchId: string; tillId: string | undefined };

function bind(client: QueryClient, { tenantId, branchId, tillId }: Place) {
  const orders = followOrders(client);
  const webSales = awaitWebSales(client, branchId, orders.hear);
  const unlisten = listenToSocket(getSocket(), {
    // Runs on every connection, as a new link belongs to no room yet.
    connect() {
      joinPosRoom({ tenantId, ...(tillId && { posSessionId: tillId }) });
      joinTenantRoom(tenantId);
      // Events that were sent while the link was down are lost.
      catchUp(client, orderKeys.details());
      catchUp(client, sessionKeys.all);
      orders.hear();
      tryRefused();
    },
    [REALTIME_EVENTS.ORDER_CREATED]: orders.hear,
    [REALTIME_EVENTS.ORDER_UPDATED]: orders.hear,
    [REALTIME_EVENTS.NEW_ONLINE_ORDER]: webSales.hear,
    [REALTIME_EVENTS.KDS_ORDER_INCOMING]: orders.hear,
    [REALTIME_EVENTS.KDS_ORDER_READY]: orders.hear,
    [REALTIME_EVENTS.KDS_ORDER_REMOVED]: orders.hear,
    // Sales refused for want of a till may go through now.
    [REALTIME_EVENTS.POS_SESSION_OPENED]() {
      refresh(client, sessionKeys.all);
      tryRefused();
    },
    async [REALTIME_EVENTS.POS_SESSION_CLOSED](payload) {
      const { sessionId } = (payload ?? {}) as { sessionId?: unknown };
      // `tillId` is checked first: without a till here, an event without an id would otherwise
      // match, undefined being equal to undefined.
      if (tillId && sessionId === tillId) {
        tellOfClosedTill(client, tillId);
        // Awaited, so that the read below starts after the till is forgotten and its answer
        // stands.
        await rememberActiveTill(client, branchId, null);
      }
      refresh(client, sessionKeys.all);
    },
  });
  const stopFocus = focusManager.subscribe((isInSight) => {
    if (isInSight) orders.lookAgain();
  });
  return () => {
    // The sources of news stop before what they feed.
    stopFocus();
    unlisten();
    orders.stop();
    webSales.stop();
  };
}
