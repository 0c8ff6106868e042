import { useSyncExternalStore } from 'react';
import { network } from '@/platform/network';

const isConnected = () => network.getState().isConnected !== false;

/**
 * Whether the device has lost its network, for screens that show it. Looser than the
 * sales queue's `isOnline`: on a network without internet this still says online.
 */
export function useOfflineStatus() {
  const isOnline = useSyncExternalStore(network.subscribe, isConnected, isConnected);
  return { isOnline, isOffline: !isOnline };
}
