/*
 * Checks `filterChipOffset` for a chip 80 wide in a viewport of 360.
 */
import { filterChipOffset } from './filterChipOffset';

// At 900 the centred 760 is cut to 1000 - 360 = 640.
test.each([
  ['at the start', 0, 1000, 0],
  ['in the middle', 500, 1000, 360],
  ['at the end', 900, 1000, 640],
  ['in a row that fits', 100, 300, 0],
])('a chip %s', (_, x, content, offset) => {
  expect(filterChipOffset(x, 80, 360, content)).toBe(offset);
});
