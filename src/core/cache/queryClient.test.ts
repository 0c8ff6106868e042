/*
 * Drives the shared `queryClient` with fake timers through faults of the service, its return and
 * changes of the device's clock. A `QueryObserver` stands for a screen: its subscription makes a
 * query active, and active queries are the ones that the client reads again. Since the tests share
 * one client, those that fill it unsubscribe, clear the cache and only then give back the real
 * timers.
 */
import { QueryObserver } from '@tanstack/react-query';
import { ApiError, RateLimitError } from '@/core/api/apiError';
import { queryClient, shouldRetryQuery, startQueryFocusSync } from './queryClient';

it.each<[string, unknown, boolean]>([
  ['a refusal', new ApiError(404, { status: 404 }), false],
  ['a refusal without a description', new ApiError(403), false],
  ['an expired token', new ApiError(401), true],
  ['a time-out of the server', new ApiError(408), true],
  ['a fault of the server', new ApiError(500), true],
  ['too many requests', new RateLimitError(60), true],
  ['no network', new TypeError('Network request failed'), true],
  ['an empty rejection', undefined, true],
])('tries twice more, or not at all, after %s', (_case, error, isRetried) => {
  // The counts 0 and 1 are below the limit of two retries, 2 is not, so there are three attempts
  // at most.
  expect([0, 1, 2].map((count) => shouldRetryQuery(count, error))).toEqual([
    isRetried,
    isRetried,
    false,
  ]);
});

it('reads what a screen shows until it is current again after the service has stumbled', async () => {
  jest.useFakeTimers();
  let stock = 3;
  let isDown = false;
  const queryKey = ['stock'];
  async function queryFn() {
    if (isDown) throw new ApiError(500, { status: 500 });
    return stock;
  }
  const screen = new QueryObserver(queryClient, { queryKey, queryFn });
  const leave = screen.subscribe(() => undefined);
  await jest.advanceTimersByTimeAsync(0);
  // Somebody corrects it, and hears nothing.
  stock = 5;
  isDown = true;
  // Not awaited: the attempts wait on fake timers, which move only in the next line, so awaiting
  // here would never end.
  void queryClient.invalidateQueries({ queryKey });
  await jest.advanceTimersByTimeAsync(30_000);
  expect(screen.getCurrentResult().data).toBe(3);
  isDown = false;
  await jest.advanceTimersByTimeAsync(15_000);
  // No other query has answered meanwhile, so the client must have read this one again without
  // such a prompt.
  expect(screen.getCurrentResult().data).toBe(5);
  leave();
  queryClient.clear();
  jest.useRealTimers();
});

it('reads what a screen is still without as soon as the service answers something else', async () => {
  jest.useFakeTimers();
  let isDown = true;
  const menu = jest.fn(async () => {
    if (isDown) throw new TypeError('Network request failed');
    return 'menu';
  });
  const screen = new QueryObserver(queryClient, { queryKey: ['menu'], queryFn: menu });
  const leave = screen.subscribe(() => undefined);
  // Nobody observes this key. Its success alone makes the cache look for active queries that
  // failed and have rested long enough.
  const answerOther = () => queryClient.fetchQuery({ queryKey: ['till'], queryFn: () => 'open' });
  await jest.advanceTimersByTimeAsync(20_000);
  expect(screen.getCurrentResult().isLoadingError).toBe(true);
  const attempts = menu.mock.calls.length;

  isDown = false;
  await answerOther();
  await jest.advanceTimersByTimeAsync(0);
  expect(screen.getCurrentResult().data).toBe('menu');
  // One call more, not several: the menu's own success runs the same search, but its status is no
  // longer an error by then.
  expect(menu).toHaveBeenCalledTimes(attempts + 1);
  leave();
  queryClient.clear();
  jest.useRealTimers();
});

it('asks ever more rarely for what the service stumbles over each time while it answers the rest', async () => {
  jest.useFakeTimers();
  const report = jest.fn(() => Promise.reject(new ApiError(500, { status: 500 })));
  const failing = new QueryObserver(queryClient, { queryKey: ['report'], queryFn: report });
  const orders = new QueryObserver(queryClient, {
    queryKey: ['orders'],
    queryFn: async () => [],
    refetchInterval: 5000,
  });
  const leave = [failing, orders].map((screen) => screen.subscribe(() => undefined));
  // Rests of 10, 20, 30, 40 and 50 seconds fit in here, so what is counted afterwards falls under
  // the longest rest of 60 seconds.
  await jest.advanceTimersByTimeAsync(5 * 60_000);
  report.mockClear();
  await jest.advanceTimersByTimeAsync(10 * 60_000);
  // Three attempts a minute.
  expect(report.mock.calls.length).toBeLessThanOrEqual(30);
  for (const stop of leave) stop();
  queryClient.clear();
  jest.useRealTimers();
});

const HOUR = 3_600_000;

it.each([
  ['a time sync sets the clock back by a moment', [-200]],
  ['people set it back by an hour', [-HOUR]],
  ['they do so by mistake', [-HOUR, HOUR]],
  ['it is put right after a flat battery', [7 * 365 * 24 * HOUR]],
])(
  'knows how old everything is when %s, and reads what is on the screen once more',
  async (_case, changes) => {
    jest.useFakeTimers();
    const stop = startQueryFocusSync();
    let readings = 0;
    const cash = async () => ++readings;
    const inDrawer = { queryKey: ['cash'], queryFn: cash };
    const leave = new QueryObserver(queryClient, inDrawer).subscribe(() => undefined);
    const menu = { queryKey: ['menu'], queryFn: async () => 'menu' };
    await queryClient.fetchQuery(menu);
    await jest.advanceTimersByTimeAsync(30_000);
    await queryClient.refetchQueries(inDrawer);

    for (const change of changes) {
      jest.setSystemTime(Date.now() + change);
      // Six seconds pass in all, in one step or in two of 3000 ms, so one expected age fits each
      // case.
      await jest.advanceTimersByTimeAsync(6000 / changes.length);
    }
    // Two readings came before the clock was set: the screen's own and the refetch.
    expect(queryClient.getQueryData(inDrawer.queryKey)).toBeGreaterThan(2);
    const { dataUpdatedAt = 0, isInvalidated } = queryClient.getQueryState(menu.queryKey) ?? {};
    // 30 + 6 seconds. Set back by an hour, the age would be -3564 seconds if `dataUpdatedAt` had
    // not moved along.
    expect([Date.now() - dataUpdatedAt, isInvalidated]).toEqual([36_000, false]);

    // Nobody decides by what was read just before, either.
    jest.setSystemTime(Date.now() - 1000);
    const before = readings;
    // The answer is the number of its reading, so `before + 1` shows a new one. The library takes
    // data dated in the future for fresh even with a `staleTime` of 0.
    expect(await queryClient.fetchQuery({ ...inDrawer, staleTime: 0 })).toBe(before + 1);
    leave();
    stop();
    queryClient.clear();
    jest.useRealTimers();
  },
);
