/*
 * Keeps a station printing while the hook is mounted, station mode is on and a tenant is known.
 * The effect starts one listener and hands its teardown to React, so a change of mode or tenant
 * stops the old one first. Socket events, a return to the foreground and the start itself all lead
 * to the same drain.
 */
import { useEffect } from 'react';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { getSocket, joinTenantRoom } from '@/domain/live/realtime/socket';
import { REALTIME_EVENTS } from '@/domain/orders/labels/eventNames';
import { appState } from '@/platform/appState';
import { runDrainOnce } from './drainRunner';
import { keepStationAlive } from './keepStationAlive';
import { resetListenerStatus, setListenerPhase, setSocketConnected } from './listenerStatus';
import { useStationMode } from './stationMode';

/** An order is announced before all its print jobs exist. */
const SECOND_LOOK_MS = 1500;

/** Prints whatever arrives for this device, for as long as it is a station. */
export function usePrintListener() {
  const { enabled, hydrated } = useStationMode();
  const tenantId = useCurrentUser()?.tenantId;
  const isStation = enabled && hydrated;
  useEffect(() => {
    if (isStation && tenantId) return listen(tenantId);
    resetListenerStatus();
  }, [isStation, tenantId]);
}

function listen(tenantId: string): () => void {
  let secondLook: ReturnType<typeof setTimeout> | undefined;
  const drain = () => void runDrainOnce();
  const drainTwice = () => {
    drain();
    // A burst of events drains at each one but leaves a single second look, 1500 ms after the
    // last.
    clearTimeout(secondLook);
    secondLook = setTimeout(drain, SECOND_LOOK_MS);
  };

  setListenerPhase('listening');
  const unlisten = listenToSocket(getSocket(), {
    connect() {
      joinTenantRoom(tenantId);
      setSocketConnected(true);
      // Events sent while the socket was down went unheard, so each connection looks at the queue
      // again.
      drain();
    },
    disconnect: () => setSocketConnected(false),
    [REALTIME_EVENTS.NEW_ONLINE_ORDER]: drainTwice,
    [REALTIME_EVENTS.ONLINE_ORDER_UPDATED]: drainTwice,
  });
  const letGo = keepStationAlive();
  const unsubscribe = appState.subscribe((isActive) => isActive && drain());
  drain();

  return () => {
    unlisten();
    letGo();
    unsubscribe();
    clearTimeout(secondLook);
    setSocketConnected(false);
    setListenerPhase('off');
  };
}
