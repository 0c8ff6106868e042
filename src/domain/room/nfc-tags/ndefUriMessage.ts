/*
 * The message on a tag: one NDEF record with a URI, whose beginning is written as a code of one byte.
 */

/** By their code. */
const URI_PREFIXES = [
  '',
  'http://www.',
  'https://www.',
  'http://',
  'https://',
  'tel:',
  'mailto:',
  'ftp://anonymous:anonymous@',
  'ftp://ftp.',
  'ftps://',
  'sftp://',
  'smb://',
  'nfs://',
  'ftp://',
  'dav://',
  'news:',
  'telnet://',
  'imap:',
  'rtsp://',
  'urn:',
  'pop:',
  'sip:',
  'sips:',
  'tftp:',
  'btspp://',
  'btl2cap://',
  'btgoep://',
  'tcpobex://',
  'irdaobex://',
  'file://',
  'urn:epc:id:',
  'urn:epc:tag:',
  'urn:epc:pat:',
  'urn:epc:raw:',
  'urn:epc:',
  'urn:nfc:',
] as const;

// The message begins and ends with this record, whose type is a well-known one.
const LONG_RECORD = 0xc1;
const SHORT_RECORD = 0xd1;
const URI_TYPE = 0x55;

const TYPE_FORMAT = 0b111;
const WELL_KNOWN = 1;
const HAS_ID = 0x08;
const IS_SHORT = 0x10;

export function encodeNdefUriMessage(url: string): number[] {
  const uri = url.trim();
  if (!uri) throw new Error('encodeNdefUriMessage: URL vacía');
  const prefix = longestPrefix(uri);
  const rest = new TextEncoder().encode(uri.slice(prefix.length));
  const payload = [URI_PREFIXES.indexOf(prefix), ...rest];
  const { length } = payload;
  const head =
    length <= 0xff
      ? [SHORT_RECORD, 1, length]
      : [LONG_RECORD, 1, ...[24, 16, 8, 0].map((shift) => (length >>> shift) & 0xff)];
  return [...head, URI_TYPE, ...payload];
}

const longestPrefix = (uri: string) =>
  URI_PREFIXES.filter((prefix) => uri.startsWith(prefix)).reduce((longest, prefix) =>
    prefix.length > longest.length ? prefix : longest,
  );

/** The URI of a message's first record, or null when it holds anything else. */
export function decodeNdefUriMessage(message: ArrayLike<number>): string | null {
  const bytes = Uint8Array.from(message);
  const [header = 0, typeLength] = bytes;
  const isShort = Boolean(header & IS_SHORT);
  const hasId = Boolean(header & HAS_ID);
  const lengthEnd = isShort ? 3 : 6;
  if (bytes.length <= lengthEnd || (header & TYPE_FORMAT) !== WELL_KNOWN) return null;

  const length = isShort ? bytes[2] : new DataView(bytes.buffer).getUint32(2);
  const typeAt = hasId ? lengthEnd + 1 : lengthEnd;
  const start = typeAt + 1 + (hasId ? (bytes[lengthEnd] ?? 0) : 0);
  const [prefixCode = -1, ...rest] = bytes.slice(start, start + (length ?? 0));
  const prefix = URI_PREFIXES[prefixCode];
  const isWhole = rest.length + 1 === length;
  if (typeLength !== 1 || bytes[typeAt] !== URI_TYPE || !isWhole || prefix === undefined)
    return null;
  const text = decodeUtf8(rest);
  return text === null ? null : prefix + text;
}

function decodeUtf8(bytes: number[]): string | null {
  try {
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(
      Uint8Array.from(bytes),
    );
  } catch {
    return null;
  }
}
