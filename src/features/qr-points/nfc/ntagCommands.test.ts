/*
 * Checks the bytes and the page order of the tag commands against worked values, with neither a
 * phone nor a fake tag.
 */
import {
  ntagChipFromVersion,
  ntagConfigPage,
  ntagIsProtected,
  ntagNdefWriteSequence,
  ntagProtectSequence,
} from './ntagCommands';

const KEY = { pwd: [1, 2, 3, 4], pack: [5, 6], version: 1 };

test.each([
  [0x0f, 'NTAG213', 41],
  [0x11, 'NTAG215', 131],
  [0x13, 'NTAG216', 227],
  [0x0e, 'UNKNOWN', null],
])('storage %i is a chip %s, which is shut last', (storage, chip, first) => {
  const found = ntagChipFromVersion([0, 4, 4, 2, 1, 0, storage, 3]);
  expect([found, ntagConfigPage(found)]).toEqual([chip, first]);
  const pages = ntagProtectSequence(found, KEY)?.map(([, page]) => page);
  expect(pages).toEqual(first === null ? undefined : [first + 2, first + 3, first + 1, first]);
});

test('a message fills whole pages from the fourth on', () => {
  // Mark, length, 64 bytes and end byte make 67, so 17 pages with one zero as filling. From 255
  // bytes on the length takes three bytes: 300 is 0xff, 1, 0x2c.
  const short = ntagNdefWriteSequence(Array(64).fill(7));
  expect(short).toHaveLength(17);
  expect([short[0], short.at(-1)]).toEqual([
    [0xa2, 4, 3, 64, 7, 7],
    [0xa2, 20, 7, 7, 0xfe, 0],
  ]);
  expect(ntagNdefWriteSequence(Array(300).fill(7))[0]).toEqual([0xa2, 4, 3, 0xff, 1, 0x2c]);
});

test('only a tag that says so is protected, and a key of the wrong size is not sent', () => {
  // The fourth byte decides; a short answer without one counts as unprotected.
  expect([[0, 0, 0, 0xff], [0], [0, 0, 0, 4], [0, 0, 0, 0]].map(ntagIsProtected)).toEqual([
    false,
    false,
    true,
    true,
  ]);
  expect(() => ntagProtectSequence('NTAG213', { ...KEY, pwd: [1] })).toThrow(
    'NTAG: pwd debe tener 4 bytes, llegaron 1',
  );
});
