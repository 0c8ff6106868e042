import { filterNavigation } from '@/core/navigation/navFilter';
import { NAVIGATION_DATA } from '@/core/navigation/navigationData';
import { accountTokenStore } from '@/core/session/accountTokenStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { readLastApp } from '@/shell/lastApp';
import { landingRoute } from './landingRoute';

/** Where a start on this path is about to lead, so that the screen's code can be fetched ahead. */
export async function firstRoute(path: string): Promise<string> {
  if (path !== '/') return path;
  const { user, activeBranchId, permissions, inventoryMode } = useCurrentUserStore.getState();
  if (!user) return accountTokenStore.hasSession() ? '/businesses' : '/login';
  if (!activeBranchId) return '/select-branch';
  const apps = filterNavigation(NAVIGATION_DATA, permissions, activeBranchId, inventoryMode);
  return landingRoute(apps, await readLastApp()) ?? path;
}
