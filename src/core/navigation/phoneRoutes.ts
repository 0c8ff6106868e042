/*
 * Translates navigation paths into the routes of the phone app, and phone routes back into the app
 * or dock area they belong to. Two tables feed one map for items, and a separate table holds a
 * root for each app, used when none of an app's items has a route. The lookups keep no state:
 * callers pass in the apps or items to consider, and the order of those lists decides which match
 * wins. Where nothing fits, the route lookups answer null and the app lookup undefined.
 */
import type { NavApp, NavItem } from './navigationData';
import type { DestinationHit } from './navSearch';
import { reportPath, reportRows } from './reports';

/**
 * Keyed by app id. Some roots, such as "/inventory", are not the route of any item, so this table
 * is their only source.
 */
const MOBILE_APP_ROOTS: Readonly<Record<string, string>> = {
  home: '/home',
  rurezo: '/pos',
  catalogo: '/catalog',
  inventario: '/inventory',
  kds: '/kds',
  online: '/online',
  reportes: '/reports',
  reservas: '/reservations',
  fidelizacion: '/loyalty',
  equipo: '/team',
  configuracion: '/settings',
};

/** Navigation paths that are also routes of this app, letter for letter. */
const SHARED_PATHS = [
  '/home',
  '/activity',
  '/catalog/new',
  '/catalog/categories',
  '/catalog/recipes',
  '/catalog/modifiers',
  '/catalog/tax-rates',
  '/catalog/menus',
  '/catalog/menu-plans',
  '/catalog/promotions',
  '/catalog/reviews',
  '/team/roles',
  '/team/invitations',
  '/team/shifts',
  '/inventory/suppliers',
  '/inventory/purchase-orders',
  '/inventory/stock',
  '/inventory/sellable',
  '/inventory/restock',
  '/inventory/adjustments',
  '/inventory/movements',
  '/inventory/receive',
  '/inventory/transfers',
  '/inventory/forecast',
  '/inventory/opening-counts',
  '/inventory/production',
  '/loyalty/programs',
  '/loyalty/gift-cards',
  '/loyalty/history',
  '/online/couriers',
  '/online/store',
  '/online/website',
  '/online/followers',
  '/reservations/calendar',
  '/reservations/availability',
  '/reservations/waitlist',
  '/reservations/settings',
  '/settings/apps',
  '/settings/apps/pos',
  '/settings/payment-methods',
  '/settings/taxes',
  '/settings/print-queue',
  '/settings/hours',
  '/settings/printers',
  '/settings/branches',
  '/settings/general',
  '/settings/branch',
  '/settings/audit',
  '/settings/integrations',
  '/settings/sequences',
  '/reports',
  '/reports/export',
  ...reportRows.map(({ name }) => reportPath(name)),
];

/**
 * Navigation path on the left, phone route on the right. Several paths may share a route, as the
 * "/kds" entries do, so the table can't be reversed to find a single item.
 */
const TRANSLATED_PATHS: Readonly<Record<string, string>> = {
  '/team/users': '/team',
  '/catalog/products': '/catalog',
  '/pos/order': '/pos',
  '/pos/session': '/pos-session',
  '/pos/cash-movements': '/pos-cash-movements',
  '/pos/refunds': '/pos-refunds',
  '/pos/orders': '/orders',
  '/pos/history': '/orders/historial',
  '/pos/all-sessions': '/pos-all-sessions',
  '/pos/tables': '/pos-tables',
  '/pos/qr-points': '/pos-qr-points',
  '/online/orders': '/pos-online-orders',
  '/reservations/list': '/reservations',
  '/settings/sessions': '/account/sessions',
  '/mi-cuenta': '/account',
  '/kds/kitchen': '/kds',
  '/kds/bar': '/kds',
  '/kds/expo': '/kds',
  '/kds/custom': '/kds',
  '/kds/screens': '/kds-screens',
};

/**
 * Later entries replace earlier ones with the same key, so a path listed in both tables would lead
 * to itself.
 */
const MOBILE_ITEM_ROUTES: ReadonlyMap<string, string> = new Map([
  ...Object.entries(TRANSLATED_PATHS),
  ...SHARED_PATHS.map((path): [string, string] => [path, path]),
]);

/** Routes whose path does not begin like their app's. */
const APP_PATH_ALIASES = [{ prefix: '/orders', appId: 'rurezo' }];

/** Pages of an app that have a dock of their own. */
const DOCK_AREAS = [
  {
    appId: 'rurezo',
    areaId: 'rurezo.caja',
    routes: ['/pos-session', '/pos-cash-movements', '/pos-refunds', '/pos-all-sessions'],
  },
];

/**
 * The slash sets a boundary: "/pos-session/7" is under "/pos-session", but "/pos-sessions" is not.
 */
export const isAtOrUnder = (path: string, route: string) =>
  path === route || path.startsWith(`${route}/`);

const itemsOf = (app: NavApp) => app.sections.flatMap((section) => section.items);

export const mobileRouteForApp = (appId: string) => MOBILE_APP_ROOTS[appId] ?? null;

/**
 * Matches the whole path only; "/catalog/7/edit" gives null although "/catalog/products" has a
 * route.
 */
export const mobileRouteForItem = (path: string) => MOBILE_ITEM_ROUTES.get(path) ?? null;

/** Where an app opens: its first item with a phone screen, as far as this user may see them. */
export function mobileLandingForApp(app: NavApp): string | null {
  for (const item of itemsOf(app)) {
    const route = mobileRouteForItem(item.to);
    if (route) return route;
  }
  // Reached when the list is empty or none of its items has a route; an id without a root gives
  // null.
  return mobileRouteForApp(app.id);
}

/**
 * The app that a phone route belongs to. A base path owns every route that begins with its letters,
 * without a boundary: "/pos-session" and "/pos-tables" are pages of "/pos".
 */
export function appForMobilePath(apps: readonly NavApp[], path: string): NavApp | undefined {
  // Matches bare letters, like the base paths. The id is only a candidate: if that app is not in
  // the list, the search goes on to the items.
  const aliasedId = APP_PATH_ALIASES.find((alias) => path.startsWith(alias.prefix))?.appId;
  // The order matters. With the till present, "/pos-online-orders/7" begins with "/pos" and goes
  // to it; without the till, the item "/online/orders" leads to the online app. Base paths of one
  // character or none are skipped, because "/" would claim every route. Within each step the first
  // app in the list wins, not the longest prefix.
  return (
    apps.find((app) => app.basePath.length > 1 && path.startsWith(app.basePath)) ??
    apps.find((app) => app.id === aliasedId) ??
    apps.find((app) => itemsOf(app).some((item) => ownsPath(item, path)))
  );
}

function ownsPath(item: NavItem, path: string) {
  const route = mobileRouteForItem(item.to);
  // An item without a phone route owns nothing.
  return route !== null && isAtOrUnder(path, route);
}

/**
 * Joins the roots of the given apps with the routes of their items. Routes reached twice are
 * stored once, and apps or items without a route add nothing.
 */
export function mobileRootRoutes(apps: readonly NavApp[]): ReadonlySet<string> {
  const routes = apps.flatMap((app) => [
    mobileRouteForApp(app.id),
    ...itemsOf(app).map((item) => mobileRouteForItem(item.to)),
  ]);
  return new Set(routes.filter((route) => route !== null));
}

/**
 * Both the app and the route must match, so "/pos-session" under the app "online" gives null.
 */
export function dockAreaForPath(appId: string, path: string): string | null {
  const area = DOCK_AREAS.find(
    (candidate) =>
      candidate.appId === appId && candidate.routes.some((route) => isAtOrUnder(path, route)),
  );
  return area?.areaId ?? null;
}

/** Several items may share a screen, like the four kitchen boards: only the first one is listed. */
export function dedupeItemsByMobileRoute(items: readonly NavItem[]): NavItem[] {
  const taken = new Set<string>();
  return items.filter((item) => {
    const route = mobileRouteForItem(item.to);
    // Items without a route skip the set; otherwise all of them after the first would vanish as
    // duplicates of one another.
    if (!route) return true;
    if (taken.has(route)) return false;
    taken.add(route);
    return true;
  });
}

/**
 * A hit on an item is translated directly, without looking at the apps. A hit on an app ignores
 * its own path and works out the landing from the current list, so a user who sees only
 * "/pos/session" arrives at "/pos-session" rather than "/pos".
 */
export function mobileRouteForHit(apps: readonly NavApp[], hit: DestinationHit): string | null {
  if (!hit.isApp) return mobileRouteForItem(hit.to);
  const app = apps.find((candidate) => candidate.id === hit.appId);
  // An app missing from the list has no items to choose from, which leaves its fixed root, or null
  // for an unknown id.
  return app ? mobileLandingForApp(app) : mobileRouteForApp(hit.appId);
}
