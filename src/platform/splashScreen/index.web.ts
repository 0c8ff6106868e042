import type { SplashScreen } from './types';

export const splashScreen = {
  keep: () => undefined,
  hide: () => undefined,
} satisfies SplashScreen;
