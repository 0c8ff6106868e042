/*
 * Keeps the latest network state and passes it to the listeners. What NetInfo tells goes through
 * `hearSystem`, which hands it on as it is, unless there is a connection without internet. Then
 * `keepAsking` asks the service again and again, until the system reports something else.
 */
import NetInfo from '@react-native-community/netinfo';
import { isServiceReachable } from './serviceCheck';
import type { NetworkMonitor, NetworkState } from './types';

const RECHECK_MS = 10_000;

const listeners = new Set<(state: NetworkState) => void>();
let latest: NetworkState = { isConnected: null, isInternetReachable: null };
let isWatching = false;
let stopAsking: (() => void) | null = null;

export const network: NetworkMonitor = {
  getState: () => latest,
  subscribe(listener) {
    listeners.add(listener);
    if (latest.isConnected !== null) listener(latest);
    // One subscription serves all listeners, and stays when they leave.
    if (!isWatching) NetInfo.addEventListener(hearSystem);
    isWatching = true;
    return () => {
      listeners.delete(listener);
    };
  },
};

function report(state: NetworkState) {
  latest = state;
  for (const listener of listeners) listener(state);
}

/**
 * The system looks for the internet at an address of its own, which some networks block although
 * everything else works there: then only the service itself can tell.
 */
function hearSystem({ isConnected, isInternetReachable }: NetworkState) {
  const isDoubtful = isConnected === true && isInternetReachable === false;
  if (isDoubtful && stopAsking) return;
  stopAsking?.();
  stopAsking = null;
  if (!isDoubtful) return report({ isConnected, isInternetReachable });
  // After a reachable state it remains `true` until the service answers; from the initial nulls it
  // becomes `false`.
  const wasReachable = latest.isConnected === true && latest.isInternetReachable === true;
  report({ isConnected, isInternetReachable: wasReachable });
  stopAsking = keepAsking();
}

function keepAsking() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isStopped = false;
  async function ask() {
    const isInternetReachable = await isServiceReachable();
    // An answer that comes after the stop must neither overwrite the newer state nor set another
    // timer.
    if (isStopped) return;
    if (isInternetReachable !== latest.isInternetReachable) {
      report({ isConnected: true, isInternetReachable });
    }
    timer = setTimeout(ask, RECHECK_MS);
  }
  void ask();
  return () => {
    isStopped = true;
    clearTimeout(timer);
  };
}
