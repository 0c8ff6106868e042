/*
 * Tries a notice 64 high in a room from 64 to 560, against spans that are already taken.
 */
import { clearTop } from './clearTop';

const room = { top: 64, bottom: 560 };
const lastButton = { top: 500, bottom: 552 };

// The last button begins at 500, so the notice goes to 500 - 8 - 64 = 428.
it.each([
  ['stays where it covers nothing', 100, [lastButton], 100],
  ['moves up from the last button', 496, [lastButton], 428],
  [
    'finds the gap between two',
    180,
    [
      { top: 170, bottom: 220 },
      { top: 300, bottom: 350 },
    ],
    228,
  ],
  ['leaves the header free', 64, [{ top: 70, bottom: 120 }], 128],
  ['goes nowhere when all is taken', 100, [{ top: 80, bottom: 540 }], null],
])('%s', (_, preferred, taken, top) => {
  expect(clearTop(64, preferred, room, taken)).toBe(top);
});
