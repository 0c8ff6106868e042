import { createHash } from 'node:crypto';
import { openExternalUrl, setPlatformCapabilities } from '../device/platformCapabilities';
import { derivePaymentOfflineId, randomId } from './offlineIds';
import { uuidV5 } from './uuidV5';

const UUID_V4 = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;
const DNS_NAMESPACE = '6ba7b810-9dad-11d1-80b4-00c04fd430c8';

describe('derived ids', () => {
  test('are those of the RFC', () => {
    expect(uuidV5('www.example.com', DNS_NAMESPACE)).toBe('2ed6657d-e927-568b-95e1-2665a8aea6a2');
  });

  test('agree with the system digest at every length around a block', () => {
    const namespace = Buffer.from(DNS_NAMESPACE.replaceAll('-', ''), 'hex');
    for (let length = 0; length < 130; length++) {
      const name = 'ñ😀a'
        .repeat(length)
        .slice(0, length)
        .replace(/[\ud800-\udbff]$/, 'x');
      const digest = createHash('sha1').update(namespace).update(name).digest('hex');
      const id = uuidV5(name, DNS_NAMESPACE).replaceAll('-', '');
      expect(id.slice(0, 12)).toBe(digest.slice(0, 12));
      expect(id.slice(17)).toBe(digest.slice(17, 32));
    }
  });

  test('stay the same for ever, and differ by suffix', () => {
    const sale = '3f0c9c52-6f0e-4e0e-9a53-0d7f6b1c2a11';
    const payment = '25d53929-f34e-5db0-b96f-ab66fc9df1ce';
    expect(derivePaymentOfflineId(sale, 'pay')).toBe(payment);
    expect(derivePaymentOfflineId(sale, 'adj')).not.toBe(payment);
  });
});

test('without the platform there are ids, but no links', async () => {
  expect(randomId()).toMatch(UUID_V4);
  expect(await openExternalUrl('https://example.com')).toBe(false);
});

test('only web links leave the app, and a failure is an answer', async () => {
  const opened: string[] = [];
  setPlatformCapabilities({
    randomId: () => 'from the platform',
    async openExternalUrl(url) {
      if (url.includes('broken')) throw new Error('no browser');
      opened.push(url);
      return true;
    },
  });
  expect(randomId()).toBe('from the platform');
  expect(await openExternalUrl('tel:+56912345678')).toBe(false);
  expect(await openExternalUrl('whatsapp://send')).toBe(false);
  expect(await openExternalUrl('https://broken.example')).toBe(false);
  expect(await openExternalUrl('HTTPS://example.com')).toBe(true);
  expect(opened).toEqual(['HTTPS://example.com']);
});
