import { addToast } from '@/core/notices/addToast';
import { fileSharing, shareText as offerText } from '@/platform/share';
import type { SharedFile } from '@/platform/share/types';

type NewFile = Omit<SharedFile, 'uri'> & { name: string } & ({ base64: string } | { text: string });

/**
 * Offers a text to other apps. Rejects when the device can neither share nor copy it. `whatNext` tells
 * what people still have to do with a copy.
 */
export async function shareText(text: string, whatNext?: string) {
  if ((await offerText(text)) !== 'copied') return;
  addToast({ title: 'Texto copiado', description: whatNext, color: 'success' });
}

/** Hands a new file to other apps, or saves it. Rejects when it can't be written or offered. */
export async function saveFile({
  name,
  mimeType,
  typeIdentifier,
  dialogTitle,
  ...content
}: NewFile) {
  const uri =
    'base64' in content
      ? await fileSharing.writeCacheFile(name, content.base64)
      : await fileSharing.writeCacheFile(name, content.text, 'utf8');
  await shareFile({ uri, mimeType, typeIdentifier, dialogTitle }, name);
}

/** The same for a file that is there already. */
export async function shareFile(file: SharedFile, name?: string) {
  if (await fileSharing.isAvailable()) sayWhereItWent(await fileSharing.share(file), name);
  else addToast({ title: 'Compartir no está disponible en este dispositivo', color: 'warning' });
}

export function sayWhereItWent(outcome: 'shared' | 'saved', name?: string) {
  if (outcome === 'saved') {
    addToast({ title: 'Archivo descargado', description: name, color: 'success' });
  }
}
