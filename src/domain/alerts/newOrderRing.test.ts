/*
 * Checks when the two hooks ring for online orders. The first test feeds one hook a series of
 * waiting lists and compares the order of rings, stops and announcements, written down as one
 * string. The second moves a fake clock past the hours of scheduled orders, with a map standing in
 * for what the service answers about each.
 */
import { act, renderHook } from '@testing-library/react-native';
import { lookNow } from '@/core/cache/lookNow';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { announceOnlineOrder } from './announceOnlineOrder';
import { useNewOrderRing } from './useNewOrderRing';
import { useScheduledOrderRing } from './useScheduledOrderRing';

// The hooks are rendered without a provider, where the real useQueryClient would throw. Null will
// do, because the mocked lookNow ignores its client.
jest.mock('@tanstack/react-query', () => ({
  ...jest.requireActual('@tanstack/react-query'),
  useQueryClient: () => null,
}));
jest.mock('@/core/cache/lookNow', () => ({ lookNow: jest.fn() }));
jest.mock('./announceOnlineOrder', () => ({
  announceOnlineOrder: jest.fn(),
  endAnnouncement: jest.fn(),
}));

/** Each letter is an order that waits, a capital one until tomorrow; null while the list loads. */
type Step = [waiting: string | null, situation?: { branchId?: string; isWatched?: false }];

const BEACH = { branchId: 'beach' };

// Each row gives the lists in turn, then the expected calls, where a letter is an announced order.
// From '' to 'ab' rings once but announces both, hence "start a b"; 'abc' adds "start c", and the
// fall to 'c' adds nothing. A new order for tomorrow is announced without a ring, so 'aT' after
// 'a' gives just "T".
it.each<[string, Step[], string]>([
  ['orders that already waited', [[null], ['abcd']], ''],
  ['every rise, and not a fall', [[''], ['ab'], ['abc'], ['c']], 'stop start a b start c'],
  ['one that comes as a colleague accepts another', [['ab'], ['bc']], 'start c'],
  ['an empty list', [['ab'], ['abc'], ['']], 'start c stop'],
  ['none left but one for later', [['aT'], ['abT'], ['bT'], ['T']], 'start b stop'],
  ['a new one for later', [['a'], ['aT']], 'T'],
  ['coming back to online orders', [['ab'], [null, { isWatched: false }], ['abc']], 'stop'],
  ['another branch', [['a'], ['bcd', BEACH], ['bcde', BEACH]], 'start e'],
])('rings and tells of new orders only: %s', (_case, steps, expected) => {
  // Ring and announcements share one list, so their order among each other is checked too.
  const calls: string[] = [];
  const ring = { start: () => void calls.push('start'), stop: () => void calls.push('stop') };
  jest.mocked(announceOnlineOrder).mockImplementation((id) => {
    calls.push(String(id));
  });
  // The situation is spread last, so a step overrides the branch or the watching for itself alone;
  // the next step without one is back at 'centre' and watched.
  const { rerender } = renderHook<void, Step>(
    ([letters, situation]) => {
      const waiting = letters === null ? null : ordersNamed(letters);
      useNewOrderRing({ isWatched: true, branchId: 'centre', waiting, ...situation }, ring);
    },
    { initialProps: steps[0] },
  );
  for (const step of steps.slice(1)) rerender(step);
  expect(calls.join(' ')).toBe(expected);
});

const TOMORROW = new Date(Date.now() + 24 * 60 * 60_000).toISOString();

const ordersNamed = (letters: string) =>
  [...letters].map((id) => {
    // A capital equals its own upper case: 'aT' makes one order without an hour and one for
    // tomorrow.
    const scheduledAt = id === id.toUpperCase() ? TOMORROW : null;
    return { id, scheduledAt } as OnlineOrder;
  });

it('rings when the hour of a scheduled order comes, also after a sleep, and not for one that is gone by then', async () => {
  jest.useFakeTimers({ now: Date.parse('2026-12-23T12:00:00Z') });
  const orderAt = (id: string, scheduledAt: string | null) =>
    ({ id, scheduledAt, status: 'PENDING' }) as OnlineOrder;
  const start = jest.fn();
  const atOne = orderAt('one', '2026-12-23T13:00:00Z');
  const atTwo = orderAt('two', '2026-12-23T14:00:00Z');
  const atThree = orderAt('three', '2026-12-23T15:00:00Z');
  const others = [orderAt('now', null), orderAt('past', '2026-12-23T11:00:00Z')];
  const orders = [...others, atOne, atTwo, atThree];
  const service = new Map<string, OnlineOrder>(orders.map((order) => [order.id, order]));
  // Looks an order up by the last part of the query key. An id taken out of the map answers null.
  jest.mocked(lookNow).mockImplementation(async (_client, { queryKey }) => {
    return service.get(String(queryKey.at(-1))) ?? null;
  });
  const { rerender } = renderHook(
    (waiting: OnlineOrder[]) => useScheduledOrderRing(waiting, start),
    { initialProps: orders },
  );
  // The async variant lets promises settle between timers, so the lookup that a timer starts can
  // end before the next expectation.
  const passes = (minutes: number) => act(() => jest.advanceTimersByTimeAsync(minutes * 60_000));
  await passes(59);
  expect(start).not.toHaveBeenCalled();
  await passes(1);
  expect(start).toHaveBeenCalledTimes(1);

  // Timers stand still while a tablet sleeps. A colleague has accepted one of the two, and the line isn't back.
  service.set('two', { ...atTwo, status: 'PAID' });
  service.delete('three');
  // Moves the clock without firing any timer, as a sleep does. The hours of "two" and "three" have
  // both passed when the next minute runs.
  jest.setSystemTime(Date.parse('2026-12-23T15:30:00Z'));
  await passes(1);
  expect(start).toHaveBeenCalledTimes(1);
  service.set('three', atThree);
  rerender([...others, atThree]);
  await passes(1);
  expect(start).toHaveBeenCalledTimes(2);
  // Two more hours bring no further ring: each order that has rung stays silent, although "three"
  // still waits.
  await passes(120);
  expect(start).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});
