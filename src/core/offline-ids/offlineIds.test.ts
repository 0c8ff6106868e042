/*
 * Pins the derived ids to fixed values and checks what the device helpers answer before and after
 * a platform is installed. The tests share that module state and depend on their order: the one
 * without a platform has to run before the last one installs its own.
 */
import { openExternalUrl, setPlatformCapabilities } from '../device/platformCapabilities';
import { derivePaymentOfflineId, randomId } from './offlineIds';

/**
 * The third group starts with the version, 4, and the fourth with 8, 9, a or b, the variant.
 */
const UUID_V4 = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;

// The last suffix covers characters of more than one byte in UTF-8.
test.each([
  ['pay', '25d53929-f34e-5db0-b96f-ab66fc9df1ce'],
  ['adj', '6aa0ea8e-5c59-5f23-97fd-5fdb6f353045'],
  ['ñandú 😀', '0c7748a9-4fc6-5d58-8e2a-53ad9e239f8a'],
])('what is sent again as "%s" has the id that devices have kept', (suffix, id) => {
  expect(derivePaymentOfflineId('3f0c9c52-6f0e-4e0e-9a53-0d7f6b1c2a11', suffix)).toBe(id);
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
  // The scheme is matched whatever its case, and the address is handed on unchanged.
  expect(await openExternalUrl('HTTPS://example.com')).toBe(true);
  expect(opened).toEqual(['HTTPS://example.com']);
});
