/*
 * Binds the signed-in user's place to the realtime socket and turns its events into stale marks on
 * cached queries. The hook supplies the tenant, branch and till, and binds anew whenever one of
 * them changes. Order events share one coalesced refresh of the order lists and tables, while till
 * events mark the sessions directly.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { REALTIME_EVENTS } from '@/domain/orders/labels/eventNames';
import { patchOrderDetailFromList } from '@/domain/orders/orderQueries';
import { rememberActiveTill } from '@/domain/till/activeTill';
import { useSessionStore } from '@/domain/till/sessionStore';
import { coalesce } from './coalesce';
import { listenToSocket } from './listenToSocket';
import { getSocket, joinPosRoom, joinTenantRoom } from './socket';

/** Keeps orders, tables and tills in step with the other devices, whatever screen is open. */
export function usePosRealtime() {
  const client = useQueryClient();
  const branchId = useCurrentBranchId();
  const tenantId = useCurrentUser()?.tenantId;
  const tillId = useSessionStore(({ activeSession }) => activeSession?.id);
  useEffect(() => {
    // Without a branch or a tenant nothing is bound. Otherwise the effect hands back the cleanup
    // of bind, so the old listeners go before new ones come.
    if (branchId && tenantId) return bind(client, { tenantId, branchId, tillId });
  }, [client, branchId, tenantId, tillId]);
}

type Place = { tenantId: string; branchId: string; tillId: string | undefined };

function bind(client: QueryClient, { tenantId, branchId, tillId }: Place) {
  const invalidate = (queryKey: readonly unknown[]) => void client.invalidateQueries({ queryKey });
  const refresh = coalesce(() => {
    invalidate(orderKeys.lists());
    invalidate(tableKeys.all);
  });
  const unlisten = listenToSocket(getSocket(), {
    connect() {
      // Without an open till the spread adds nothing, so the key is absent rather than undefined.
      joinPosRoom({ tenantId, ...(tillId && { posSessionId: tillId }) });
      joinTenantRoom(tenantId);
      // Whatever happened in the meantime was missed.
      invalidate(orderKeys.details());
      refresh.request();
    },
    [REALTIME_EVENTS.ORDER_CREATED]: refresh.request,
    [REALTIME_EVENTS.ORDER_UPDATED](order) {
      // The payload comes from outside and is unchecked, so only one with a text id is patched
      // into the cached detail. The lists are refreshed either way.
      if (hasId(order)) patchOrderDetailFromList(client, order);
      refresh.request();
    },
    [REALTIME_EVENTS.KDS_ORDER_INCOMING]: refresh.request,
    [REALTIME_EVENTS.KDS_ORDER_READY]: refresh.request,
    [REALTIME_EVENTS.KDS_ORDER_REMOVED]: refresh.request,
    [REALTIME_EVENTS.POS_SESSION_OPENED]: () => invalidate(sessionKeys.all),
    async [REALTIME_EVENTS.POS_SESSION_CLOSED](payload) {
      const { sessionId } = (payload ?? {}) as { sessionId?: unknown };
      // Only the end of this device's own till clears the remembered one. It is awaited first, so
      // that the sessions are read again after the till has been forgotten.
      if (tillId && sessionId === tillId) await rememberActiveTill(client, branchId, null);
      invalidate(sessionKeys.all);
    },
  });
  // Listening stops first, so no late event can request a refresh after the pending one is
  // cancelled.
  return () => {
    unlisten();
    refresh.cancel();
  };
}

const hasId = (value: unknown): value is { id: string } =>
  typeof (value as { id?: unknown } | null | undefined)?.id === 'string';
