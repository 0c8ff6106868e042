import { renderHook } from '@testing-library/react-native';
import { useNewOrderRing } from './useNewOrderRing';

type Step = [isWatched: boolean, count: number | null];

it.each<[string, Step[], string]>([
  [
    'orders that already waited',
    [
      [true, null],
      [true, 4],
    ],
    '',
  ],
  [
    'every rise, and not a fall',
    [
      [true, 0],
      [true, 2],
      [true, 3],
      [true, 1],
    ],
    'stop start start',
  ],
  [
    'an empty list',
    [
      [true, 2],
      [true, 3],
      [true, 0],
    ],
    'start stop',
  ],
  [
    'coming back to online orders',
    [
      [true, 2],
      [false, null],
      [true, 5],
    ],
    'stop',
  ],
])('rings for new orders only: %s', (_case, steps, expected) => {
  const calls: string[] = [];
  const ring = { start: () => void calls.push('start'), stop: () => void calls.push('stop') };
  const { rerender } = renderHook<void, Step>(
    ([isWatched, count]) => useNewOrderRing({ isWatched, count }, ring),
    { initialProps: steps[0] },
  );
  for (const step of steps.slice(1)) rerender(step);
  expect(calls.join(' ')).toBe(expected);
});
