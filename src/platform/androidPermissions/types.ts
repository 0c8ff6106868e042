/** Permissions that Android asks the person for while the app runs. */
export type AndroidPermission =
  'ACCESS_FINE_LOCATION' | 'BLUETOOTH_CONNECT' | 'BLUETOOTH_SCAN' | 'POST_NOTIFICATIONS';

export type AndroidPermissions = {
  /** 0 where the app doesn't run on Android. */
  apiLevel: number;
  /** Answers at once, without asking anybody. */
  areGranted: (permissions: readonly AndroidPermission[]) => Promise<boolean>;
  /** Asks for what is missing. Needs the app on screen, unless nothing is missing. */
  request: (permissions: readonly AndroidPermission[]) => Promise<boolean>;
};
