import type { HttpCache } from './types';

/** Answers are kept only where the service asks for it. Told not to, React Native adds a parameter to the address. */
export const httpCache = { bypass: {} } satisfies HttpCache;
