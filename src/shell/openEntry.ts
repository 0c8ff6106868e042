import type { useNavigationContainerRef } from 'expo-router';

/**
 * Names the open screen's entry on its stack. Two looks at the router's state may differ although nobody
 * has moved.
 */
export function openEntry(navigation: ReturnType<typeof useNavigationContainerRef>) {
  const route = navigation.getCurrentRoute() as { key: string } | undefined;
  return route?.key;
}
