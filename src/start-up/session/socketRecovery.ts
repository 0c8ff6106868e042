import { refreshAccessToken } from '@/core/api/apiClient';
import { steadyNow } from '@/core/dates/deviceClock';
import { tokenStore } from '@/core/session/tokenStore';
import {
  connectSocket,
  getSocket,
  hasSocket,
  setupSocketErrorHandlers,
  updateSocketToken,
} from '@/domain/live/realtime/socket';
import {
  createSocketRecoveryManager,
  type SocketRecovery,
  startForegroundSocketRecovery,
} from '@/domain/live/realtime/socketRecovery';
import { endBusinessSession } from './endBusinessSession';

/** A service that refuses even its newest tokens would be asked for more without a pause. */
const RENEWAL_PAUSE_MS = 30_000;

let stopRecovery: (() => void) | undefined;
let renewedAt = Number.NEGATIVE_INFINITY;

/** Brings the live link back after a refused token, and when the app or the network returns. */
export function startSocketRecovery() {
  stopRecovery?.();
  const manager = createSocketRecoveryManager(recoverSocket);
  setupSocketErrorHandlers(manager.trigger);
  const stopWatching = startForegroundSocketRecovery({
    // Where no socket exists, none is missing.
    isSocketConnected: () => !hasSocket() || getSocket().connected,
    onRecoverNeeded() {
      if (tokenStore.getAccessToken()) connectSocket();
    },
  });
  stopRecovery = () => {
    manager.dispose();
    stopWatching();
  };
}

async function recoverSocket(): Promise<SocketRecovery> {
  if (steadyNow() - renewedAt < RENEWAL_PAUSE_MS) return 'transient';
  const result = await refreshAccessToken();
  if (result.status === 'refreshed') {
    renewedAt = steadyNow();
    updateSocketToken(result.accessToken);
    connectSocket();
  }
  if (result.status === 'auth-failed') void endBusinessSession();
  return result.status;
}
