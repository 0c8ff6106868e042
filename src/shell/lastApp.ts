import { usePathname } from 'expo-router';
import { useEffect } from 'react';
import { deviceStore } from '@/core/device/deviceStore';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { appForMobilePath } from '@/core/navigation/phoneRoutes';

const { useStore, change, hydrate } = deviceStore<{ id: string | null }>({
  key: 'kova.lastApp.v1',
  initial: { id: null },
  read: (id) => ({ id }),
  write: ({ id }) => id ?? '',
});

/** Undefined until the device has answered, null when it knew nothing. */
export function peekLastApp() {
  const { id, hydrated } = useStore.getState();
  return id ?? (hydrated ? null : undefined);
}

export async function readLastApp(): Promise<string | null> {
  await hydrate();
  return useStore.getState().id;
}

/** Remembers the app of the open screen, so that the next start opens it again. */
export function useTrackLastApp() {
  const path = usePathname();
  const apps = useFilteredNavigationData();
  const appId = appForMobilePath(apps, path)?.id;
  useEffect(() => {
    if (appId && appId !== useStore.getState().id) change(() => ({ id: appId }));
  }, [appId]);
}
