import type { ScreenMemory } from './types';

/** Tills have 2 GB, for everything that runs on them. */
export const screenMemory = { apps: 3 } satisfies ScreenMemory;
