import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { listenToSocket } from '@/domain/live/realtime/listenToSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { getSocket, joinTenantRoom } from '@/domain/live/realtime/socket';
import { appState } from '@/platform/appState';
import { letGoOfAllPrinters } from '../transport/transportRegistry';
import { runDrainOnce } from './drainRunner';
import { keepStationAlive, type LivingStation } from './keepStationAlive';
import { resetListenerStatus, setListenerPhase, setSocketConnected } from './listenerStatus';
import { onStationModeChange, stationModeSnapshot } from './stationMode';

/** An order is announced before all its print jobs exist. */
const SECOND_LOOK_MS = 1500;

let station: (LivingStation & { tenantId: string }) | null = null;
let isFollowing = false;

/**
 * From now on, prints whatever arrives for this device while it is a station and somebody is signed in.
 * No screen holds it: the system takes them away with the app's card, and the station works on.
 * Needs the API and the user's tokens; may be called again.
 */
export function startPrintStation() {
  if (!isFollowing) {
    useCurrentUserStore.subscribe(follow);
    onStationModeChange(follow);
  }
  isFollowing = true;
  follow();
}

/**
 * For a message that woke the app. Once this resolves, the app's code is ended unless a screen needs it,
 * so it takes as long as the station has its service, or else until everything is printed.
 */
export async function wakePrintStation(): Promise<void> {
  startPrintStation();
  const woken = station;
  const drain = runDrainOnce();
  // The message is one of the few occasions at which the system allows a service in the background.
  const hasService = await woken?.serve();
  await drain;
  if (appState.isActive()) return;
  if (hasService) await woken?.hasEnded;
  await letGoOfAllPrinters();
}

function follow() {
  const { enabled, hydrated } = stationModeSnapshot();
  const { user } = useCurrentUserStore.getState();
  const tenantId = enabled && hydrated && user ? user.tenantId : null;
  if (tenantId === (station?.tenantId ?? null)) return;
  station?.end();
  station = tenantId ? { tenantId, ...listen(tenantId) } : null;
  if (!station) resetListenerStatus();
}

function listen(tenantId: string): LivingStation {
  let secondLook: ReturnType<typeof setTimeout> | undefined;
  const drain = () => void runDrainOnce();
  const drainTwice = () => {
    drain();
    clearTimeout(secondLook);
    secondLook = setTimeout(drain, SECOND_LOOK_MS);
  };

  setListenerPhase('listening');
  const unlisten = listenToSocket(getSocket(), {
    connect() {
      joinTenantRoom(tenantId);
      setSocketConnected(true);
      drain();
    },
    disconnect: () => setSocketConnected(false),
    [REALTIME_EVENTS.NEW_ONLINE_ORDER]: drainTwice,
    [REALTIME_EVENTS.ONLINE_ORDER_UPDATED]: drainTwice,
  });
  const living = keepStationAlive();
  const unsubscribe = appState.subscribe((isActive) => isActive && drain());
  drain();

  return {
    ...living,
    end() {
      unlisten();
      living.end();
      unsubscribe();
      clearTimeout(secondLook);
      setSocketConnected(false);
      setListenerPhase('off');
    },
  };
}
