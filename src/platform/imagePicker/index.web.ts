import { launchImageLibraryAsync } from 'expo-image-picker';
import type { ImagePicker } from './types';

const QUALITY = 0.7;

export const imagePicker = {
  async pick() {
    const { assets } = await launchImageLibraryAsync({ mediaTypes: 'images' });
    const [asset] = assets ?? [];
    if (!asset?.file) return null;
    const content = await compress(asset.file);
    URL.revokeObjectURL(asset.uri);
    return {
      uri: URL.createObjectURL(content),
      mimeType: content.type,
      size: content.size,
      content,
    };
  },
  toForm({ content, name, type }) {
    const form = new FormData();
    form.append('file', new Blob([content], { type }), name);
    return form;
  },
} satisfies ImagePicker;

/** Photos only: other kinds would lose what is transparent or moves. */
async function compress(file: File): Promise<Blob> {
  if (file.type !== 'image/jpeg') return file;
  try {
    const picture = await createImageBitmap(file);
    const canvas = new OffscreenCanvas(picture.width, picture.height);
    canvas.getContext('2d')?.drawImage(picture, 0, 0);
    const smaller = await canvas.convertToBlob({ type: file.type, quality: QUALITY });
    return smaller.size < file.size ? smaller : file;
  } catch {
    // Old browsers can't, and whether the file is a picture at all is the server's to say.
    return file;
  }
}
