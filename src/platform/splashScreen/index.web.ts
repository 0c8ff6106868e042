import type { SplashScreen } from './types';

/** The page itself brings the picture, so that it is there before the app's code. */
export const splashScreen = {
  keep: () => undefined,
  hide: () => document.getElementById('splash')?.remove(),
} satisfies SplashScreen;
