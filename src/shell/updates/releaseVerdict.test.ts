/*
 * Tables of versions and addresses with the answers that `releaseVerdict` and `downloadHost` must
 * give. Blocking takes a readable minimum above the installed version and a download address;
 * failing that, the comparison with `latest` decides.
 */
import { downloadHost } from './downloadHost';
import { releaseVerdict } from './releaseVerdict';

const downloadUrl = 'https://kova.example/app.apk';

// Parts compare as numbers: 1.10.0 against 1.9.9 gives 10 - 9 = 1, so it is the newer one. "2..1"
// has an empty part, which becomes NaN and makes the whole version unreadable.
test.each([
  ['1.4.0', { minSupported: '1.4', latest: '1.4.0', downloadUrl }, 'ok'],
  ['1.4.0-rc1', { minSupported: null, latest: '1.4.0', downloadUrl }, 'ok'],
  ['1.10.0', { minSupported: '1.9.9', latest: null, downloadUrl }, 'ok'],
  ['1.9.9', { minSupported: '1.10', latest: '2', downloadUrl }, 'blocked'],
  ['1.9.9', { minSupported: '1.10', latest: '2', downloadUrl: null }, 'update-available'],
  ['1.9.9', { minSupported: 'abc', latest: '2.0.0', downloadUrl }, 'update-available'],
  ['1.9.9', { minSupported: '2..1', latest: null, downloadUrl }, 'ok'],
  ['', { minSupported: '2', latest: '2', downloadUrl }, 'ok'],
  ['1.9.9', undefined, 'ok'],
])('%s with %j is %s', (installed, release, verdict) => {
  expect(releaseVerdict(installed, release)).toBe(verdict);
});

test.each([
  [' HTTPS://www.Kova.example:8443/app.apk', 'kova.example'],
  ['https://descargas.kova.example?v=2', 'descargas.kova.example'],
  ['ftp://kova.example', null],
  ['', null],
  [null, null],
])('%s downloads from %s', (url, host) => {
  expect(downloadHost(url)).toBe(host);
});
