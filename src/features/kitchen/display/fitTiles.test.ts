import { fitTiles } from './fitTiles';

const SIZES = { ready: 80, preparing: 64, age: 36 };
const WALL = { width: 1888, height: 970 };
const PHONE = { width: 328, height: 540 };

const orders = (count: number, first: number) =>
  Array.from({ length: count }, (_, index) => ({ orderNumber: first + index, since: '' }));

it.each([
  ['three share a row while all fit', WALL, 6, 9, 566],
  ['more do before an order is out of sight', WALL, 15, 9, 368],
  ['none is narrower than its number', WALL, 90, 90_000, 304],
  ['a phone is held, and scrolls', PHONE, 15, 9, 150],
])('%s', (_what, room, count, first, width) => {
  const ready = { tone: 'ready', orders: orders(count, first), tiles: count } as const;
  const preparing = { tone: 'preparing', orders: orders(count, first), tiles: 6 } as const;
  expect(fitTiles(room, [ready, preparing], SIZES)).toBe(width);
});
