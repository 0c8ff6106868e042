import { encodeNdefUriMessage } from './ndefUriMessage';

/** The bytes that each known chip has for its message. */
export const NFC_CHIP_CAPACITY = { NTAG213: 144, NTAG215: 504, NTAG216: 888 } as const;

const KNOWN_CHIPS = ['NTAG213', 'NTAG215', 'NTAG216'] as const;

export type NfcChip = (typeof KNOWN_CHIPS)[number] | 'UNKNOWN';

export const nfcChipFromCapacity = (capacity: number | null): NfcChip =>
  KNOWN_CHIPS.find((chip) => NFC_CHIP_CAPACITY[chip] === capacity) ?? 'UNKNOWN';

export const nfcChipLabel = (chip: NfcChip) => (chip === 'UNKNOWN' ? 'Tag NFC' : chip);

/** What a message takes on a tag with the marks before and after it. A long one needs a longer mark. */
export const ndefTlvLength = (messageLength: number) =>
  messageLength + (messageLength < 0xff ? 3 : 5);

/** A tag that doesn't tell its capacity is taken to be large enough. */
export function nfcCapacityCheck(url: string, capacity: number | null) {
  const needed = ndefTlvLength(encodeNdefUriMessage(url).length);
  return { needed, capacity, fits: capacity === null || needed <= capacity };
}
