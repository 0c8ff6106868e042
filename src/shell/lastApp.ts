import { usePathname } from 'expo-router';
import { useEffect } from 'react';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { appForMobilePath } from '@/core/navigation/phoneRoutes';
import { keyValueStore } from '@/platform/keyValueStore';

const STORAGE_KEY = 'kova.lastApp.v1';

/** Undefined until the device has answered, null when it knew nothing. */
let lastAppId: string | null | undefined;
let storedApp: Promise<string | null> | undefined;

export const peekLastApp = () => lastAppId;

export async function readLastApp(): Promise<string | null> {
  if (lastAppId !== undefined) return lastAppId;
  storedApp ??= keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  const stored = await storedApp;
  // An app opened in the meantime is the later one.
  lastAppId ??= stored;
  return lastAppId;
}

/** Remembers the app of the open screen, so that the next start opens it again. */
export function useTrackLastApp() {
  const path = usePathname();
  const apps = useFilteredNavigationData();
  const appId = appForMobilePath(apps, path)?.id;
  useEffect(() => {
    if (appId) rememberApp(appId);
  }, [appId]);
}

function rememberApp(appId: string) {
  if (appId === lastAppId) return;
  lastAppId = appId;
  keyValueStore.setItem(STORAGE_KEY, appId).catch(() => undefined);
}
