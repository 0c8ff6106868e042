/*
 * Checks which bytes count as a whole column image, which is what makes `writeThermalBytes` slow
 * down.
 */
import { hasColumnImage } from './writeThermalBytes';

/**
 * The width goes low byte first: 384 becomes 0x80, 0x01, followed by 3 * 384 = 1152 data bytes, so
 * 1151 is one short.
 */
const image = (columns: number, dataBytes = 3 * columns) => [
  0x0a,
  ...[0x1b, 0x2a, 33, columns & 0xff, columns >> 8],
  ...Array<number>(dataBytes).fill(0xff),
];

it.each([
  ['an image', image(384), true],
  ['an image after a command', [0x1b, 0x40, ...image(1)], true],
  ['an image that is cut off', image(384, 1151), false],
  ['an image without columns', image(0), false],
  ['an image wider than any paper', image(577), false],
  ['a text', [0x1b, 0x2a, 33], false],
])('paces %s only if the printer has to draw', (_case, bytes, isDrawn) => {
  expect(hasColumnImage(Uint8Array.from(bytes))).toBe(isDrawn);
});
