import { PrintTransportError } from './PrintTransportError';
import { pause } from './pause';

const IMAGE_CHUNK_BYTES = 128;
const IMAGE_PAUSE_MS = 35;
const IMAGE_END_PAUSE_MS = 500;
const MAX_IMAGE_COLUMNS = 576;

/** The least that a link takes at once, and the longest that a printer takes to confirm that, with the pause. */
const SMALLEST_CHUNK_BYTES = 20;
const SLOWEST_CHUNK_MS = 200;

type Link = {
  chunkSize: number;
  send: (chunk: Uint8Array) => Promise<void>;
  signal?: AbortSignal;
};

/** Printers draw images more slowly than they receive them, and drop what their memory can't hold. */
export async function writeThermalBytes(bytes: Uint8Array, { chunkSize, send, signal }: Link) {
  const hasImage = hasColumnImage(bytes);
  const size = hasImage ? Math.min(chunkSize, IMAGE_CHUNK_BYTES) : chunkSize;
  if (!(size >= 1 && Number.isFinite(size))) {
    throw new PrintTransportError('Tamaño de escritura Bluetooth inválido.');
  }
  for (let start = 0; start < bytes.length; start += size) {
    if (signal?.aborted) {
      throw new PrintTransportError(
        'Impresión interrumpida. Revisá el ticket antes de reimprimir.',
      );
    }
    await send(bytes.subarray(start, start + size));
    const isLast = start + size >= bytes.length;
    if (hasImage) await pause(isLast ? IMAGE_END_PAUSE_MS : IMAGE_PAUSE_MS);
  }
}

/** Looks for whole images of 24 dots a column: the same bytes may also stand in a text. */
export function hasColumnImage(bytes: Uint8Array): boolean {
  for (let at = bytes.indexOf(0x1b); at >= 0; at = bytes.indexOf(0x1b, at + 1)) {
    if (bytes[at + 1] !== 0x2a || bytes[at + 2] !== 33) continue;
    const columns = (bytes[at + 3] ?? 0) + 256 * (bytes[at + 4] ?? 0);
    const isWhole = at + 5 + 3 * columns <= bytes.length;
    if (columns >= 1 && columns <= MAX_IMAGE_COLUMNS && isWhole) return true;
  }
  return false;
}

/** Long enough for any ticket over the slowest link. What hangs on the way is noticed much earlier. */
export const thermalTicketTimeout = (byteCount: number) =>
  Math.max(90_000, 30_000 + Math.ceil(byteCount / SMALLEST_CHUNK_BYTES) * SLOWEST_CHUNK_MS);
