/*
 * Covers both directions of a printed code: which origin its link gets, and which id is read back
 * from a scan.
 */
import { permanentIdFromScan, qrPermalinkUrl, setQrDevOrigin } from './qrPermalink';

const ID = '0f8fad5b-d9cb-469f-a165-70867728950e';

// A configured origin wins only if it is an https app host directly under one of our domains.
// Plain http, a port or a longer domain falls back to the store's host, and without a usable store
// name to the general one.
test.each([
  ['cafe', undefined, 'https://cafe.kova.example'],
  [' Cafe ', 'HTTPS://APP.kova.example//', 'https://cafe.kova.example'],
  ['cafe', 'https://app-beta2.kova.example/', 'https://app-beta2.kova.example'],
  ['cafe', 'https://app.kovapos.example', 'https://app.kovapos.example'],
  ['cafe', 'http://app-beta.kova.example', 'https://cafe.kova.example'],
  ['cafe', 'https://app.kova.example:8080', 'https://cafe.kova.example'],
  ['cafe', 'https://app.kova.example.evil.example', 'https://cafe.kova.example'],
  ['www', undefined, 'https://app.kova.example'],
  [null, 'https://otro.example', 'https://app.kova.example'],
])(
  'the code of the store %p, with %p configured, leads to %s',
  (slug, configuredOrigin, origin) => {
    expect(qrPermalinkUrl(` ${ID} `, { slug, configuredOrigin })).toBe(`${origin}/q/${ID}`);
  },
);

test('in development codes lead to the web server of this network, until another origin is set', () => {
  const link = () => qrPermalinkUrl(ID, { slug: 'cafe' });
  // The origin is kept in the module, so the order matters: the second call is refused and also
  // clears it, which brings the store's address back.
  expect(setQrDevOrigin('http://192.168.1.20:5174')).toBe(true);
  expect(link()).toBe(`http://192.168.1.20:5174/q/${ID}`);
  expect(setQrDevOrigin('https://app.kova.example')).toBe(false);
  expect(link()).toBe(`https://cafe.kova.example/q/${ID}`);
});

// The id may come bare, in capitals or percent-encoded (`%30` is its first 0), but a path must be
// `/q/` and the id alone.
test.each([
  [` ${ID.toUpperCase()} `, ID],
  [`https://otro.example/q/${ID}/?mesa=4#carta`, ID],
  [`kovapos://scan/q/${ID}`, ID],
  [`https://otro.example/q/%30${ID.slice(1)}`, ID],
  [`https://otro.example/q/${ID}/carta`, null],
  [`https://otro.example/es/q/${ID}`, null],
  ['https://otro.example/q/%E0%A4%A', null],
  ['https://otro.example/q/mesa-4', null],
  [`/q/${ID}`, null],
  ['', null],
  [undefined, null],
])('%p is the code of %p', (scanned, id) => {
  expect(permanentIdFromScan(scanned)).toBe(id);
});
