import type { ScreenMemory } from './types';

/** The browser's history leads back through all of them. */
export const screenMemory = { apps: Number.POSITIVE_INFINITY } satisfies ScreenMemory;
