import type { FileSharing } from './types';

const refuse = () => Promise.reject(new Error('Files are not shared from a browser'));

export const fileSharing = {
  isAvailable: () => Promise.resolve(false),
  writeCacheFile: refuse,
  share: refuse,
} satisfies FileSharing;
