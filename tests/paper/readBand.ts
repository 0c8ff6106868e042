/*
 * Reads text back from the dots of a black band. Each row is tried in the large size and then in
 * the small one, and the height of the size that fits leads to the next row. A row fits only if
 * every cell matches a character of the font that the printing side uses.
 */
import { BAND_FONT } from '@/printing/escpos/bandFont';

/**
 * The font turned around: the seven row numbers, joined as a string, lead to the character.
 */
const CHARACTERS = new Map(
  Object.entries(BAND_FONT).map(([character, rows]) => [String(rows), character]),
);
const CELL = 6;
const SIZES = [
  { sx: 4, sy: 6, height: 72 },
  { sx: 2, sy: 4, height: 48 },
];

/** The texts of a black band, row by row, from its dots: like a person, it can't read a garbled one. */
export function readBand(stripes: readonly Uint8Array[]): string[] {
  const texts: string[] = [];
  for (let top = 0; top < 24 * stripes.length; ) {
    const row = SIZES.map((size) => ({ ...size, text: readRow(stripes, top, size) })).find(
      ({ text }) => text,
    );
    if (!row) throw new Error('A black band holds no text.');
    texts.push(row.text ?? '');
    top += row.height;
  }
  return texts;
}

function readRow(stripes: readonly Uint8Array[], rowTop: number, size: (typeof SIZES)[number]) {
  const { sx, sy, height } = size;
  const width = (stripes[0]?.length ?? 0) / 3;
  // Centres the 7 dot rows in the height: 15 dots down in the large size, 10 in the small.
  const top = rowTop + Math.floor((height - 7 * sy) / 2);
  const mostCharacters = width / CELL / sx;
  // Texts are centred, so an odd number of characters stands half a cell beside an even one.
  for (const count of [mostCharacters, mostCharacters - 1]) {
    // The last character has no gap after it, hence the 1. At 576 dots and sx 4, 24 characters
    // start at 2 and 23 at 14.
    const left = Math.floor((width - (CELL * count - 1) * sx) / 2);
    const characters = Array.from({ length: count }, (_, index) =>
      characterAt(stripes, left + index * CELL * sx, top, size),
    );
    const text = characters.join('').trim();
    if (text && !characters.includes(undefined)) return text;
  }
  return null;
}

function characterAt(
  stripes: readonly Uint8Array[],
  left: number,
  top: number,
  { sx, sy }: (typeof SIZES)[number],
) {
  const rows = Array.from({ length: 7 }, (_, row) =>
    [16, 8, 4, 2, 1].reduce((dots, bit, column) => {
      // Samples the middle of each enlarged dot. Letters are white, so a bit is added where it is
      // not black.
      const isBlack = dotAt(stripes, left + (column + 0.5) * sx, top + (row + 0.5) * sy);
      return isBlack ? dots : dots + bit;
    }, 0),
  );
  return CHARACTERS.get(String(rows));
}

/**
 * The highest bit is the top dot. For x 10 and y 34 that is stripe 1, byte 31, third bit; outside
 * the stripes everything is white.
 */
export const dotAt = (stripes: readonly Uint8Array[], x: number, y: number) =>
  Boolean(
    ((stripes[Math.floor(y / 24)]?.[3 * x + Math.floor((y % 24) / 8)] ?? 0) << (y % 8)) & 128,
  );
