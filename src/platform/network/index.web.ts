import type { NetworkMonitor, NetworkState } from './types';

/** A browser knows whether it has a network, not whether the internet lies behind it. */
const getState = (): NetworkState => ({
  isConnected: navigator.onLine,
  isInternetReachable: navigator.onLine ? null : false,
});

export const network: NetworkMonitor = {
  getState,
  subscribe(listener) {
    const report = () => listener(getState());
    window.addEventListener('online', report);
    window.addEventListener('offline', report);
    const first = setTimeout(report);
    return () => {
      clearTimeout(first);
      window.removeEventListener('online', report);
      window.removeEventListener('offline', report);
    };
  },
};
