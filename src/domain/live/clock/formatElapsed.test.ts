/*
 * Pins the rounding down, the floor at zero and hours beyond 24.
 */
import { formatElapsed } from './formatElapsed';

it.each([
  [-5, '0:00'],
  [59.9, '0:59'],
  [65, '1:05'],
  [3599, '59:59'],
  [3725, '1:02:05'],
  [90_000, '25:00:00'],
])('%d seconds read %s', (seconds, text) => {
  expect(formatElapsed(seconds)).toBe(text);
});
