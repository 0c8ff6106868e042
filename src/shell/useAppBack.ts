import { router, useNavigationContainerRef, usePathname } from 'expo-router';
import { useSyncExternalStore } from 'react';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { appForMobilePath, mobileRootRoutes } from '@/core/navigation/phoneRoutes';
import { useImmersive } from './immersiveMode';
import { shellStore } from './shellStore';

export type AppBack = {
  back: () => void;
  /** A screen lies below this one. Where sections begin, back opens the navigation instead. */
  canBack: boolean;
};

export function useAppBack(): AppBack {
  const path = usePathname();
  const apps = useFilteredNavigationData();
  const isRoot = mobileRootRoutes(apps).has(path);
  const hasNavigation = appForMobilePath(apps, path) !== undefined;
  const canBack = useCanGoBack() && !isRoot;
  const back = () => {
    const { isSearchActive, closeSearch, toggleRailExpanded, setDrawerOpen } =
      shellStore.getState();
    if (isSearchActive) return closeSearch();
    if (!isRoot && router.canGoBack()) return router.back();
    if (useImmersive.getState().enabled) return toggleRailExpanded();
    if (hasNavigation) return setDrawerOpen(true);
    // Opened by a link, a screen of no app has nothing around it or below it.
    router.replace('/(app)');
  };
  return { back, canBack };
}

function useCanGoBack() {
  const navigation = useNavigationContainerRef();
  const subscribe = (listener: () => void) => navigation.addListener('state', listener);
  return useSyncExternalStore(subscribe, router.canGoBack, router.canGoBack);
}
