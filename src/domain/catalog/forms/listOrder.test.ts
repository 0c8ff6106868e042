/*
 * Tests the pure list functions on three letters, with moves given as a position and a delta.
 */
import { movedPosition, moveItem, orderChanged } from './listOrder';

const list = ['a', 'b', 'c'];

test.each([
  [0, 1, 'bac'],
  [2, -1, 'acb'],
  [0, 2, 'bca'],
])('from %d by %d gives %s', (position, delta, moved) => {
  expect(moveItem(list, position, delta).join('')).toBe(moved);
});

// The case of 3 by -1 aims at a valid place, but starts outside the list. toBe asks for the same
// array, not an equal copy.
test.each([
  [0, -1],
  [2, 1],
  [3, -1],
  [-1, 1],
])('nothing moves from %d by %d', (position, delta) => {
  expect(moveItem(list, position, delta)).toBe(list);
});

it('knows when a list is as it was', () => {
  expect(orderChanged(list, moveItem(moveItem(list, 0, 1), 1, -1))).toBe(false);
  expect(orderChanged(list, moveItem(list, 0, 1))).toBe(true);
  expect(orderChanged(list, ['a', 'b'])).toBe(true);
});

// "c" went from 2 to 1 at time 0. A tap at 300 on position 2 still means "c", now at 1; at 5000 it
// means "b", at 2.
test.each([
  ['a second tap on the same spot', { position: 2, delta: -1, at: 300 }, 1],
  ['the arrow of the moved row itself', { position: 1, delta: -1, at: 300 }, 1],
  ['the other direction', { position: 2, delta: 1, at: 300 }, 2],
  ['a later tap', { position: 2, delta: -1, at: 5000 }, 2],
])('after "c" went up, %s moves the row at its place', (_case, tap, position) => {
  const last = { id: 'c', position: 2, delta: -1, at: 0 };
  expect(movedPosition(['a', 'c', 'b'], tap, last)).toBe(position);
});
