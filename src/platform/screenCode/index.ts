import type { ScreenCode } from './types';

/** The installed package holds all code. */
export const screenCode: ScreenCode = {
  load: async () => undefined,
  loadRest: async () => undefined,
};
