/*
 * Keeps the native splash screen up until `hide`, and ignores a failure to keep it.
 */
import { hide, preventAutoHideAsync } from 'expo-splash-screen';
import type { SplashScreen } from './types';

export const splashScreen = {
  keep: () => void preventAutoHideAsync().catch(() => undefined),
  hide,
} satisfies SplashScreen;
