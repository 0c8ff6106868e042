import { startApp } from './appProcess';
import type { DeviceStorage } from './storage';

export type Window = { width: number; height: number };

/**
 * A device with the app installed. The system below the app is pretended: the files beside this one say
 * how much of it is there.
 */
export function createDevice(manifest: object, window: Window) {
  let storage: DeviceStorage = { texts: new Map(), secrets: new Map() };
  const failures: unknown[] = [];
  let app: ReturnType<typeof startApp> | null = null;
  let isOnline = true;
  let isClosed = false;
  let sounds = 0;

  return {
    storage: () => storage,
    /** What the app reported as an error, and what it threw. */
    failures,
    /** From its icon, or by a link. */
    start(link: string | null = null) {
      isClosed = false;
      app = startApp({
        manifest,
        window,
        link,
        storage,
        isOnline: () => isOnline,
        onSound: () => {
          sounds += 1;
        },
        onLastBack: () => {
          isClosed = true;
        },
        onFailure: (failure) => failures.push(failure),
      });
    },
    /** The system ends the process at once, whatever the app was about to do. */
    kill() {
      app?.end();
      app = null;
      // Nothing of what it was still writing arrives.
      storage = { texts: new Map(storage.texts), secrets: new Map(storage.secrets) };
    },
    setOnline(value: boolean) {
      isOnline = value;
      app?.network.tellState();
    },
    /** To the system's settings, for example. */
    leaveAndReturn() {
      for (const state of ['background', 'active']) {
        app?.emit('appStateDidChange', { app_state: state });
      }
    },
    openLink: (url: string) => app?.emit('url', { url }),
    goBack: () => app?.emit('hardwareBackPress'),
    views: () => app?.views,
    isLoading: () => app?.network.isLoading() ?? false,
    isClosed: () => isClosed,
    sounds: () => sounds,
  };
}
