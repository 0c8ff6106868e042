/*
 * A network whose state tests set by hand. Both fields are null until the first setLine, which
 * stores the new state before it calls the listeners, so getState already agrees with what they
 * hear.
 */
import type { NetworkMonitor, NetworkState } from '@/platform/network/types';

let state: NetworkState = { isConnected: null, isInternetReachable: null };
const listeners = new Set<(state: NetworkState) => void>();

export const network: NetworkMonitor = {
  getState: () => state,
  subscribe(listener) {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};

export function setLine(isUp: boolean) {
  state = { isConnected: isUp, isInternetReachable: isUp };
  for (const listener of listeners) listener(state);
}
