/*
 * Runs one table of codes through the recognisers and compares the label that comes out, so a
 * pattern that grows too wide or too narrow shows up as a wrong kind.
 */
import { isGiftCardCode, isOrderCode, parseScaleBarcode, qrPointIdFromScan } from './scannedCodes';

const ID = '0b1c2d3e-4f50-6172-8394-a5b6c7d8e9f0';
const TOKEN = ID.replaceAll('-', '');

/**
 * The first match wins, in the order that scanToCart asks. A scale label answers with its five
 * digits: 2000420012345 gives 00042.
 */
const kindOf = (code: string) => {
  if (isOrderCode(code)) return 'order';
  if (qrPointIdFromScan(code)) return `table ${qrPointIdFromScan(code)}`;
  if (isGiftCardCode(code)) return 'gift card';
  return parseScaleBarcode(code)?.plu ?? 'product';
};

test.each([
  [TOKEN.toUpperCase(), 'order'],
  [` ${TOKEN}\n`, 'order'],
  [TOKEN.slice(1), 'product'],
  [`${TOKEN}0`, 'product'],
  [`kova:order:${ID}`, 'order'],
  [`https://boldo.kova.cl/q/${ID.toUpperCase()}/`, `table ${ID}`],
  [`http://192.168.1.20:3000/q/${ID}`, `table ${ID}`],
  [`https://boldo.kova.cl/q/${ID}?mesa=3`, 'product'],
  [`https://boldo.kova.cl/q/${ID}/carta`, 'product'],
  ['kova-1a2b-3c4d-5e6f', 'gift card'],
  ['KOVA 1a2b 3c4d 5e6f', 'gift card'],
  ['KOVA-1A2B-3C4D', 'product'],
  ['2000420012345', '00042'],
  ['7801234500024', 'product'],
  ['200042001234', 'product'],
])('%s stands for: %s', (code, kind) => {
  expect(kindOf(code)).toBe(kind);
});
