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

/**
 * An order is announced before all its print jobs exist: the server makes some, and the device that took it
 * sends the others once it has read the order. So each event is followed by a look every second.
 */
const LOOKS = 5;
const PAUSE_MS = 1000;

let station: (LivingStation & { tenantId: string }) | null = null;
let branchId: string | null = null;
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
  const { user, activeBranchId } = useCurrentUserStore.getState();
  // The printers are those of a branch, which is known only after the sign-in.
  const tenantId = enabled && hydrated && user && activeBranchId ? user.tenantId : null;
  const isElsewhere = activeBranchId !== branchId;
  branchId = activeBranchId;
  if (tenantId === (station?.tenantId ?? null)) {
    if (station && isElsewhere) void runDrainOnce();
    return;
  }
  station?.end();
  station = tenantId ? { tenantId, ...listen(tenantId) } : null;
  if (!station) resetListenerStatus();
}

function listen(tenantId: string): LivingStation {
  const drain = () => void runDrainOnce();
  let looksLeft = 0;
  let nextLook: ReturnType<typeof setTimeout> | undefined;
  function look() {
    nextLook = undefined;
    if (looksLeft === 0) return;
    looksLeft -= 1;
    drain();
    nextLook = setTimeout(look, PAUSE_MS);
  }
  const lookOften = () => {
    looksLeft = LOOKS;
    if (!nextLook) look();
  };

  setListenerPhase('listening');
  const unlisten = listenToSocket(getSocket(), {
    connect() {
      joinTenantRoom(tenantId);
      setSocketConnected(true);
      drain();
    },
    disconnect: () => setSocketConnected(false),
    [REALTIME_EVENTS.NEW_ONLINE_ORDER]: lookOften,
    [REALTIME_EVENTS.ONLINE_ORDER_UPDATED]: lookOften,
    [REALTIME_EVENTS.ORDER_CREATED]: lookOften,
    [REALTIME_EVENTS.ORDER_UPDATED]: lookOften,
    [REALTIME_EVENTS.KDS_ORDER_INCOMING]: lookOften,
  });
  const living = keepStationAlive();
  const unsubscribe = appState.subscribe((isActive) => isActive && drain());
  drain();
  void import('../print-jobs/reportPaper').then(({ reportLeftPapers }) => reportLeftPapers());

  return {
    ...living,
    end() {
      unlisten();
      living.end();
      unsubscribe();
      clearTimeout(nextLook);
      setSocketConnected(false);
      setListenerPhase('off');
    },
  };
}
