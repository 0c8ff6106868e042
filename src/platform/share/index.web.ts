import type { FileSharing, ShareText } from './types';

/** By the address under which the page knows them. */
const files = new Map<string, File>();

const bytesOf = (base64: string) =>
  Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));

export const fileSharing = {
  isAvailable: () => Promise.resolve(true),
  async writeCacheFile(name, content, encoding = 'base64') {
    const file = new File([encoding === 'base64' ? bytesOf(content) : content], name);
    const uri = URL.createObjectURL(file);
    files.set(uri, file);
    return uri;
  },
  async share({ uri, mimeType }) {
    const file = files.get(uri);
    if (!file) throw new Error('Only files of this page can be shared');
    const typed = new File([file], file.name, { type: mimeType });
    const isShared = await offer({ files: [typed] });
    if (!isShared) download(uri, file.name);
    files.delete(uri);
    // The browser may still be reading what it saves.
    setTimeout(() => URL.revokeObjectURL(uri), 60_000);
    return isShared ? 'shared' : 'saved';
  },
} satisfies FileSharing;

export const shareText: ShareText = async (text) => {
  if (await offer({ text })) return 'shared';
  await navigator.clipboard.writeText(text);
  return 'copied';
};

/** False where the browser has no share sheet, or refuses it so long after the press. */
async function offer(data: ShareData): Promise<boolean> {
  if (!navigator.canShare?.(data)) return false;
  try {
    await navigator.share(data);
    return true;
  } catch (error) {
    // Closing the sheet is an answer, too.
    return error instanceof DOMException && error.name === 'AbortError';
  }
}

function download(uri: string, name: string) {
  const link = document.createElement('a');
  link.href = uri;
  link.download = name;
  link.click();
}
