/** Brings newer code of the app itself to an installed package. */
export type UpdateService = {
  /** False in development and in a browser. */
  isEnabled: boolean;
  /** Whether the running code is the package's own. */
  isEmbeddedLaunch: boolean;
  updateId: string | null;
  isUpdateAvailable: () => Promise<boolean>;
  /** Keeps the newer code on the device, where the next start finds it. */
  download: () => Promise<void>;
  /** Starts the app again, on the newest code that the device has. */
  reload: () => Promise<void>;
};
