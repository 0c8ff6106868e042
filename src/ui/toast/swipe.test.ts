/*
 * Holds the limits past which a released card leaves; values a row omits count as 0.
 */
import { swipeExit } from './swipe';

// Up is asked first: 120 sideways with -60 upwards is 'up'.
test.each([
  [{ y: -60 }, 'up'],
  [{ y: -50, vy: -800 }, 'up'],
  [{ y: -50, vy: -100 }, null],
  [{ x: -90 }, 'side'],
  [{ x: 80, vx: 700 }, null],
  [{ x: 80, vx: 800 }, 'side'],
  [{ x: 120, y: -60 }, 'up'],
])(
  'a card let go at %j leaves: %s',
  ({ x = 0, y = 0, vx = 0, vy = 0 }: Record<string, number>, exit) => {
    const swipe = { translationX: x, translationY: y, velocityX: vx, velocityY: vy };
    expect(swipeExit(swipe)).toBe(exit);
  },
);
