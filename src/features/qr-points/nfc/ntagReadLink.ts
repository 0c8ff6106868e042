import { decodeNdefUriMessage } from '@/domain/room/nfc-tags/ndefUriMessage';
import type { NfcAdapter } from '@/platform/nfc/types';
import { ntagReadCommand } from './ntagCommands';

const FIRST_PAGE = 4;
const PAGE_SIZE = 4;
/** Four pages at once. */
const READING_SIZE = 16;
/** What the maker writes before the message of some new tags. */
const LOCK_MARK = { type: 0x01, length: 5 };
const MESSAGE_MARK = 0x03;

/** Where a tag leads to. Null for a new one, and for whatever can't be read. */
export async function ntagReadLink({
  transceive,
}: Pick<NfcAdapter, 'transceive'>): Promise<string | null> {
  const bytes: number[] = [];
  // No further than the message: a small tag refuses pages that it doesn't have.
  async function readTo(end: number) {
    while (bytes.length < end) {
      const answer = await transceive(ntagReadCommand(FIRST_PAGE + bytes.length / PAGE_SIZE));
      if (answer.length !== READING_SIZE) throw new Error('The tag refused to be read');
      bytes.push(...answer);
    }
  }
  try {
    await readTo(READING_SIZE);
    const start = bytes[0] === LOCK_MARK.type ? LOCK_MARK.length : 0;
    const [mark, length = 0] = bytes.slice(start);
    if (mark !== MESSAGE_MARK || length === 0 || length === 0xff) return null;
    const end = start + 2 + length;
    await readTo(end);
    return decodeNdefUriMessage(bytes.slice(start + 2, end));
  } catch {
    return null;
  }
}
