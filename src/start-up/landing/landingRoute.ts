import type { NavApp } from '@/core/navigation/navigationData';
import { mobileLandingForApp } from '@/core/navigation/phoneRoutes';

/** The screen to begin with among the apps that the user may open: the last one's, else the first. */
export function landingRoute(apps: readonly NavApp[], lastAppId: string | null): string | null {
  const lastApp = apps.filter(({ id }) => id === lastAppId);
  for (const app of [...lastApp, ...apps]) {
    const route = mobileLandingForApp(app);
    if (route) return route;
  }
  return null;
}
