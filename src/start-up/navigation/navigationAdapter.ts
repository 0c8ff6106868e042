import { router } from 'expo-router';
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
    if (route) router.navigate(search ? { pathname: route, params: search } : route);
  },
};
