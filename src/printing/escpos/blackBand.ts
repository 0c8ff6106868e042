import { glyphOf } from './bandFont';

const DOTS_PER_COLUMN = 12;
const GLYPH_ROWS = 7;
const GLYPH_COLUMNS = 5;
/** A glyph and the blank column after it. */
const CELL_COLUMNS = GLYPH_COLUMNS + 1;
/** What a printer takes as one image line. */
const STRIPE_DOTS = 24;
const MARGIN_DOTS = 8;

/** How many dots wide and high a dot of a glyph is printed. */
const LARGE = { sx: 4, sy: 6 };
const SMALL = { sx: 2, sy: 4 };

type BandRow = { text: string; sx: number; sy: number; height: number };

type BandBitmap = {
  width: number;
  height: number;
  /** One bit per dot, the leftmost first; set bits are black. */
  pixels: Uint8Array;
  rows: BandRow[];
};

/** White capitals on black, over the whole width of the paper. Long texts go on in a further row. */
export function blackBandBitmap(texts: readonly string[], cols: number): BandBitmap {
  const width = cols * DOTS_PER_COLUMN;
  const rows = texts.flatMap((text) => bandRows(text.toUpperCase(), cols));
  const height = rows.reduce((sum, row) => sum + row.height, 0);
  const pixels = new Uint8Array((width / 8) * height).fill(0xff);
  const bitmap = { width, height, pixels, rows };
  let top = 0;
  for (const row of rows) {
    drawRow(bitmap, row, top);
    top += row.height;
  }
  return bitmap;
}

/** The band as column images. Leaves the printer aligned left, with its usual line spacing. */
export function encodeBlackBand(texts: readonly string[], cols: number): Uint8Array {
  const bitmap = blackBandBitmap(texts, cols);
  const { width, height } = bitmap;
  if (height === 0) return new Uint8Array();
  // Lines as high as a stripe leave no white between the stripes.
  const bytes = [0x1b, 0x61, 0, 0x1b, 0x33, STRIPE_DOTS];
  for (let top = 0; top < height; top += STRIPE_DOTS) {
    bytes.push(0x1b, 0x2a, 33, width & 0xff, width >> 8);
    for (let x = 0; x < width; x++) {
      for (let y = top; y < top + STRIPE_DOTS; y += 8) bytes.push(columnByte(bitmap, x, y));
    }
    bytes.push(0x0a);
  }
  bytes.push(0x1b, 0x32);
  return new Uint8Array(bytes);
}

function bandRows(text: string, cols: number): BandRow[] {
  const { sx, sy } = text.length <= cols / 2 ? LARGE : SMALL;
  const height = Math.ceil((GLYPH_ROWS * sy + MARGIN_DOTS) / STRIPE_DOTS) * STRIPE_DOTS;
  const perRow = (cols * DOTS_PER_COLUMN) / (CELL_COLUMNS * sx);
  return Array.from({ length: Math.ceil(text.length / perRow) }, (_, row) => ({
    text: text.slice(row * perRow, (row + 1) * perRow),
    sx,
    sy,
    height,
  }));
}

function drawRow(bitmap: BandBitmap, { text, sx, sy, height }: BandRow, rowTop: number) {
  const left = Math.floor((bitmap.width - (CELL_COLUMNS * text.length - 1) * sx) / 2);
  const top = rowTop + Math.floor((height - GLYPH_ROWS * sy) / 2);
  for (const [index, character] of [...text].entries()) {
    const start = left + CELL_COLUMNS * sx * index;
    for (const [row, dots] of glyphOf(character).entries()) {
      for (let column = 0; column < GLYPH_COLUMNS; column++) {
        if (dots & (16 >> column)) whiten(bitmap, start + column * sx, top + row * sy, sx, sy);
      }
    }
  }
}

function whiten({ pixels, width }: BandBitmap, left: number, top: number, sx: number, sy: number) {
  for (let y = top; y < top + sy; y++) {
    for (let x = left; x < left + sx; x++) {
      const index = (y * width + x) >> 3;
      pixels[index] = (pixels[index] ?? 0) & ~(0x80 >> (x & 7));
    }
  }
}

/** Eight dots below one another, the topmost first. */
function columnByte({ pixels, width }: BandBitmap, x: number, top: number) {
  let byte = 0;
  for (let y = top; y < top + 8; y++) {
    const dots = pixels[(y * width + x) >> 3] ?? 0;
    byte = (byte << 1) | ((dots >> (7 - (x & 7))) & 1);
  }
  return byte;
}
