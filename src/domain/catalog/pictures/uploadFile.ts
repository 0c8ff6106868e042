import { apiClient } from '@/core/api/apiClient';
import { imagePicker } from '@/platform/imagePicker';

export const MAX_UPLOAD_BYTES = 10 * 1024 * 1024;

export const ACCEPTED_IMAGE_TYPES = [
  'image/jpeg',
  'image/png',
  'image/webp',
  'image/gif',
  'image/avif',
] as const;

/** Pictures go over slow lines. */
const UPLOAD_TIMEOUT_MS = 90_000;

type ImageType = (typeof ACCEPTED_IMAGE_TYPES)[number];

const TYPES: Readonly<Record<string, ImageType>> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  gif: 'image/gif',
  avif: 'image/avif',
};

/**
 * A picture of this device, ready to be sent. Its address alone would not do: in a browser it tells
 * nothing of the type.
 */
export type UploadFile = { uri: string; name: string; type: ImageType; content: Blob };

type LocalImage = { uri: string; mimeType?: string; content: Blob };

/** Answers nothing for a type that the server does not take. An ending counts more than a type. */
export function toUploadFile({ uri, mimeType, content }: LocalImage): UploadFile | undefined {
  const [path = ''] = uri.split(/[?#]/);
  const extension = /[^/]\.([^./]+)$/.exec(path)?.[1]?.toLowerCase();
  const type = extension ? TYPES[extension] : ACCEPTED_IMAGE_TYPES.find((one) => one === mimeType);
  return type && { uri, name: type.replace('/', '.'), type, content };
}

/** The body of every request that sends a picture: its part "file". */
export const imageForm = (file: UploadFile) => imagePicker.toForm(file);

/** Answers the public address of the stored picture. */
export async function uploadImage(file: UploadFile, folder: string): Promise<string> {
  const { url } = await apiClient
    .post('media/upload', {
      searchParams: { folder },
      body: imageForm(file),
      timeout: UPLOAD_TIMEOUT_MS,
    })
    .json<{ url: string }>();
  return url;
}
