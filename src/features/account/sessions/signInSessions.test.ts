/*
 * Checks how user agents turn into device and browser labels, how sessions are sorted, and that an
 * unreadable date gives an empty text.
 */
import {
  browserLabel,
  deviceLabel,
  type SignInSession,
  shortDate,
  sortSessions,
} from './signInSessions';

const session = (fields: Partial<SignInSession>): SignInSession => ({
  id: '1',
  isCurrent: false,
  createdAt: '2026-03-01T12:00:00.000Z',
  ...fields,
});

// Several rows carry more than one marker, so they hold the order of the label lists: the Edge
// agent also names Chrome and Safari and must still come out as Edge.
test.each([
  ['KovaPOS/1.4 (Linux; Android 14) Chrome/120 Safari/537', 'App Kova POS', ''],
  ['okhttp/4.12.0', 'App Kova POS', ''],
  ['Mozilla/5.0 (iPhone; like Mac OS X) Version/17 Safari/604', 'iPhone', 'Safari'],
  ['Mozilla/5.0 (Linux; Android 14) Chrome/120 Safari/537', 'Android', 'Chrome'],
  ['Mozilla/5.0 (Windows NT 10.0) Chrome/120 Safari/537 Edg/120', 'Windows', 'Edge'],
  ['Mozilla/5.0 (X11; Linux x86_64) Firefox/120', 'Linux', 'Firefox'],
  ['curl/8', 'Equipo 0123abcd', ''],
  [null, 'Equipo 0123abcd', ''],
])('%s is %s %s', (userAgent, device, browser) => {
  expect(deviceLabel(session({ userAgent, deviceId: '0123abcd-4567' }))).toBe(device);
  expect(browserLabel(userAgent)).toBe(browser);
});

test('this device comes first, then the newest sign-in', () => {
  const sessions = [
    session({ id: 'old', createdAt: '2026-01-01T00:00:00.000Z' }),
    session({ id: 'new', createdAt: '2026-02-01T00:00:00.000Z' }),
    session({ id: 'this', createdAt: '2025-01-01T00:00:00.000Z', isCurrent: true }),
  ];
  // 'this' has the oldest date of the three, so it can come first only through isCurrent.
  expect(sortSessions(sessions).map(({ id }) => id)).toEqual(['this', 'new', 'old']);
  expect(shortDate('ayer')).toBe('');
});
