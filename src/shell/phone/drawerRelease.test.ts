/*
 * Runs drawerRelease over single drags, mostly one step to either side of a limit.
 */
import { drawerRelease } from './drawerRelease';

test.each([
  [{ x: 160, velocityX: 0 }, 'close'],
  [{ x: 161, velocityX: 0 }, 'open'],
  [{ x: 30, velocityX: 401 }, 'open'],
  [{ x: 390, velocityX: -401 }, 'close'],
  [{ x: 390, velocityX: -400 }, 'open'],
  [{ x: 0, canBack: true, travelX: 56 }, 'back'],
  [{ x: 0, canBack: true, travelX: 55 }, 'stay'],
  [{ x: 0, canBack: true, travelX: 30, velocityX: 420 }, 'stay'],
  [{ x: 4, canBack: true, travelX: 30, velocityX: 451 }, 'back'],
  [{ x: 300, canBack: true, travelX: -100 }, 'open'],
])('a drag let go at %j means %s', (drag, expected) => {
  // At this width the drawer opens beyond 0.4 * 400 = 160, so 160 closes and 161 opens, unless
  // speed has decided first.
  const still = { width: 400, travelX: drag.x, velocityX: 0, canBack: false };
  expect(drawerRelease({ ...still, ...drag })).toBe(expected);
});
