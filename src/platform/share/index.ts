import { isAvailableAsync, shareAsync } from 'expo-sharing';
import type { FileSharing } from './types';

export const fileSharing = {
  isAvailable: isAvailableAsync,
  async writeCacheFile(name, base64) {
    // Loaded here, so that an installation without it fails at the share and not at its start.
    const { File, Paths } = await import('expo-file-system');
    const file = new File(Paths.cache, name);
    if (file.exists) file.delete();
    file.create();
    file.write(base64, { encoding: 'base64' });
    return file.uri;
  },
  share: ({ uri, mimeType, typeIdentifier, dialogTitle }) =>
    shareAsync(uri, { mimeType, UTI: typeIdentifier, dialogTitle }),
} satisfies FileSharing;
