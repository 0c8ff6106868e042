import type { NfcChip } from '@/domain/room/nfc-tags/nfcChips';
import type { NfcTagKey } from '@/domain/room/nfc-tags/types';

/*
 * What the chips NTAG213, 215 and 216 understand. They keep everything in pages of four bytes, the
 * message from page 4 on, and their settings in four pages whose place depends on the chip.
 */

type Bytes = readonly number[];

const GET_VERSION = 0x60;
const READ = 0x30;
const WRITE = 0xa2;
const PWD_AUTH = 0x1b;

const PAGE_SIZE = 4;
const FIRST_MESSAGE_PAGE = 4;
const UNPROTECTED = 0xff;

const NDEF_MESSAGE = 0x03;
const END_OF_DATA = 0xfe;

const CONFIG_PAGES: Partial<Record<NfcChip, number>> = { NTAG213: 41, NTAG215: 131, NTAG216: 227 };

/** By the size of the storage that a chip tells with its version. */
const CHIPS: Partial<Record<number, NfcChip>> = {
  15: 'NTAG213',
  17: 'NTAG215',
  19: 'NTAG216',
};

export const ntagVersionCommand = () => [GET_VERSION];

export const ntagChipFromVersion = (answer: Bytes): NfcChip => CHIPS[answer[6] ?? 0] ?? 'UNKNOWN';

/** The first of its four pages of settings. */
export const ntagConfigPage = (chip: NfcChip) => CONFIG_PAGES[chip] ?? null;

/** Answers four pages. */
export const ntagReadCommand = (page: number) => [READ, page & 0xff];

export const ntagWriteCommand = (page: number, data: Bytes) => [
  WRITE,
  page & 0xff,
  ...exactly(PAGE_SIZE, data, `página ${page}`),
];

export const ntagAuthCommand = ({ pwd }: NfcTagKey) => [PWD_AUTH, ...passwordOf(pwd)];

/** Whether the tag answered a password as one with this key does. */
export const ntagPackMatches = (answer: Bytes, { pack }: NfcTagKey) =>
  answer.length >= 2 && pack.every((byte, index) => byte === answer[index]);

/** By the first page of the settings. */
export const ntagIsProtected = ([, , , firstProtectedPage = UNPROTECTED]: Bytes) =>
  firstProtectedPage !== UNPROTECTED;

/** Leaves the tag readable for all, and writable with the key only. */
export function ntagProtectSequence(chip: NfcChip, { pwd, pack }: NfcTagKey) {
  const first = ntagConfigPage(chip);
  if (first === null) return null;
  return [
    ntagWriteCommand(first + 2, passwordOf(pwd)),
    ntagWriteCommand(first + 3, [...exactly(2, pack, 'pack'), 0, 0]),
    ntagWriteCommand(first + 1, [0, 0, 0, 0]),
    // Last, so that a tag is shut only when the key to it is in place.
    ntagWriteCommand(first, [0, 0, 0, FIRST_MESSAGE_PAGE]),
  ];
}

export function ntagNdefWriteSequence(message: Bytes) {
  const { length } = message;
  const size = length < 0xff ? [length] : [0xff, length >> 8, length & 0xff];
  const data = [NDEF_MESSAGE, ...size, ...message, END_OF_DATA];
  return Array.from({ length: Math.ceil(data.length / PAGE_SIZE) }, (_, index) => {
    const page = data.slice(index * PAGE_SIZE, (index + 1) * PAGE_SIZE);
    while (page.length < PAGE_SIZE) page.push(0);
    return ntagWriteCommand(FIRST_MESSAGE_PAGE + index, page);
  });
}

const passwordOf = (pwd: Bytes) => exactly(4, pwd, 'pwd');

function exactly(size: number, bytes: Bytes, name: string): Bytes {
  if (bytes.length === size) return bytes;
  throw new Error(`NTAG: ${name} debe tener ${size} bytes, llegaron ${bytes.length}`);
}
