/*
 * Chooses the update service once, while the module loads: expo-updates where the build has its
 * native module, otherwise the one whose actions reject.
 */
import { requireOptionalNativeModule } from 'expo';
import { absentService } from './absentService';
import type { UpdateService } from './types';

const isInBuild = requireOptionalNativeModule('ExpoUpdates') !== null;

export const updateService: UpdateService = isInBuild ? openService() : absentService;

function openService(): UpdateService {
  // Importing the library throws in a build that lacks its native half.
  const library: typeof import('expo-updates') = require('expo-updates');
  return {
    isEnabled: library.isEnabled,
    isEmbeddedLaunch: library.isEmbeddedLaunch,
    updateId: library.updateId,
    isUpdateAvailable: async () => (await library.checkForUpdateAsync()).isAvailable,
    // Drops the library's result, so that resolving doesn't tell whether anything new was fetched.
    download: async () => void (await library.fetchUpdateAsync()),
    reload: () => library.reloadAsync(),
  };
}
