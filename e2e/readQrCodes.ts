/*
 * Finds the QR codes in a PNG and returns their texts in reading order, with the picture's size
 * and the width of the narrowest code.
 */
import { readFileSync } from 'node:fs';
import type { Download } from '@playwright/test';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

/**
 * The module is handed its WebAssembly bytes from disk before the first read, so it needn't fetch
 * them.
 */
const { buffer: wasmBinary } = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
prepareZXingModule({ overrides: { wasmBinary } });

type Corner = { x: number; y: number };

/** What a phone reads on a printed page or on a screen, row by row. */
export async function readQrCodes(page: Download | Buffer) {
  const png = Buffer.isBuffer(page) ? page : readFileSync(await page.path());
  const codes = await readBarcodes(png, { formats: ['QRCode'], maxNumberOfSymbols: 255 });
  const found = codes.map(({ text, position: { topLeft, topRight } }) => ({
    text,
    corner: topLeft as Corner,
    side: topRight.x - topLeft.x,
  }));
  found.sort((a, b) => rowOf(a) - rowOf(b) || a.corner.x - b.corner.x);
  return {
    width: png.readUInt32BE(16),
    height: png.readUInt32BE(20),
    texts: found.map(({ text }) => text),
    /** In pixels. */
    smallest: Math.min(...found.map(({ side }) => side)),
  };
}

/**
 * A row is half a code high, so tops a few pixels apart mostly share one: at a side of 100, tops
 * at 190 and 210 both give 4.
 */
const rowOf = ({ corner, side }: { corner: Corner; side: number }) =>
  Math.round(corner.y / (side / 2));
