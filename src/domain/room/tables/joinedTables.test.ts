import { tableCapacity } from './joinedTables';

it.each([
  [4, [2, 6], 12],
  [4, [-3], 4],
  [0, [2, 6], 0],
  [undefined, [2], 0],
])('seats %s people and those of the tables %s: %s', (own, joined, capacity) => {
  const seats = (count: number | undefined) => ({ seats: count as number });
  expect(tableCapacity(seats(own), joined.map(seats))).toBe(capacity);
});
