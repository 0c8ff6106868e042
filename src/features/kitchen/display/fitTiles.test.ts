/*
 * Checks the tile width and the limit of those in preparation for three sizes of room, each with
 * its type sizes.
 */
import { fitTiles } from './fitTiles';

const WALL = { width: 1888, height: 970, ready: 80, preparing: 64, age: 36, heading: 32 };
const COUNTER = { width: 1248, height: 710, ready: 80, preparing: 64, age: 24, heading: 28 };
const PHONE = { width: 328, height: 540, ready: 52, preparing: 44, age: 16, heading: 16 };

/**
 * Numbers run on from first: 15 orders from 9 end at 23, so the widest has two digits.
 */
const orders = (count: number, first: number) =>
  Array.from({ length: count }, (_, index) => ({ orderNumber: first + index, since: '' }));

// On the counter six columns are (1248 - 5 * 12) / 6 = 198 wide. With 15 and 15 orders, one row of
// six is left for those in preparation, and the count takes a place in it, hence 5.
it.each([
  ['three share a row while all fit', WALL, 6, 6, 9, 566, 8],
  ['more do before an order is out of sight', WALL, 15, 6, 9, 368, 8],
  ['none is narrower than its number', WALL, 90, 6, 90_000, 304, 8],
  ['what is ready comes first, and the rest is counted on one tile', COUNTER, 15, 15, 9, 198, 5],
  ['the last of a few is not counted where it fits itself', COUNTER, 15, 6, 9, 198, 8],
  ['a phone is held, and scrolls', PHONE, 15, 6, 9, 150, 8],
])('%s', (_what, { width, height, ...sizes }, ready, preparing, first, tileWidth, limit) => {
  const board = { ready: orders(ready, first), preparing: orders(preparing, first) };
  expect(fitTiles({ width, height }, board, sizes)).toEqual({ tileWidth, preparingLimit: limit });
});
