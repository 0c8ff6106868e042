/*
 * Checks the route lookups against the real navigation tables and the screen files on disk, so a
 * destination added without a screen fails here. Small helpers cut those tables down to the apps
 * or items that one user might see. The remaining tests then pass the reduced lists to the lookups
 * and compare the routes, apps and dock areas that come back.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { APP_ACTIONS, AREA_ACTIONS } from './appActionTables';
import { NAVIGATION_DATA, type NavApp } from './navigationData';
import {
  appForMobilePath,
  dedupeItemsByMobileRoute,
  dockAreaForPath,
  mobileLandingForApp,
  mobileRootRoutes,
  mobileRouteForHit,
  mobileRouteForItem,
} from './phoneRoutes';

/**
 * Resolved from this file's own folder, so moving the test means adjusting the relative part.
 */
const SCREENS = join(__dirname, '../../app/(app)');
/**
 * A route counts as present when it is either a file of its own or a folder with an index; "/pos"
 * matches "pos.tsx" or "pos/index.tsx".
 */
const hasScreen = (route: string) =>
  ['.tsx', '/index.tsx'].some((ending) => existsSync(join(SCREENS, `${route}${ending}`)));

const itemsOf = (app: NavApp) => app.sections.flatMap((section) => section.items);
const appsWithout = (...ids: string[]) => NAVIGATION_DATA.filter((app) => !ids.includes(app.id));

/**
 * Keeps the app's id and base path but squeezes the chosen items into one section. They stay in
 * navigation order, whatever the order of the arguments. An unknown id throws, while an unknown
 * path is silently dropped.
 */
function appWith(id: string, ...paths: string[]): NavApp {
  const app = NAVIGATION_DATA.find((candidate) => candidate.id === id);
  if (!app) throw new Error(`No app "${id}"`);
  const items = itemsOf(app).filter((item) => paths.includes(item.to));
  return { ...app, sections: [{ label: '', items }] };
}

it('leads every destination of the navigation and of the docks to a screen that exists', () => {
  const items = NAVIGATION_DATA.flatMap(itemsOf);
  const actions = [...Object.values(APP_ACTIONS), ...Object.values(AREA_ACTIONS)].flat();
  const paths = [
    ...items.map((item) => item.to),
    ...actions.flatMap((action) => (action.kind === 'route' ? action.to : [])),
  ];
  // A path without a route becomes "none", which has no screen file, so missing translations and
  // missing files end up in the same list.
  const lost = paths.filter((path) => !hasScreen(mobileRouteForItem(path) ?? 'none'));
  expect(lost).toEqual(['/settings/email-templates', '/settings/dte']);
  // Every item has its own destination, even where several share a phone route.
  expect(new Set(items.map((item) => item.to)).size).toBe(items.length);

  const roots = [...mobileRootRoutes(NAVIGATION_DATA)];
  expect(roots.filter((route) => !hasScreen(route))).toEqual([]);
  expect(roots).toContain('/inventory');
  expect(roots).not.toContain('/activity');
});

// "/kds-display" is found by base path alone, since it is not under "/kds/"; "/account/sessions"
// is found through the item "/settings/sessions".
it.each([
  ['/pos-session', 'rurezo'],
  ['/orders/historial', 'rurezo'],
  ['/kds-display', 'kds'],
  ['/catalog/7/edit', 'catalogo'],
  ['/account/sessions', 'configuracion'],
  ['/activity', undefined],
  ['/select-branch', undefined],
])('%s belongs to %s', (path, appId) => {
  expect(appForMobilePath(NAVIGATION_DATA, path)?.id).toBe(appId);
});

it('gives the online orders to the online app when the till is out of reach', () => {
  expect(appForMobilePath(appsWithout('rurezo'), '/pos-online-orders/7')?.id).toBe('online');
  expect(appForMobilePath(appsWithout('rurezo'), '/orders')).toBeUndefined();
});

it('opens an app at the first of its screens that the user may see', () => {
  expect(mobileLandingForApp(appWith('rurezo', '/pos/order', '/pos/session'))).toBe('/pos');
  expect(mobileLandingForApp(appWith('rurezo', '/pos/session'))).toBe('/pos-session');
  // This item has no phone route, so the app's root is the answer.
  expect(mobileLandingForApp(appWith('configuracion', '/settings/dte'))).toBe('/settings');
});

it('takes a search hit to its screen, even when its app is no longer among the apps', () => {
  const hit = { label: '', appLabel: '', appColor: '', icon: 'Home', sectionLabel: '' } as const;
  const app = { ...hit, isApp: true, appId: 'rurezo', to: '/pos' };
  expect(mobileRouteForHit([appWith('rurezo', '/pos/session')], app)).toBe('/pos-session');
  expect(mobileRouteForHit([], app)).toBe('/pos');
  expect(mobileRouteForHit([], { ...app, isApp: false, to: '/pos/history' })).toBe(
    '/orders/historial',
  );
});

it('lists the kitchen boards once and keeps items without a screen', () => {
  const items = [
    ...itemsOf(appWith('kds', '/kds/bar', '/kds/expo', '/kds/screens')),
    ...itemsOf(appWith('configuracion', '/settings/dte', '/settings/email-templates')),
  ];
  // "/kds/bar" and "/kds/expo" both lead to "/kds", so the second goes; the two settings items
  // have no route and both stay.
  expect(dedupeItemsByMobileRoute(items).map((item) => item.to)).toEqual([
    '/kds/bar',
    '/kds/screens',
    '/settings/email-templates',
    '/settings/dte',
  ]);
});

it('finds the cash pages of the till, and only there', () => {
  expect(dockAreaForPath('rurezo', '/pos-session/7')).toBe('rurezo.caja');
  expect(dockAreaForPath('rurezo', '/pos-sessions')).toBeNull();
  expect(dockAreaForPath('online', '/pos-session')).toBeNull();
});
