/*
 * Builds what Expo's JavaScript finds as its native side: the base classes, and a table of modules
 * by name. A module is a NativeModule with its known answers laid over it, inside a proxy that
 * judges other names by their form, so even a module listed without answers can be called. The
 * maps for texts and secrets belong to the caller, which can therefore read what the app has
 * written.
 */
import { randomUUID } from 'node:crypto';
import { createDatabase, type DeviceStorage } from './storage';

/** Modules of the package that the stories don't need: they do nothing. */
const SILENT = [
  ...['ExpoAsset', 'ExpoCamera', 'ExpoCryptoAES', 'ExpoFontUtils', 'ExpoHaptics', 'ExpoImage'],
  ...['ExpoKeepAwake', 'ExpoLinearGradient', 'ExpoPrint', 'ExpoRouter', 'ExpoSharing'],
  ...['ExpoSplashScreen', 'ExpoSystemUI', 'ExpoTaskManager', 'ExpoUI', 'ExponentImagePicker'],
  ...['FileSystem', 'KovaWakeLock', 'ExpoBadgeModule', 'ExpoBackgroundNotificationTasksModule'],
  ...['ExpoNotificationCategoriesModule', 'ExpoNotificationChannelGroupManager'],
  ...['ExpoNotificationChannelManager', 'ExpoNotificationPermissionsModule'],
  ...['ExpoNotificationPresenter', 'ExpoNotificationScheduler', 'ExpoNotificationsEmitter'],
  ...['ExpoNotificationsHandlerModule', 'NotificationsServerRegistrationModule'],
  ...['ExpoPushTokenManager', 'ExpoTopicSubscriptionModule'],
];

export type ExpoDevice = {
  /** What the build has written about the app into the package. */
  manifest: object;
  storage: DeviceStorage;
  onSound: () => void;
};

/** What the package's Expo modules answer, and what everything native is made of. */
export function createExpo({ manifest, storage: { texts, secrets }, onSound }: ExpoDevice) {
  class EventEmitter {
    /**
     * Listeners aren't kept, so nothing here ever reaches them; the caller just gets a
     * subscription that it can remove.
     */
    addListener() {
      return { remove() {} };
    }
    removeListener() {}
    removeAllListeners() {}
    emit() {}
    listenerCount() {
      return 0;
    }
  }
  class NativeModule extends EventEmitter {}
  class SharedObject extends EventEmitter {
    release() {}
  }
  class SharedRef extends SharedObject {}

  class AudioPlayer extends SharedObject {
    /**
     * Counts plays, not players: each call reports a sound, even on a player that has played
     * before.
     */
    play = onSound;
    pause() {}
    remove() {}
    async seekTo() {}
  }

  const known: Record<string, object> = {
    ExponentConstants: { manifest: JSON.stringify(manifest), executionEnvironment: 'bare' },
    ExpoApplication: { nativeApplicationVersion: '1.0.0' },
    ExpoAudio: { AudioPlayer, setAudioModeAsync: async () => undefined },
    ExpoCrypto: { randomUUID },
    ExpoFontLoader: { getLoadedFonts: () => [] },
    ExpoLinking: { getLinkingURL: () => null },
    ExpoSecureStore: {
      // Only a missing key becomes null; a stored empty text comes back as it is.
      getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
      // The text comes before the key in this call. Void keeps the map that set returns from
      // reaching the app.
      setValueWithKeyAsync: async (text: string, key: string) => void secrets.set(key, text),
      deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    },
    ExpoSQLite: createDatabase(texts),
    ExpoUpdates: { isEnabled: false, isEmbeddedLaunch: true, updateId: null },
    ...Object.fromEntries(SILENT.map((name) => [name, {}])),
  };
  const modules = Object.entries(known).map(([name, calls]) => [
    name,
    new Proxy<object>(Object.assign(new NativeModule(), calls), { get: answer }),
  ]);

  /** What looks like a call is one that does nothing, and everything else is unknown. */
  function answer(module: object, name: string | symbol) {
    // Inherited methods count as present, so addListener comes from EventEmitter and not from the
    // guess for names with "add" below.
    if (typeof name === 'symbol' || name in module) return Reflect.get(module, name);
    // A capital stands for a class, which the app may extend or construct, so it needs a real one.
    // This goes first: a name such as "PlayerAsync" is a class here, not a call.
    if (/^[A-Z]/.test(name)) return SharedObject;
    // "getThing" and "loadAsync" give a call that resolves to null, while "isReady" gives
    // undefined. So does "then", which keeps an awaited module from being taken for a promise.
    return /Async$|^(set|get|add|hide|hold|release|prevent)/.test(name) ? silence : undefined;
  }

  return {
    ...{ EventEmitter, NativeModule, SharedObject, SharedRef },
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    modules: Object.fromEntries(modules),
  };
}

const silence = async () => null;
