import { refreshAccessToken } from '@/core/api/apiClient';
import { tokenStore } from '@/core/session/tokenStore';
import {
  connectSocket,
  createSocketRecoveryManager,
  isSocketConnected,
  type SocketRecovery,
  setupSocketErrorHandlers,
  startForegroundSocketRecovery,
  updateSocketToken,
} from '../services';
import { endBusinessSession } from './endBusinessSession';

let stopRecovery: (() => void) | undefined;

/** Brings the live link back after a refused token, and when the app or the network returns. */
export function startSocketRecovery() {
  stopRecovery?.();
  const manager = createSocketRecoveryManager(recoverSocket);
  setupSocketErrorHandlers(manager.trigger);
  const stopWatching = startForegroundSocketRecovery({
    isSocketConnected,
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
  const result = await refreshAccessToken();
  if (result.status === 'refreshed') {
    updateSocketToken(result.accessToken);
    connectSocket();
  }
  if (result.status === 'auth-failed') void endBusinessSession();
  return result.status;
}
