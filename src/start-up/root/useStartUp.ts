import { useEffect, useState } from 'react';
import { restoreCatalogCache, startCatalogPersist } from '@/core/cache/catalogCache';
import { queryClient, startQueryFocusSync } from '@/core/cache/queryClient';
import { fontFiles } from '@/platform/fonts';
import { splashScreen } from '@/platform/splashScreen';
import { readLastApp } from '@/shell/lastApp';
import { startOtaWatcher } from '@/shell/updates/otaUpdates';
import { bootstrapApi } from '../session/bootstrapApi';
import { whenUserStoreHydrated } from '../session/whenUserStoreHydrated';

splashScreen.keep();

/** Starts what runs as long as the app does, and answers whether the first screen can be drawn. */
export function useStartUp(): boolean {
  const [isReady, setIsReady] = useState(false);
  useEffect(() => {
    let isMounted = true;
    const stops = [startOtaWatcher(), startQueryFocusSync()];
    void readLastApp();
    // Without its fonts, its catalogue or the service the app is still of use; a blank one is not.
    void Promise.allSettled([bootstrapApi(), fontFiles.load(), restoreCatalog()]).then(() => {
      if (!isMounted) return;
      stops.push(startCatalogPersist(queryClient));
      setIsReady(true);
    });
    return () => {
      isMounted = false;
      for (const stop of stops) stop();
    };
  }, []);
  useEffect(() => {
    if (isReady) splashScreen.hide();
  }, [isReady]);
  return isReady;
}

/** The catalogue on the device may be another business's: that shows only once the user is known. */
async function restoreCatalog() {
  await whenUserStoreHydrated();
  await restoreCatalogCache(queryClient);
}
