import type { AppVersion } from './types';

/** Every load of the page brings the newest app. */
export const appVersion = { installed: '' } satisfies AppVersion;
