import { androidPermissions } from '../androidPermissions';
import type { AndroidPermission } from '../androidPermissions/types';

/** Since Android 12 Bluetooth has permissions of its own; before, a scan counted as locating. */
const neededPermissions = (): AndroidPermission[] =>
  androidPermissions.apiLevel >= 31
    ? ['BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT']
    : ['ACCESS_FINE_LOCATION'];

export const hasBluetoothPermissions = () => androidPermissions.areGranted(neededPermissions());

/** Asks for what is missing, before the first scan or connection. Allowed where nobody needs to ask. */
export const ensureAndroidBlePermissions = () =>
  androidPermissions.request(neededPermissions()).catch(() => false);
