// biome-ignore lint/correctness/useReactNativePlatformComponents: the test runs as Android.
import { PermissionsAndroid } from 'react-native';
import { androidPermissions } from '../androidPermissions';
import { androidPermissions as browserPermissions } from '../androidPermissions/index.web';
import { ensureAndroidBlePermissions } from './permissions';

/**
 * Written out in full, so that the test also covers the prefix added to the short names.
 */
const LOCATION = 'android.permission.ACCESS_FINE_LOCATION';
const SCAN = 'android.permission.BLUETOOTH_SCAN';
const CONNECT = 'android.permission.BLUETOOTH_CONNECT';

// Level 30 is the last to need the location, 31 the first with the two Bluetooth permissions. In
// the third row one refusal out of two is enough for a no.
it.each([
  [30, { [LOCATION]: 'granted' }, true],
  [31, { [SCAN]: 'granted', [CONNECT]: 'granted' }, true],
  [34, { [SCAN]: 'granted', [CONNECT]: 'denied' }, false],
])('asks Android %d for what its Bluetooth needs', async (apiLevel, answers, isAllowed) => {
  jest.replaceProperty(androidPermissions, 'apiLevel', apiLevel);
  const ask = jest.spyOn(PermissionsAndroid, 'requestMultiple').mockResolvedValue(answers as never);
  expect(await ensureAndroidBlePermissions()).toBe(isAllowed);
  // The keys of the answers double as the expected request, in the same order.
  expect(ask).toHaveBeenLastCalledWith(Object.keys(answers));
});

it('counts as allowed where nobody needs to be asked, as in the desktop shell', async () => {
  // The browser's level is 0, which falls on the side of the location permission, but its request
  // answers yes without looking at the names.
  jest.replaceProperty(androidPermissions, 'apiLevel', browserPermissions.apiLevel);
  jest.spyOn(androidPermissions, 'request').mockImplementation(browserPermissions.request);
  expect(await ensureAndroidBlePermissions()).toBe(true);
});
