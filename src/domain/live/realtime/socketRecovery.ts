import { appState } from '@/platform/appState';
import { network } from '@/platform/network';
import { computeSocketRetryDelayMs } from './retryDelay';

/** "transient": nobody knows yet, so it is tried again. */
export type SocketRecovery = 'refreshed' | 'auth-failed' | 'transient';

/** Runs one recovery at a time, and again after growing waits as long as it fails in passing. */
export function createSocketRecoveryManager(recover: () => Promise<SocketRecovery>) {
  let attempt = 0;
  let retry: ReturnType<typeof setTimeout> | undefined;
  let isInFlight = false;
  let isDisposed = false;

  async function run() {
    if (isInFlight || isDisposed) return;
    isInFlight = true;
    const result = await recover().catch(() => 'transient');
    isInFlight = false;
    if (isDisposed) return;
    clearTimeout(retry);
    if (result === 'transient') {
      retry = setTimeout(run, computeSocketRetryDelayMs(attempt));
      attempt += 1;
    } else {
      attempt = 0;
    }
  }

  return {
    /** At once, also during a wait. */
    trigger() {
      clearTimeout(retry);
      void run();
    },
    dispose() {
      isDisposed = true;
      clearTimeout(retry);
    },
  };
}

type ForegroundRecovery = {
  isSocketConnected: () => boolean;
  onRecoverNeeded: () => void;
};

/** Takes every return of the app or the network as a chance to connect. Answers how to stop it. */
export function startForegroundSocketRecovery({
  isSocketConnected,
  onRecoverNeeded,
}: ForegroundRecovery): () => void {
  const recoverIfNeeded = () => {
    if (!isSocketConnected()) onRecoverNeeded();
  };
  const stopAppState = appState.subscribe((isActive) => {
    if (isActive) recoverIfNeeded();
  });
  const stopNetwork = network.subscribe(({ isConnected, isInternetReachable }) => {
    if (isConnected && isInternetReachable !== false) recoverIfNeeded();
  });
  return () => {
    stopAppState();
    stopNetwork();
  };
}
