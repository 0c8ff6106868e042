import NetInfo from '@react-native-community/netinfo';
import type { NetworkMonitor, NetworkState } from './types';

let latest: NetworkState = { isConnected: null, isInternetReachable: null };

export const network: NetworkMonitor = {
  getState: () => latest,
  subscribe: (listener) =>
    NetInfo.addEventListener(({ isConnected, isInternetReachable }) => {
      latest = { isConnected, isInternetReachable };
      listener(latest);
    }),
};
