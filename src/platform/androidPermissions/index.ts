// biome-ignore lint/correctness/useReactNativePlatformComponents: browsers get a file of their own.
import { type Permission, PermissionsAndroid, Platform } from 'react-native';
import type { AndroidPermission, AndroidPermissions } from './types';

/**
 * Turns "BLUETOOTH_SCAN" into "android.permission.BLUETOOTH_SCAN", the form in which Android knows
 * it.
 */
const systemNames = (permissions: readonly AndroidPermission[]) =>
  permissions.map((name): Permission => `android.permission.${name}`);

export const androidPermissions = {
  apiLevel: Number(Platform.Version) || 0,
  async areGranted(permissions) {
    const answers = await Promise.all(
      systemNames(permissions).map((name) => PermissionsAndroid.check(name)),
    );
    // One missing permission makes the answer false; an empty list counts as granted.
    return answers.every(Boolean);
  },
  async request(permissions) {
    const answers = await PermissionsAndroid.requestMultiple(systemNames(permissions));
    // The system answers for each name; "denied" and "never_ask_again" both turn the whole answer
    // into false.
    return Object.values(answers).every((answer) => answer === 'granted');
  },
} satisfies AndroidPermissions;
