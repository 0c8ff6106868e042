import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';

/** Some settings have a screen in the web version only. */
export const hasPhoneRoute = (path: string) => mobileRouteForItem(path) !== null;
