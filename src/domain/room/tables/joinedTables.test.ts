/*
 * Checks the seats of joined tables and the shortening of their names.
 */
import { tableCapacity } from './joinedTables';
import { shortTableCode } from './shortTableCode';

// Without seats of its own a table stays at 0, whatever is joined to it, and -3 counts as 0.
it.each([
  [4, [2, 6], 12],
  [4, [-3], 4],
  [0, [2, 6], 0],
  [undefined, [2], 0],
])('seats %s people and those of the tables %s: %s', (own, joined, capacity) => {
  const seats = (count: number | undefined) => ({ seats: count as number });
  expect(tableCapacity(seats(own), joined.map(seats))).toBe(capacity);
});

it('tells long names apart where only a part of them fits', () => {
  const names = ['Terraza del fondo 1', 'Terraza del fondo 2', 'Barra'].map(shortTableCode);
  expect(names).toEqual(['Terraza de… 1', 'Terraza de… 2', 'Barra']);
});
