/*
 * Checks which hosts count as private and which addresses the app derives from them for its API,
 * its live events and the web server. Nearly all cases pass plain texts to functions without
 * state. `./env` reads its settings once, while it loads, so the live-events case has to load it
 * anew.
 */
import { normalizeDevOrigin, resolveLanDevOrigin } from './devOrigin';
import { resolveDevApiUrl } from './env';
import { isPrivateHost } from './privateHosts';

// Only the host changes: scheme, port, path and query stay. The last four rows come back as they
// were.
it.each([
  ['http://192.168.1.10:3000/api?v=1', '192.168.1.20:8081', 'http://192.168.1.20:3000/api?v=1'],
  ['http://192.168.1.10/', 'exp+kova://192.168.1.20:8081/x', 'http://192.168.1.20'],
  ['http://localhost:3000', '192.168.1.20:8081', 'http://192.168.1.20:3000'],
  ['http://192.168.1.10:3000', 'localhost:8081', 'http://192.168.1.10:3000'],
  ['http://192.168.1.10:3000', undefined, 'http://192.168.1.10:3000'],
  ['https://api.example.com', '192.168.1.20:8081', 'https://api.example.com'],
  ['no url', '192.168.1.20:8081', 'no url'],
])('looks for %s, served from %s, at %s', (configuredUrl, hostUri, expected) => {
  expect(resolveDevApiUrl({ configuredUrl, hostUri, isDev: true })).toBe(expected);
  expect(resolveDevApiUrl({ configuredUrl, hostUri, isDev: false })).toBe(configuredUrl);
});

it('looks for the live events where the API is', () => {
  const expoConfig = { extra: { apiBaseUrl: 'https://api.example.com/v1' } };
  // Unlike `jest.mock`, `doMock` isn't hoisted above the imports, so it must run before the
  // `require` below.
  jest.doMock('expo-constants', () => ({ __esModule: true, default: { expoConfig } }));
  jest.isolateModules(() => {
    // Only the leading "http" becomes "ws", so the "s" of "https" survives as "wss".
    expect(require('./env').env.wsUrl).toBe('wss://api.example.com/v1');
  });
});

it('knows the addresses of private networks', () => {
  const hosts = ['10.0.0.1', '172.16.0.1', '172.31.255.1', '169.254.1.1', '[::1]', 'LOCALHOST'];
  // 172.15 and 172.32 lie just outside the private range 172.16 to 172.31.
  const others = ['172.15.0.1', '172.32.0.1', '11.0.0.1', '10.example.com', '192.168.1.1.cl', ''];
  expect([...hosts, ...others].filter(isPrivateHost)).toEqual(hosts);
});

it.each([
  [{ apiUrl: 'http://10.0.0.5:3000/api', webPort: 5174 }, 'http://10.0.0.5:5174'],
  [
    { apiUrl: 'http://10.0.0.5:3000', currentOrigin: 'https://localhost:8081' },
    'https://10.0.0.5:8081',
  ],
  [
    { apiUrl: 'http://10.0.0.5:3000', currentOrigin: 'http://10.0.0.9:8081' },
    'http://10.0.0.9:8081',
  ],
  [{ apiUrl: 'http://localhost:3000', webPort: 5174 }, null],
  [
    { apiUrl: 'https://api.example.com', currentOrigin: 'http://localhost:8081' },
    'http://localhost:8081',
  ],
])('finds the web server of this network: %j', (options, expected) => {
  // A current origin on the network wins over the API's host; a loopback one only lends its scheme
  // and port.
  expect(resolveLanDevOrigin(options)).toBe(expected);
});

it('accepts nothing but a bare origin on this network', () => {
  expect(normalizeDevOrigin(' HTTP://192.168.1.10:5174/ ')).toBe('http://192.168.1.10:5174');
  for (const text of [
    'http://192.168.1.10/q',
    'http://ana@192.168.1.10',
    'http://192.168.1.10/?',
    'http://192.168.1.10/#a',
    'ftp://192.168.1.10',
    'https://example.com',
    '192.168.1.10',
  ]) {
    // The `search` of "/?" is empty, so only the look at `href` turns it down.
    expect(normalizeDevOrigin(text)).toBeNull();
  }
});
