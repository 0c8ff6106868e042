/*
 * Lets the person pick a picture in a browser and makes JPEG photos smaller where that helps. The
 * picked file is first decoded as a trial, then perhaps drawn again on a canvas; what comes out
 * gets an address for showing it, while `toForm` sends the content itself.
 */
import { launchImageLibraryAsync } from 'expo-image-picker';
import type { ImagePicker } from './types';

const QUALITY = 0.7;

export const imagePicker = {
  async pick({ original = false } = {}) {
    const { assets } = await launchImageLibraryAsync({ mediaTypes: 'images' });
    const [asset] = assets ?? [];
    if (!asset?.file) return null;
    const { file } = asset;
    const isPicture = await canBeDrawn(file);
    const content = isPicture && !original ? await compress(file) : file;
    // Gives up only the picker's address: the file stays readable, and the result gets an address
    // of its own.
    URL.revokeObjectURL(asset.uri);
    return {
      uri: URL.createObjectURL(content),
      // A browser goes by the ending of the file's name.
      mimeType: isPicture ? content.type : undefined,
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

/**
 * Decoding is the test, whatever type the file claims; a failure becomes false instead of a
 * rejection.
 */
const canBeDrawn = (file: File) =>
  createImageBitmap(file).then(
    (picture) => {
      picture.close();
      return true;
    },
    () => false,
  );

/** Photos only: other kinds would lose what is transparent or moves. */
async function compress(file: File): Promise<Blob> {
  if (file.type !== 'image/jpeg') return file;
  try {
    const picture = await createImageBitmap(file);
    const canvas = new OffscreenCanvas(picture.width, picture.height);
    canvas.getContext('2d')?.drawImage(picture, 0, 0);
    const smaller = await canvas.convertToBlob({ type: file.type, quality: QUALITY });
    // A photo that was compressed harder before can grow: if 300 kB became 340 kB, the file itself
    // is kept.
    return smaller.size < file.size ? smaller : file;
  } catch {
    // Old browsers can't.
    return file;
  }
}
