import { usePathname } from 'expo-router';
import { useLayoutEffect, useRef } from 'react';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import type { NavApp } from '@/core/navigation/navigationData';
import { appForMobilePath, mobileLandingForApp } from '@/core/navigation/phoneRoutes';
import { type Breakpoint, useBreakpoint } from '@/ui/layout/useBreakpoint';
import { useShellStore } from './shellStore';

export type ShellLayout = {
  /** Those that open somewhere on this device. */
  apps: readonly NavApp[];
  /** The app of the open screen. */
  activeApp?: NavApp;
  /** The app whose panel shows: the one picked on the rail, else the active one. */
  effectiveApp?: NavApp;
  breakpoint: Breakpoint;
};

export function useShellLayout(): ShellLayout {
  const path = usePathname();
  const apps = useFilteredNavigationData().filter((app) => mobileLandingForApp(app) !== null);
  const breakpoint = useBreakpoint();
  const focusedAppId = useShellStore((state) => state.focusedAppId);
  useCloseOnLeaving(path);
  const activeApp = appForMobilePath(apps, path);
  const effectiveApp = apps.find((app) => app.id === focusedAppId) ?? activeApp;
  return { apps, activeApp, effectiveApp, breakpoint };
}

/** Before the new screen's own effects run, or it would close the search that the screen opens. */
function useCloseOnLeaving(path: string) {
  const closeAll = useShellStore((state) => state.closeAll);
  const lastPath = useRef(path);
  useLayoutEffect(() => {
    if (path === lastPath.current) return;
    lastPath.current = path;
    closeAll();
  }, [path, closeAll]);
}
