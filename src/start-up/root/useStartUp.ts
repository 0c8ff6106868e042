import { usePathname } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { isServiceReachable } from '@/core/api/isServiceReachable';
import { restoreCatalogCache, startCatalogPersist } from '@/core/cache/catalogCache';
import { queryClient, startQueryFocusSync } from '@/core/cache/queryClient';
import { forgetDeviceZone } from '@/core/dates/dates';
import { setTimeRequest } from '@/core/dates/serviceClock';
import { appState } from '@/platform/appState';
import { fontFiles } from '@/platform/fonts';
import { screenCode } from '@/platform/screenCode';
import { splashScreen } from '@/platform/splashScreen';
import { readLastApp } from '@/shell/lastApp';
import { startOtaWatcher } from '@/shell/updates/otaUpdates';
import { firstRoute } from '../landing/firstRoute';
import { patiently } from '../patiently';
import { bootstrapApi } from '../session/bootstrapApi';
import { whenUserStoreHydrated } from '../session/whenUserStoreHydrated';

/** Goes on without network, whatever screen the app was opened with. */
const SELLING = '/pos';

splashScreen.keep();

/** Starts what runs as long as the app does, and answers whether the first screen can be drawn. */
export function useStartUp(): boolean {
  const [isReady, setIsReady] = useState(false);
  const path = usePathname();
  const prepare = useEffectEvent(async () => {
    void readLastApp();
    // Without its fonts, its catalogue or the service the app is still of use; a blank one is not.
    await Promise.allSettled([bootstrapApi(), patiently(fontFiles.load()), restoreCatalog()]);
    await screenCode.load(await firstRoute(path)).catch(() => undefined);
  });
  useEffect(() => {
    let isMounted = true;
    setTimeRequest(() => void isServiceReachable());
    const stops = [startOtaWatcher(), followDeviceZone(), startQueryFocusSync()];
    void prepare().then(() => {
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
    if (!isReady) return;
    splashScreen.hide();
    screenCode.loadRest(SELLING).catch(() => undefined);
  }, [isReady]);
  return isReady;
}

/** People correct the device's zone outside the app. */
const followDeviceZone = () =>
  appState.subscribe((isShown) => {
    if (isShown) forgetDeviceZone();
  });

/** The catalogue on the device may be another business's: that shows only once the user is known. */
async function restoreCatalog() {
  await whenUserStoreHydrated();
  await restoreCatalogCache(queryClient);
}
