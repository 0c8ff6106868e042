/*
 * Checks where work begins: in the last app if allowed, else in the first, else nowhere. `slice(0,
 * 1)` leaves out 'catalogo', so that case falls back to '/home'.
 */
import { NAVIGATION_DATA } from '@/core/navigation/navigationData';
import { landingRoute } from './landingRoute';

test.each([
  ['the app used last', NAVIGATION_DATA, 'catalogo', '/catalog'],
  [
    'the first app when the last one is not allowed',
    NAVIGATION_DATA.slice(0, 1),
    'catalogo',
    '/home',
  ],
  ['the first app when none was used', NAVIGATION_DATA, null, '/home'],
  ['nowhere without an app', [], 'home', null],
])('work begins in %s', (_, apps, lastAppId, route) => {
  expect(landingRoute(apps, lastAppId)).toBe(route);
});
