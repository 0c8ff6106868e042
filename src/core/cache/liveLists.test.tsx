/*
 * Puts the app's own query client, with fake timers, under small hooks that stand for screens, and
 * checks when lists are read again after events and what is shown meanwhile. A fake server lives
 * in the module variables `ticket`, `readings` and `isBroken`: tests move them, `read` answers
 * from them after 300 ms, and the hooks show what came of it. Time passes only where a test
 * advances it, so each expectation follows a wait that is long enough for a reading to end. The
 * variables are set back before each test and the client is emptied after it, because both are
 * shared.
 */
import {
  focusManager,
  infiniteQueryOptions,
  notifyManager,
  QueryClientProvider,
  QueryObserver,
  useInfiniteQuery,
  useQuery,
} from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { lookAtClock } from '@/core/dates/deviceClock';
import { catchUp, checkLater } from './catchUp';
import { loadsOn } from './pages';
import { queryClient } from './queryClient';
import { availabilityKeys, orderKeys, tableKeys } from './queryKeys';
import { readStockNow, refresh } from './refresh';
import { showChange } from './showChange';
import { useNextPage } from './useNextPage';
import { useUnreadSince } from './useUnreadSince';

// Answers arrive by themselves, and React wants to know that a test expects them.
notifyManager.setNotifyFunction((notify) => act(notify));

/**
 * The list that most tests open. It also serves as the family that is read while the app is out of
 * sight.
 */
const KEY = ['tickets'];
const READING_MS = 300;

/** How far the kitchen has come, on a server that answers what was true when it was asked. */
let ticket = 1;
/**
 * Counts readings as they start, so one that fails or is overtaken counts too. Tests set it to 0
 * after opening a board, to leave out the first reading.
 */
let readings = 0;
let isBroken = false;

/**
 * Takes the ticket when asked but looks at `isBroken` only when the answer is due. A reading that
 * is under way can therefore bring an old number, and it fails if the line breaks before its 300
 * ms are over.
 */
function read() {
  const known = ticket;
  readings++;
  return new Promise<number>((resolve, reject) => {
    setTimeout(() => (isBroken ? reject(new Error('No line')) : resolve(known)), READING_MS);
  });
}

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

/** In short steps, between which screens are drawn. */
async function wait(milliseconds: number) {
  // Rounds up to whole steps of 50: half a reading, 150 ms, is three of them.
  for (let passed = 0; passed < milliseconds; passed += 50) {
    // The async variant also lets promises settle between timers, without which an answer would
    // not reach the query within the step.
    await act(() => jest.advanceTimersByTimeAsync(50));
  }
}

beforeEach(() => {
  jest.useFakeTimers();
  ticket = 1;
  readings = 0;
  isBroken = false;
});
// The client outlives a test, so whatever stays in it would be taken for an earlier reading by the
// next one. It is emptied while the clock is still the fake one under which its queries were made.
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
});

/**
 * Opens a screen on the list and returns once its first reading, 300 ms of the 1000 waited, has
 * ended. Without retries, a failed reading counts once in `readings`.
 */
async function openBoard(queryKey: readonly string[] = KEY) {
  const board = renderHook(
    () => {
      const list = useQuery({ queryKey, queryFn: read, retry: false });
      const unreadSince = useUnreadSince(queryKey);
      return { shown: list.data, unreadSince };
    },
    { wrapper },
  );
  await wait(1000);
  return board;
}

// Fifty events come 100 ms apart, closer together than a reading takes. Reading for each would
// make 50 readings, and waiting for a pause would show nothing for five seconds.
it('follows steady events, up to the last one', async () => {
  const { result } = await openBoard();
  readings = 0;
  for (let event = 0; event < 50; event++) {
    ticket++;
    catchUp(queryClient, KEY);
    await wait(100);
    // Ten tickets are one second of events, which is how far the screen may lag. The first events
    // are left out, while following gets under way.
    if (event > 10) expect(ticket - (result.current.shown ?? 0)).toBeLessThanOrEqual(10);
  }
  expect(readings).toBeLessThanOrEqual(10);
  await wait(1000);
  expect(result.current.shown).toBe(ticket);
});

// The two branches have 30 and 3000 rows, one on each side of `LONG_LIST`. Both are read once on
// opening; five sales then bring the short one to 6 and leave the long one at 1. The five minutes
// add a reading of the long one only, and `readStockNow` adds one to both.
it("reads a whole shop's stock every five minutes, however many sales there are, and any other at once", async () => {
  const reads = [30, 3000].map((rows, branch) => {
    const queryFn = jest.fn(async () => Array.from({ length: rows }, (_, row) => row));
    renderHook(() => useQuery({ queryKey: availabilityKeys.list(String(branch)), queryFn }), {
      wrapper,
    });
    return queryFn;
  });
  const counts = () => reads.map((read) => read.mock.calls.length);
  await wait(1000);
  for (let sale = 0; sale < 5; sale++) {
    refresh(queryClient, orderKeys.lists(), availabilityKeys.all);
    await wait(2000);
  }
  expect(counts()).toEqual([6, 1]);
  await act(() => jest.advanceTimersByTimeAsync(5 * 60_000));
  expect(counts()).toEqual([6, 2]);
  // Somebody has brought some, and stands before the terminal with it.
  act(() => readStockNow(queryClient));
  await wait(1000);
  expect(counts()).toEqual([7, 3]);
});

// An event for a list without a screen costs no reading, but it must not be forgotten: the board
// that opens next has to show 2, not the 1 that was read before.
it('leaves what no screen shows until one does', async () => {
  const { unmount } = await openBoard();
  unmount();
  readings = 0;
  ticket = 2;
  catchUp(queryClient, KEY);
  await wait(1000);
  expect(readings).toBe(0);
  const { result } = await openBoard();
  expect(result.current.shown).toBe(2);
});

// `checkLater` is called every second with a minute as its limit, and those calls must not put the
// check off. Nothing is read in the first 55 seconds. In the next 30 the line is broken and three
// readings are tried, far closer together than a minute. Once it works again, 75 seconds see only
// two more.
it('what events tell is checked now and then, and soon again where that fails', async () => {
  await openBoard();
  readings = 0;
  const follow = async (seconds: number) => {
    for (let second = 0; second < seconds; second++) {
      checkLater(queryClient, KEY, 60_000);
      await wait(1000);
    }
  };
  await follow(55);
  expect(readings).toBe(0);
  isBroken = true;
  await follow(30);
  expect(readings).toBe(3);
  isBroken = false;
  await follow(75);
  expect(readings).toBe(5);
});

// Both families are open on a screen, so only the focus and the key decide. They are measured one
// after the other, since they share the `readings` counter.
it('while nobody looks at the app, only what rings is read', async () => {
  const families = [KEY, tableKeys.list()];
  for (const family of families) await openBoard(family);
  const readingsOf = async (family: readonly string[]) => {
    readings = 0;
    catchUp(queryClient, family);
    await wait(1000);
    return readings;
  };
  focusManager.setFocused(false);
  expect([await readingsOf(KEY), await readingsOf(tableKeys.list())]).toEqual([1, 0]);
  focusManager.setFocused(true);
  expect(await readingsOf(tableKeys.list())).toBe(1);
  // Gives the decision back to the focus manager's own detection. A fixed value would stay for the
  // tests that follow.
  focusManager.setFocused(undefined);
});

// The reading that is under way took ticket 1 when it started, and the change to 2 is shown
// halfway through it. If its answer were still written, the screen would jump back to 1 for a
// moment.
it('a change that was shown stays when an older reading ends', async () => {
  const { result } = await openBoard();
  catchUp(queryClient, KEY);
  await wait(READING_MS / 2);
  ticket = 2;
  const readAt = queryClient.getQueryState(KEY)?.dataUpdatedAt;
  act(() => showChange(queryClient, { queryKey: KEY }, () => 2));
  // Showing a change is no reading, so the time of the last reading has to stay as it was.
  expect(queryClient.getQueryState(KEY)?.dataUpdatedAt).toBe(readAt);
  // Collects whatever is drawn, because the last value alone would hide a 1 that was soon
  // replaced.
  const drawn = new Set<unknown>();
  const observer = new QueryObserver(queryClient, { queryKey: KEY });
  const draw = () => drawn.add(observer.getCurrentResult().data);
  const stop = observer.subscribe(notifyManager.batchCalls(draw));
  await wait(2000);
  stop();
  expect([...drawn]).toEqual([2]);
  expect(result.current.shown).toBe(2);
});

// Each round fails to read and still writes a new value into the list, which must not pass for a
// successful reading. For the first nine seconds nothing is told. After ten and a half, the time
// told is that of the first failure, within 100 ms of `start`, and not the moment when it was
// noticed.
it('tells since when a list cannot be read, although changes are still shown on it', async () => {
  const { result } = await openBoard();
  const start = Date.now();
  isBroken = true;
  for (let second = 0; second < 10; second++) {
    expect(result.current.unreadSince).toBeNull();
    catchUp(queryClient, KEY);
    showChange(queryClient, { queryKey: KEY }, () => -second);
    await wait(1000);
  }
  await wait(500);
  expect(result.current.unreadSince).toBeGreaterThanOrEqual(start);
  expect(result.current.unreadSince).toBeLessThan(start + 100);
  isBroken = false;
  catchUp(queryClient, KEY);
  await wait(1000);
  expect(result.current.unreadSince).toBeNull();
});

// Events come every 100 ms, so a reading of the list is likely to be under way when `loadMore` is
// pressed. The page must neither get lost nor break off that reading. The third round asks beyond
// page 3, where nothing may be added and the loading sign must go out.
it('the next page waits until the list has been read again', async () => {
  const { result } = renderHook(
    () => {
      const list = useInfiniteQuery({
        queryKey: KEY,
        queryFn: ({ pageParam }) => read().then(() => pageParam),
        initialPageParam: 1,
        getNextPageParam: (page: number) => (page < 3 ? page + 1 : undefined),
      });
      return { pages: list.data?.pages, ...useNextPage(list) };
    },
    { wrapper },
  );
  await wait(1000);
  const events = setInterval(() => catchUp(queryClient, KEY), 100);
  for (const pages of [
    [1, 2],
    [1, 2, 3],
    [1, 2, 3],
  ]) {
    await wait(150);
    act(result.current.loadMore);
    await wait(3000);
    expect(result.current.pages).toEqual(pages);
    expect(result.current.isLoadingMore).toBe(false);
  }
  clearInterval(events);
});

// Page 1 was `ab` when `a` goes, which leaves `bcdefg`. Page 2 is now `de`, and `c` would be in
// neither. The total fell from 7 to 6, so `loadsOn` has the list read anew as `bc` and `de`; the
// next page then adds `fg`.
it('a row that slips into a page that was read, because a colleague deleted another, is not lost', async () => {
  const rows = [...'abcdefg'].map((id) => ({ id }));
  const limit = 2;
  const readPage = async (page: number) => ({
    items: rows.slice((page - 1) * limit, page * limit),
    meta: { page, total: rows.length, limit },
  });
  const { result } = renderHook(
    () => {
      const { data, fetchNextPage } = useInfiniteQuery(
        infiniteQueryOptions({ queryKey: KEY, ...loadsOn(readPage) }),
      );
      return { shown: data?.items.map(({ id }) => id).join(''), fetchNextPage };
    },
    { wrapper },
  );
  await wait(1000);
  rows.splice(0, 1);
  for (const ids of ['bcde', 'bcdefg']) {
    await act(() => result.current.fetchNextPage());
    await wait(1000);
    expect(result.current.shown).toBe(ids);
  }
});

// After the jump the last reading lies an hour in the future. Whatever counts the time since then
// must not wait for the clock to get there again.
it("follows events after the device's clock was set back", async () => {
  const { result } = await openBoard();
  jest.setSystemTime(Date.now() - 3_600_000);
  ticket = 2;
  catchUp(queryClient, KEY);
  await wait(1000);
  expect([result.current.shown, readings]).toEqual([2, 2]);
});

// The clock goes two hours ahead and then back by two hours less `slow`, so it ends `slow` later
// than it began. The time of the reading has to move by the same 240,000 ms, or by nothing where
// the clock was right before.
it.each([
  [' and slow by some minutes before', 240_000],
  ['', 0],
])('knows when something was read after the clock was two hours ahead for a while%s', (_, slow) => {
  lookAtClock();
  const readAt = Date.now();
  queryClient.setQueryData(['before'], 1);
  // Each jump lies between two looks at the clock, as no timer runs in between that could account
  // for the difference.
  for (const change of [7_200_000, slow - 7_200_000]) {
    lookAtClock();
    jest.setSystemTime(Date.now() + change);
  }
  lookAtClock();
  expect(queryClient.getQueryState(['before'])?.dataUpdatedAt).toBe(readAt + slow);
});
