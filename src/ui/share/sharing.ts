import { addToast } from '@/core/notices/addToast';
import { fileSharing, shareText as offerText } from '@/platform/share';

type NewFile = {
  name: string;
  mimeType: string;
  dialogTitle?: string;
} & ({ base64: string } | { text: string });

/** Offers a text to other apps. Rejects when the device can neither share nor copy it. */
export async function shareText(text: string) {
  if ((await offerText(text)) === 'copied') addToast({ title: 'Texto copiado', color: 'success' });
}

/** Hands a file to other apps, or saves it. Rejects when the device can do neither. */
export async function saveFile({ name, mimeType, dialogTitle, ...content }: NewFile) {
  const uri =
    'base64' in content
      ? await fileSharing.writeCacheFile(name, content.base64)
      : await fileSharing.writeCacheFile(name, content.text, 'utf8');
  sayWhereItWent(await fileSharing.share({ uri, mimeType, dialogTitle }), name);
}

export function sayWhereItWent(outcome: 'shared' | 'saved', name: string) {
  if (outcome === 'saved') {
    addToast({ title: 'Archivo descargado', description: name, color: 'success' });
  }
}
