import type { FontFiles } from './types';

/** The installed package carries the files, and the system finds them by name. */
export const fontFiles = { load: () => Promise.resolve() } satisfies FontFiles;
