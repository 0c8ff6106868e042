/*
 * Checks where `packTickets` puts tickets of given heights, and how tall the board becomes.
 */
import { packTickets } from './packTickets';

// Places read `column:top`. In the first case the columns end at 100 and 300 after two tickets, so
// the other two go into column 0, at 100 and 200.
it.each([
  ['fills the hole under a short ticket', [100, 300, 100, 100], 2, '0:0 1:0 0:100 0:200', 300],
  ['goes along the row while all are alike', [100, 100, 100, 100], 3, '0:0 1:0 2:0 0:100', 200],
  ['stacks them on a phone', [100, 300, 100], 1, '0:0 0:100 0:400', 500],
])('%s', (_what, heights, columns, expected, height) => {
  const packed = packTickets(heights, columns);
  expect(packed.places.map(({ column, top }) => `${column}:${top}`).join(' ')).toBe(expected);
  expect(packed.height).toBe(height);
});
