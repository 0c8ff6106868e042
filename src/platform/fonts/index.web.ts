import type { FontFiles } from './types';

/** The page itself names the files, so that they arrive together with the app's code. */
export const fontFiles = {
  load: () => Promise.all([...document.fonts].map((face) => face.load())),
} satisfies FontFiles;
