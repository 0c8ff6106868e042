/*
 * Chooses once, while the module loads, where secrets are kept: in the device's store if the build
 * has its native half, otherwise in memory. Both answer the same three methods, so callers needn't
 * know which one they got.
 */
import { requireOptionalNativeModule } from 'expo';
import { createMemoryStore } from './memoryStore';
import type { SecureStore } from './types';

const isInBuild = requireOptionalNativeModule('ExpoSecureStore') !== null;

export const secureStore: SecureStore = isInBuild ? openDeviceStore() : createFallbackStore();

function openDeviceStore(): SecureStore {
  // Importing the library throws in a build that lacks its native half.
  const library: typeof import('expo-secure-store') = require('expo-secure-store');
  // Reading, writing and removing share these options. An entry can be read behind a locked screen
  // once the phone was unlocked after its start, and doesn't move to another device.
  const options = { keychainAccessible: library.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };
  return {
    getItem: (key) => library.getItemAsync(key, options),
    setItem: (key, text) => library.setItemAsync(key, text, options),
    removeItem: (key) => library.deleteItemAsync(key, options),
  };
}

function createFallbackStore(): SecureStore {
  const store = createMemoryStore();
  // Belongs to the store, so only the first write warns.
  let hasWarned = false;
  return {
    ...store,
    setItem(key, text) {
      if (!hasWarned) {
        hasWarned = true;
        // biome-ignore lint/suspicious/noConsole: only who builds the app can mend this
        console.warn(
          'This build has no secure store, so the session lasts until the app closes. Rebuild the app with expo-secure-store.',
        );
      }
      return store.setItem(key, text);
    },
  };
}
