import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';
import { oneAfterAnother } from '../keyValueStore/oneAfterAnother';
import type { FileSharing, ShareText } from './types';

export const fileSharing = {
  isAvailable: isAvailableAsync,
  async writeCacheFile(name, content, encoding = 'base64') {
    // Loaded here, so that an installation without it fails at the share and not at its start.
    const { File, Paths } = await import('expo-file-system');
    const file = new File(Paths.cache, name);
    if (file.exists) file.delete();
    file.create();
    file.write(content, { encoding });
    return file.uri;
  },
  async share({ uri, mimeType, typeIdentifier, dialogTitle }) {
    // Android refuses a second sheet while one is open, and the file would be lost to the user.
    await oneAfterAnother('share sheet', () =>
      shareAsync(uri, { mimeType, UTI: typeIdentifier, dialogTitle }),
    );
    return 'shared';
  },
} satisfies FileSharing;

export const shareText: ShareText = async (message) => {
  await Share.share({ message });
  return 'shared';
};
