/*
 * Shows the state of the network as a coloured dot with a spoken label, and follows its changes
 * through a subscription.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { network } from '@/platform/network';
import { colors } from '@/ui/tokens';

const LOOKS = {
  online: { color: colors.success, label: 'Red disponible' },
  offline: { color: colors.warning, label: 'Sin conexión de red' },
  unknown: { color: colors.textMuted, label: 'Comprobando conexión de red' },
} as const;

/**
 * Returns a plain string on purpose of comparison: a new object at each call would look like a
 * change to `useSyncExternalStore` and render without end.
 */
function readNetwork(): keyof typeof LOOKS {
  const { isConnected, isInternetReachable } = network.getState();
  if (isConnected === null) return 'unknown';
  // Only an explicit false for reachability counts as offline; connected but not yet probed is
  // online.
  return isConnected && isInternetReachable !== false ? 'online' : 'offline';
}

export function NetworkDot() {
  const { color, label } = LOOKS[useSyncExternalStore(network.subscribe, readNetwork)];
  return <View role="img" aria-label={label} style={[styles.dot, { backgroundColor: color }]} />;
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 12,
    height: 12,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: colors.navCard,
  },
});
