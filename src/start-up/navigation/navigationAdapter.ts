import { router } from 'expo-router';
import { leaveLayers } from '@/ui/overlay/layers';
import { resolveMobileNavigation } from './resolveMobileNavigation';

type NavigationRequest = { to: string; search?: Record<string, string> };

let currentPath = '/';

export function setCurrentPath(path: string) {
  currentPath = path;
}

/** Moves the app for code that knows navigation paths but neither routes nor screens. */
export const navigationAdapter = {
  navigate({ to, search }: NavigationRequest) {
    const route = resolveMobileNavigation(to, currentPath);
    if (!route) return;
    const href = search ? { pathname: route, params: search } : route;
    // Under the sign-in, the app that was left would stay alive beside the one entered next.
    if (route.startsWith('/(auth)')) return router.replace(href);
    leaveLayers();
    router.navigate(href);
  },
};
