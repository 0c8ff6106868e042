import { moveItem, orderChanged } from './listOrder';

const list = ['a', 'b', 'c'];

test.each([
  [0, 1, 'bac'],
  [2, -1, 'acb'],
  [0, 2, 'bca'],
])('from %d by %d gives %s', (position, delta, moved) => {
  expect(moveItem(list, position, delta).join('')).toBe(moved);
});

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
