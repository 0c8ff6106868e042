/*
 * Pins the exact bytes of encoded tag messages, the inputs that decoding must refuse, and the
 * sizes at which a message stops fitting a chip.
 */
import { decodeNdefUriMessage, encodeNdefUriMessage } from './ndefUriMessage';
import { nfcCapacityCheck, nfcChipFromCapacity } from './nfcChips';

const PERMALINK = 'https://cafe.kova.example/q/0f8fad5b-d9cb-469f-a165-70867728950e';
const header = (url: string, length: number) => encodeNdefUriMessage(url).slice(0, length);

test.each([
  ['a permalink', PERMALINK, [0xd1, 1, 57, 0x55, 4]],
  ['the longest beginning', 'https://www.a.cl', [0xd1, 1, 5, 0x55, 2]],
  ['a scheme in capitals', 'HTTPS://a.cl', [0xd1, 1, 13, 0x55, 0]],
  ['the longest short record', `tel:${'1'.repeat(254)}`, [0xd1, 1, 255, 0x55, 5]],
  ['the shortest long record', `tel:${'1'.repeat(255)}`, [0xc1, 1, 0, 0, 1, 0, 0x55, 5]],
])('%s is written with its code and length, and reads as before', (_, url, expected) => {
  expect(header(url, expected.length)).toEqual(expected);
  // The spaces around the URL must be gone after the round trip.
  expect(decodeNdefUriMessage(encodeNdefUriMessage(` ${url} `))).toBe(url);
});

test('letters beyond ASCII survive', () => {
  const url = 'https://a.cl/ñandú/😀';
  expect(decodeNdefUriMessage(encodeNdefUriMessage(url))).toBe(url);
  expect(() => encodeNdefUriMessage('  ')).toThrow('URL vacía');
});

// With an id, its length (2) comes before the type and its bytes (7, 7) after it, so the payload
// starts at the 5.
test.each([
  ['a record with an id', 'tel:12', [0xd9, 1, 3, 2, 0x55, 7, 7, 5, 0x31, 0x32]],
  ['a record of another format', null, [0xd2, 1, 2, 0x55, 5, 0x31]],
  ['a text', null, [0xd1, 1, 2, 0x54, 5, 0x31]],
  ['an unknown code', null, [0xd1, 1, 2, 0x55, 36, 0x31]],
  ['no payload', null, [0xd1, 1, 0, 0x55]],
  ['half a payload', null, [0xd1, 1, 9, 0x55, 5, 0x31]],
  ['letters cut short', null, [0xd1, 1, 2, 0x55, 5, 0xc3]],
  ['nothing', null, []],
])('%s reads as %p', (_, url, message) => {
  expect(decodeNdefUriMessage(message)).toBe(url);
});

test('a message fits to the last byte of a tag, and any tag of unknown size', () => {
  const urlOf = (length: number) => `tel:${'1'.repeat(length)}`;
  // 136 digits and the code byte make 137, four bytes of head and type make 141, and the marks add
  // 3: exactly 144.
  expect(nfcCapacityCheck(urlOf(136), 144)).toEqual({ needed: 144, capacity: 144, fits: true });
  expect(nfcCapacityCheck(urlOf(137), 144).fits).toBe(false);
  expect(nfcCapacityCheck(urlOf(900), null).fits).toBe(true);
  // A message of 255 bytes takes a longer mark.
  expect([249, 250].map((length) => nfcCapacityCheck(urlOf(length), 888).needed)).toEqual([
    257, 260,
  ]);
  expect([144, 504, 888, 0, null].map(nfcChipFromCapacity)).toEqual([
    'NTAG213',
    'NTAG215',
    'NTAG216',
    'UNKNOWN',
    'UNKNOWN',
  ]);
});
