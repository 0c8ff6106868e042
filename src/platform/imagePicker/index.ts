import { launchImageLibraryAsync } from 'expo-image-picker';
import type { ImagePicker } from './types';

const QUALITY = 0.7;

export const imagePicker = {
  async pick({ original = false } = {}) {
    const quality = original ? 1 : QUALITY;
    const { assets } = await launchImageLibraryAsync({ mediaTypes: 'images', quality });
    const [asset] = assets ?? [];
    if (!asset) return null;
    const { File } = await import('expo-file-system');
    const content = new File(asset.uri);
    // The library turns all but PNG pictures into JPEG, and keeps the old ending for some.
    if (!original && !/\.(png|jpe?g)$/i.test(content.name)) content.rename(`${content.name}.jpeg`);
    // The size that the library tells is the original's.
    return { uri: content.uri, mimeType: asset.mimeType, size: content.size, content };
  },
  toForm({ uri, name, type }) {
    const form = new FormData();
    // React Native's fetch reads the file itself while it sends.
    form.append('file', { uri, name, type } as unknown as Blob);
    return form;
  },
} satisfies ImagePicker;
