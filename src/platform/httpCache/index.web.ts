import type { HttpCache } from './types';

/** For the sake of its cache, a browser sends the same reading only once at a time: the second would wait twice. */
export const httpCache = { bypass: { cache: 'no-store' } } satisfies HttpCache;
