/*
 * Checks which link counts as active for a path, and when a link leads nowhere.
 */
import { activeHrefIndex, shouldNavigate } from './hrefMatching';

// Covers a name that merely begins alike, the longer match, a tie won by the first, and links that
// match nothing.
test.each([
  ['/pos-session/7', ['/pos', '/pos-session'], 1],
  ['/orders/historial', ['/orders', { pathname: '/orders/historial' }], 1],
  ['/orders/7', ['/orders', '/orders'], 0],
  ['/orders/7', ['/orders?status=open', ''], -1],
])('the link closest to %s among %j is number %i', (path, hrefs, expected) => {
  expect(activeHrefIndex(path, hrefs)).toBe(expected);
});

test('only a link to exactly the open screen leads nowhere', () => {
  expect(shouldNavigate('/pos', '/pos')).toBe(false);
  expect(shouldNavigate('/pos', '/pos/')).toBe(true);
});
