import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';

const BRANCH_SELECTION = '/(app)/select-branch';

/** Paths that belong to no navigation item. */
const ROUTES: ReadonlyMap<string, string> = new Map([
  ['/auth/select-branch', BRANCH_SELECTION],
  ['/auth/login', '/(auth)/login'],
  ['/auth/mfa-setup', '/(app)/account'],
  ['/onboarding/choose-path', BRANCH_SELECTION],
  ['/onboarding/join-with-code', '/(auth)/join-with-code'],
  ['/onboarding/create-branch', '/(app)/onboarding/create-branch'],
]);

const CHOOSING_BRANCH = ['/onboarding/', '/select-branch'];

/** The route that shows a navigation path, or null when the person is choosing a branch already. */
export function resolveMobileNavigation(path: string, currentPath: string): string | null {
  const route = ROUTES.get(path) ?? mobileRouteForItem(path) ?? path;
  const isThere = CHOOSING_BRANCH.some((start) => currentPath.startsWith(start));
  return route === BRANCH_SELECTION && isThere ? null : route;
}
