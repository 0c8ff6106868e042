/*
 * Checks when the two hooks ring: one on a rising count of waiting orders, the other when the hour
 * of a scheduled order comes. The first is fed a sequence of renders, and its calls are compared
 * as one string, so order and number both matter. The second runs on fake time.
 */
import { renderHook } from '@testing-library/react-native';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useNewOrderRing } from './useNewOrderRing';
import { useScheduledOrderRing } from './useScheduledOrderRing';

/**
 * A null count is one that is not known yet, and leaves the last known count as it was.
 */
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
  // The first step is the mount itself. In "every rise" its count of 0 gives the leading "stop",
  // then 2 and 3 each give a "start", and the fall to 1 gives nothing.
  for (const step of steps.slice(1)) rerender(step);
  expect(calls.join(' ')).toBe(expected);
});

it('rings when the hour of a scheduled order comes, and not for one that is gone by then', () => {
  jest.useFakeTimers({ now: Date.parse('2026-12-23T12:00:00Z') });
  const orderAt = (id: string, scheduledAt: string | null) => ({ id, scheduledAt }) as OnlineOrder;
  const start = jest.fn();
  const atOne = orderAt('one', '2026-12-23T13:00:00Z');
  const atTwo = orderAt('two', '2026-12-23T14:00:00Z');
  const others = [orderAt('now', null), orderAt('past', '2026-12-23T11:00:00Z')];
  // 160 days ahead. A timer takes at most 2^31 - 1 ms, about 24.8 days, and fires almost at once
  // when given more, so a plain timeout for this order would ring straight away.
  const farAhead = orderAt('summer', '2027-06-01T12:00:00Z');
  const { rerender } = renderHook(
    (waiting: OnlineOrder[]) => useScheduledOrderRing(waiting, start),
    { initialProps: [...others, farAhead, atOne, atTwo] },
  );
  // This reaches 12:59, and the next minute 13:00, when only the order "one" is due.
  jest.advanceTimersByTime(59 * 60_000);
  expect(start).not.toHaveBeenCalled();
  jest.advanceTimersByTime(60_000);
  expect(start).toHaveBeenCalledTimes(1);
  // Order "two" leaves the list before 14:00. The clock then runs on to 15:00, past its hour, and
  // the count must stay at 1.
  rerender(others);
  jest.advanceTimersByTime(2 * 60 * 60_000);
  expect(start).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
