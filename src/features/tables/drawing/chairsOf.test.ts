/*
 * Checks how seats are shared among the four sides, from a negative count to more than the 16
 * chairs drawn.
 */
import { chairsOf } from './chairsOf';

it.each([
  [-1, [0, 0, 0, 0]],
  [1, [1, 0, 0, 0]],
  [5, [3, 2, 0, 0]],
  [11, [5, 5, 1, 0]],
  [14, [5, 5, 2, 2]],
  [30, [5, 5, 3, 3]],
])('%d seats stand at the top, the bottom, the left and the right as %j', (seats, expected) => {
  const { top, bottom, left, right } = chairsOf(seats);
  expect([top, bottom, left, right]).toEqual(expected);
});
