import type { NavApp, NavItem, NavSection } from './navigationData';

type RouteTest = (path: string) => boolean;

const everyRoute: RouteTest = () => true;

/** The settings that this user may open here, section by section. */
export function settingsHubSections(
  settingsApp: NavApp | undefined,
  platform: string,
  hasRoute: RouteTest = everyRoute,
): NavSection[] {
  if (!settingsApp) return [];
  return settingsApp.sections
    .map(({ label, items }) => ({
      label,
      items: items.filter((item) => isOffered(item, platform, hasRoute)),
    }))
    .filter((section) => section.items.length > 0);
}

/** A few settings shown elsewhere, in the order of the given paths. */
export function accountShortcuts(
  settingsApp: NavApp | undefined,
  platform: string,
  paths: readonly string[],
  hasRoute: RouteTest = everyRoute,
): NavItem[] {
  const items = settingsHubSections(settingsApp, platform, hasRoute).flatMap(
    (section) => section.items,
  );
  return paths.flatMap((path) => items.find((item) => item.to === path) ?? []);
}

/** Where each app is configured, which may be an item of another app. */
export function appSettingsIndex(
  apps: readonly NavApp[],
  platform: string,
  hasRoute: RouteTest = everyRoute,
): { app: NavApp; item: NavItem }[] {
  const items = apps.flatMap((app) => app.sections.flatMap((section) => section.items));
  return apps.flatMap((app) => {
    const item = items.find((candidate) => candidate.to === app.settingsTo);
    return item && isOffered(item, platform, hasRoute) ? { app, item } : [];
  });
}

const isOffered = (item: NavItem, platform: string, hasRoute: RouteTest) =>
  (!item.platform || item.platform === platform) && hasRoute(item.to);
