/*
 * Checks what of the query cache reaches the device's key-value store, and what a restart gets
 * back from it. The tests fill a cache that is being persisted, move the fake clock past the delay
 * of the writing, and restore into a fresh `QueryClient` that plays the restarted app. Store,
 * signed-in user, active branch and the catalogues of other branches are shared by the whole
 * module, so hooks and helpers reset them. Where a restarted cache is persisted too, it is
 * restored first, and a change of branch moves the cache before the user store names the new
 * branch.
 */
import { QueryClient, type QueryKey } from '@tanstack/react-query';
import { lookAtClock } from '@/core/dates/deviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { withRoom } from '@/platform/keyValueStore/makeRoom';
import { changeCatalog, forgetBranchCatalogs } from './branchCatalogs';
import {
  clearCatalogCache,
  hasTooOldCatalog,
  restoreCatalogCache,
  startCatalogPersist,
} from './catalogCache';
import { productKeys, tableKeys } from './queryKeys';

/**
 * One of several records: the products on sale go to `kova:rq-on-sale`, and the catalogue of the
 * branch just left to `kova:rq-left-branch`.
 */
const RECORD = 'kova:rq-catalog';
const HOUR = 3_600_000;
/**
 * The filters are part of the key, so a list with `all` but without `isActive` is another query,
 * which the test about room expects to be left out.
 */
const ON_SALE = productKeys.list({ isActive: true, all: true });

/**
 * Jest lifts `jest.mock` above the other statements and lets its factory use outer variables only
 * when their names begin with `mock`. The arrow function reads the value at the time of the call,
 * so a test can change it midway.
 */
let mockIsActive = true;
jest.mock('@/platform/appState', () => ({ appState: { isActive: () => mockIsActive } }));

const caches: QueryClient[] = [];
const stops: (() => void)[] = [];

function newCache() {
  const cache = new QueryClient();
  caches.push(cache);
  return cache;
}

function persistedCache() {
  const cache = newCache();
  stops.push(startCatalogPersist(cache));
  return cache;
}

/**
 * Records carry the `tenantId` and are restored only for the same one. Passing null plays a device
 * without a business, for which nothing is written.
 */
const signIn = (tenantId: string | null) =>
  useCurrentUserStore.setState({ user: tenantId ? ({ tenantId } as CurrentUser['user']) : null });

/**
 * Gives undefined when there is no record, as the parsed null ends the whole optional chain. An
 * empty list would mean a record without queries.
 */
async function savedKeys() {
  const record = JSON.parse((await keyValueStore.getItem(RECORD)) ?? 'null');
  return record?.state.queries.map((query: { queryKey: unknown }) => query.queryKey);
}

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date('2025-01-15T12:00:00Z') });
  mockIsActive = true;
  signIn('t1');
  await keyValueStore.removeItem(RECORD);
});

afterEach(() => {
  // Comes first because some tests make `setItem` fail or count its calls, and the clearing below
  // should meet the real store. `splice(0)` empties the lists while handing over their items, so
  // nothing is stopped twice.
  jest.restoreAllMocks();
  for (const stop of stops.splice(0)) stop();
  for (const cache of caches.splice(0)) cache.clear();
  clearCatalogCache();
});

it('saves the whole catalogue once per burst, and nothing else', async () => {
  const written = jest.spyOn(keyValueStore, 'setItem');
  const cache = persistedCache();
  cache.setQueryData(['pos-orders', 'list'], ['order']);
  const failed = cache.prefetchQuery({
    queryKey: ['menu-plans', 'list'],
    queryFn: () => Promise.reject(new Error('offline')),
    retry: false,
  });
  cache.setQueryData(['menus', 'list'], ['coffee']);
  await jest.advanceTimersByTimeAsync(1000);
  await failed;
  cache.setQueryData(['categories', 'list'], ['drinks']);
  cache.setQueryData(['branches', 'list'], ['Centro']);
  cache.setQueryData(['branches', 'settings', 'b1'], { tipsEnabled: true });
  // The delay runs from the first change and isn't pushed back by later ones: the menus changed at
  // 0 ms and the rest at 1000 ms, nothing is written by 1499 ms, and the one writing comes at 1500
  // ms.
  await jest.advanceTimersByTimeAsync(499);
  expect(written).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(written).toHaveBeenCalledTimes(1);
  // Three of six queries are left: orders and the list of branches aren't part of the catalogue,
  // and the menu plans failed without ever having had data.
  expect(await savedKeys()).toEqual([
    ['menus', 'list'],
    ['categories', 'list'],
    ['branches', 'settings', 'b1'],
  ]);
});

it('keeps what a later reading failed for, and writes nothing anew for the same answer', async () => {
  const cache = persistedCache();
  const read = (queryFn: () => Promise<unknown>) =>
    cache.prefetchQuery({ queryKey: ['menus', 'list'], queryFn, retry: false });
  await read(async () => ['coffee']);
  await jest.advanceTimersByTimeAsync(1500);
  const written = jest.spyOn(keyValueStore, 'setItem');
  written.mockClear();
  // With the default `staleTime` of 0 both of these really read again. The first brings an equal
  // answer, and the second leaves the query in the state `error` with its old data, which has to
  // stay in the record when the categories cause the next writing.
  await read(async () => ['coffee']);
  await read(() => Promise.reject(new Error('offline')));
  await jest.advanceTimersByTimeAsync(1500);
  expect(written).not.toHaveBeenCalled();

  cache.setQueryData(['categories', 'list'], ['drinks']);
  await jest.advanceTimersByTimeAsync(1500);
  expect(await savedKeys()).toEqual([
    ['menus', 'list'],
    ['categories', 'list'],
  ]);
  const restarted = newCache();
  await restoreCatalogCache(restarted);
  expect(restarted.getQueryState(['menus', 'list'])).toMatchObject({
    status: 'success',
    data: ['coffee'],
  });
});

it('keeps what tills sell before anything else, and leaves room for the unsent sales', async () => {
  const cache = persistedCache();
  const set = (millions: number, ...queryKey: unknown[]) =>
    cache.setQueryData(queryKey, 'x'.repeat(millions * 1_000_000));
  // Waits a full minute because the records aren't all due at once: the options are written later
  // than the menus.
  const restored = async () => {
    await jest.advanceTimersByTimeAsync(60_000);
    const restarted = newCache();
    await restoreCatalogCache(restarted);
    const queries = restarted.getQueryCache().getAll();
    return queries.map(({ queryKey, state }) => [queryKey.at(-1), state.isInvalidated]);
  };
  // The products on sale and two bundles make 1.2 + 0.9 + 0.9 = 3.0 million characters, which fit.
  // The third bundle would make it 3.9 and stays out. Below, products of 3.6 million give way to
  // all three bundles, which need 2.7.
  set(1.2, 'products', 'list', { all: true });
  set(1.2, ...ON_SALE);
  for (const id of ['sold most', 'second', 'third']) set(0.9, 'product-modifier-bundle', id);
  // Those hundreds are read again when somebody opens their dish.
  expect(await restored()).toEqual([
    [ON_SALE.at(-1), true],
    ['sold most', false],
    ['second', false],
  ]);

  set(3.6, ...ON_SALE);
  // What is sold of it with a network leaves its room to them.
  expect((await restored()).map(([last]) => last)).toEqual(['sold most', 'second', 'third']);
  expect(cache.getQueryData(ON_SALE)).toHaveLength(3_600_000);
});

it('still has the options in the morning after a day on which nobody has read them again', async () => {
  const cache = persistedCache();
  // Without this, React Query would drop the unobserved options from memory after some minutes,
  // long before the last writing.
  cache.setDefaultOptions({ queries: { gcTime: Number.POSITIVE_INFINITY } });
  const OPTIONS = ['product-modifier-bundle', 'stew'];
  cache.setQueryData(OPTIONS, ['spicy']);
  for (let hour = 0; hour < 13; hour++) {
    cache.setQueryData(['menus', 'list'], [hour]);
    await jest.advanceTimersByTimeAsync(HOUR);
  }
  // The loop takes 13 hours, so the options were read 25 hours before the restart, while the menus
  // last changed 13 hours before it. The age of a single reading must therefore not decide whether
  // the options are restored.
  await jest.advanceTimersByTimeAsync(12 * HOUR);
  const restarted = newCache();
  await restoreCatalogCache(restarted);
  expect(restarted.getQueryData(['menus', 'list'])).toEqual([12]);
  expect(restarted.getQueryData(OPTIONS)).toEqual(['spicy']);
});

it('keeps the products once there is room for them again', async () => {
  const cache = persistedCache();
  const change = async (queryKey: QueryKey, millions: number) => {
    cache.setQueryData(queryKey, 'x'.repeat(millions * 1_000_000));
    await jest.advanceTimersByTimeAsync(120_000);
  };
  await change(['menus', 'list'], 3);
  await change(ON_SALE, 1);
  // Only the menus change here, from 3 million characters to 1. The products have to be in the
  // store afterwards without any change of their own.
  await change(['menus', 'list'], 1);
  const restarted = newCache();
  await restoreCatalogCache(restarted);
  expect(restarted.getQueryData(ON_SALE)).toHaveLength(1_000_000);
});

it('has its products again some minutes after unsent sales took their room', async () => {
  const cache = persistedCache();
  // The wait of five minutes below is as long as React Query keeps unobserved data by default, and
  // the products have to be in memory to be written again.
  cache.setQueryDefaults(ON_SALE, { gcTime: Number.POSITIVE_INFINITY });
  cache.setQueryData(ON_SALE, ['coffee']);
  await jest.advanceTimersByTimeAsync(1500);
  // This writing fails as long as the record of the products exists, so it succeeds only once that
  // record has been given up for it.
  await withRoom(keyValueStore, 'a sale', async () => {
    if (await keyValueStore.getItem('kova:rq-on-sale')) throw new Error('Quota exceeded');
  });
  await jest.advanceTimersByTimeAsync(5 * 60_000);
  const restarted = newCache();
  await restoreCatalogCache(restarted);
  expect(restarted.getQueryData(ON_SALE)).toEqual(['coffee']);
});

it('writes nothing anew after a restart, nor again and again to a full device', async () => {
  persistedCache().setQueryData(ON_SALE, ['coffee']);
  await jest.advanceTimersByTimeAsync(1500);
  const restarted = newCache();
  await restoreCatalogCache(restarted);
  stops.push(startCatalogPersist(restarted));
  const written = jest
    .spyOn(keyValueStore, 'setItem')
    .mockRejectedValue(new Error('Quota exceeded'));
  written.mockClear();
  const read = async (product: string) => {
    await restarted.fetchQuery({ queryKey: ON_SALE, queryFn: async () => [product] });
    await jest.advanceTimersByTimeAsync(1500);
  };
  // The restored answer counts as already written. The first `tea` is new and is tried once in
  // vain, and the second is the same answer, so a full device isn't asked again.
  await read('coffee');
  expect(written).not.toHaveBeenCalled();
  await read('tea');
  await read('tea');
  expect(written).toHaveBeenCalledTimes(1);
});

it('still knows the tables after a restart, and not who sits at them', async () => {
  const cache = persistedCache();
  cache.setQueryData([...tableKeys.list(), 'b1'], ['Mesa 1']);
  cache.setQueryData(tableKeys.openOrders('b1'), ['order']);
  await jest.advanceTimersByTimeAsync(1500);
  const restarted = newCache();
  await restoreCatalogCache(restarted);
  const restored = restarted.getQueryCache().getAll();
  expect(restored.map(({ state }) => state.data)).toEqual([['Mesa 1']]);
});

describe('of a device that starts again without a network', () => {
  const OPTIONS = ['product-modifier-bundle', 'stew'];
  const SETTINGS = ['branches', 'settings', 'centre'];
  const enter = (activeBranchId: string) => useCurrentUserStore.setState({ activeBranchId });
  // Gives products, options and settings in this order. The first two belong to one branch and
  // leave the cache with it, while the settings name their branch in the key and stay.
  const known = (cache: QueryClient) =>
    [ON_SALE, OPTIONS, SETTINGS].map((key) => cache.getQueryData(key));

  afterEach(() => useCurrentUserStore.setState({ activeBranchId: null }));

  it('sells nothing by the prices of the branch before, and has them for whoever goes back there', async () => {
    enter('centre');
    const cache = persistedCache();
    cache.setQueryData(ON_SALE, ['stew for 7900']);
    cache.setQueryData(OPTIONS, ['spicy']);
    cache.setQueryData(SETTINGS, { tipsEnabled: true });
    await jest.advanceTimersByTimeAsync(20_000);
    changeCatalog(cache, 'centre', 'beach');
    enter('beach');
    await jest.advanceTimersByTimeAsync(20_000);

    // Empties what the module remembers of other branches, as the end of the app would. The prices
    // of `centre` can then come only from the device.
    forgetBranchCatalogs();
    const restarted = newCache();
    await restoreCatalogCache(restarted);
    expect(known(restarted)).toEqual([undefined, undefined, { tipsEnabled: true }]);
    changeCatalog(restarted, 'beach', 'centre');
    expect(known(restarted)).toEqual([['stew for 7900'], ['spicy'], { tipsEnabled: true }]);
  });

  it('sells in both branches, wherever it starts again', async () => {
    const restart = async () => {
      // The persister of the old cache has to end first, or two caches would write to the same
      // records.
      for (const stop of stops.splice(0)) stop();
      forgetBranchCatalogs();
      const cache = newCache();
      await restoreCatalogCache(cache);
      stops.push(startCatalogPersist(cache));
      return cache;
    };
    const goTo = (cache: QueryClient, from: string, to: string) => {
      changeCatalog(cache, from, to);
      enter(to);
    };
    enter('centre');
    let cache = persistedCache();
    cache.setQueryData(ON_SALE, ['stew for 7900']);
    cache.setQueryData(OPTIONS, ['spicy']);
    await jest.advanceTimersByTimeAsync(20_000);
    goTo(cache, 'centre', 'beach');
    cache.setQueryData(ON_SALE, ['stew for 9900']);
    // The battery dies before the options’ record was due.
    for (const _day of ['first', 'second']) {
      await jest.advanceTimersByTimeAsync(2000);
      cache = await restart();
      // The options were only ever set in `centre`, so seeing them here would mean that they
      // leaked into `beach`. The settings are never set in this test and stay undefined
      // throughout. The second round shows that a restored catalogue survives being left and
      // restored once more.
      expect(known(cache)).toEqual([['stew for 9900'], undefined, undefined]);
      goTo(cache, 'beach', 'centre');
      await jest.advanceTimersByTimeAsync(2000);
      cache = await restart();
      expect(known(cache)).toEqual([['stew for 7900'], ['spicy'], undefined]);
      goTo(cache, 'centre', 'beach');
    }
  });

  it('keeps the branch that was just left with one writing of each record, also when the clock is set meanwhile', async () => {
    enter('centre');
    const cache = persistedCache();
    cache.setQueryData(ON_SALE, 'x'.repeat(1_000_000));
    await jest.advanceTimersByTimeAsync(60_000);
    const written = jest.spyOn(keyValueStore, 'setItem');
    written.mockClear();
    changeCatalog(cache, 'centre', 'beach');
    enter('beach');
    cache.setQueryData(ON_SALE, 'y'.repeat(1_000_000));
    cache.setQueryData(['menus', 'list'], ['lunch']);
    // Moves the date but fires no timers, so a writing that is already due later keeps its delay.
    // `lookAtClock` makes the app notice the jump, which must not cause a second writing of the
    // same record.
    jest.setSystemTime(Date.now() - HOUR);
    lookAtClock();
    await jest.advanceTimersByTimeAsync(60_000);
    const records = written.mock.calls.map(([key]) => key);
    expect(records.sort()).toEqual(['kova:rq-catalog', 'kova:rq-left-branch', 'kova:rq-on-sale']);
  });

  it('goes on with a record in its agreed form, which names no branch', async () => {
    enter('centre');
    const queries = [{ queryKey: ON_SALE, state: { data: ['stew'], dataUpdatedAt: Date.now() } }];
    // Neither the record nor its query tells a branch or a `queryType`. Records of this form have
    // to stay readable even while a branch is active.
    const record = { v: 1, t: Date.now(), tenantId: 't1', state: { queries } };
    await keyValueStore.setItem('kova:rq-on-sale', JSON.stringify(record));
    const cache = newCache();
    await restoreCatalogCache(cache);
    expect(cache.getQueryData(ON_SALE)).toEqual(['stew']);
  });
});

it('writes neither in the background nor without a business', async () => {
  const cache = persistedCache();
  const change = async () => {
    // The time makes every change a new answer. Equal data wouldn't be written in the last step
    // either, and the test would fail for the wrong reason.
    cache.setQueryData(['menus', 'list'], [Date.now()]);
    await jest.advanceTimersByTimeAsync(1500);
  };
  mockIsActive = false;
  await change();
  mockIsActive = true;
  signIn(null);
  await change();
  expect(await savedKeys()).toBeUndefined();
  signIn('t1');
  await change();
  expect(await savedKeys()).toEqual([['menus', 'list']]);
});

it('leaves nothing behind after a sign-out', async () => {
  const cache = persistedCache();
  cache.setQueryData(['menus', 'list'], ['coffee']);
  await jest.advanceTimersByTimeAsync(1500);
  cache.clear();
  clearCatalogCache();
  // Gives a writing that was still due the time to happen, so that one which outlived the sign-out
  // would show up here.
  await jest.advanceTimersByTimeAsync(1500);
  expect(await savedKeys()).toBeUndefined();
});

describe('restoring', () => {
  async function restoredProducts(hoursLater: number, tenantId: string) {
    persistedCache().setQueryData(['menus', 'list'], ['coffee']);
    await jest.advanceTimersByTimeAsync(1500);
    jest.setSystemTime(Date.now() + hoursLater * HOUR);
    signIn(tenantId);
    const cache = newCache();
    await restoreCatalogCache(cache);
    const { data, dataUpdatedAt = 0 } = cache.getQueryState(['menus', 'list']) ?? {};
    // Rounding hides the 1.5 seconds that passed before the record was written.
    return data ? [data, Math.round((Date.now() - dataUpdatedAt) / HOUR)] : undefined;
  }

  // The expected value is the data with its age in hours: 23 is accepted and 25 is not. With the
  // clock set back 90,000 hours, over ten years, the reading lies in the future, and it is given
  // an age of 24 hours instead of a negative one.
  it.each<[string, number, string, unknown]>([
    ['a recent record', 23, 't1', [['coffee'], 23]],
    // Its menu must not count as the one in force.
    [
      'for an old one what a clock that begins years back has not reached',
      -90_000,
      't1',
      [['coffee'], 24],
    ],
    ['not an old one', 25, 't1', undefined],
    ['not another business’s', 1, 't2', undefined],
  ])('takes %s', async (_case, hoursLater, tenantId, expected) => {
    expect(await restoredProducts(hoursLater, tenantId)).toEqual(expected);
  });

  it('still takes a record that was renewed by a clock a day behind once that is put right', async () => {
    const DISHES = ['menus', 'list'];
    const start = async () => {
      const cache = newCache();
      cache.setDefaultOptions({ queries: { gcTime: Number.POSITIVE_INFINITY } });
      await restoreCatalogCache(cache);
      const stop = startCatalogPersist(cache);
      stops.push(stop);
      return { cache, stop };
    };
    persistedCache().setQueryData(DISHES, ['coffee']);
    await jest.advanceTimersByTimeAsync(1500);
    for (const stop of stops.splice(0)) stop();

    jest.setSystemTime(Date.now() - 26 * HOUR);
    const { cache, stop } = await start();
    expect(cache.getQueryData(DISHES)).toEqual(['coffee']);
    cache.setQueryData(['categories', 'list'], ['drinks']);
    await jest.advanceTimersByTimeAsync(20 * HOUR);
    cache.setQueryData(['categories', 'list'], ['drinks', 'food']);
    await jest.advanceTimersByTimeAsync(2 * HOUR);
    stop();

    // If the record was first written at hour 0, the slow clock renews it at -26 and -6 and stops
    // at -4. Put right, it shows 22, so the last writing looks 28 hours old although two hours
    // have passed. Judging by that time alone would lose the dishes.
    jest.setSystemTime(Date.now() + 26 * HOUR);
    expect((await start()).cache.getQueryData(DISHES)).toEqual(['coffee']);
    expect(hasTooOldCatalog()).toBe(false);
  });

  it('takes what a clock a day ahead calls too old as soon as that is put right', async () => {
    persistedCache().setQueryData(ON_SALE, ['coffee']);
    await jest.advanceTimersByTimeAsync(1500);
    for (const stop of stops.splice(0)) stop();

    jest.setSystemTime(Date.now() + 30 * HOUR);
    lookAtClock();
    const cache = newCache();
    await restoreCatalogCache(cache);
    stops.push(startCatalogPersist(cache));
    const queryFn = () => Promise.reject(new Error('offline'));
    // Leaves the query in the cache as failed, so the restoring below has to replace an error and
    // not just fill an empty place.
    await cache.prefetchQuery({ queryKey: ON_SALE, queryFn, retry: false });
    expect([cache.getQueryState(ON_SALE)?.status, hasTooOldCatalog()]).toEqual(['error', true]);

    jest.setSystemTime(Date.now() - 30 * HOUR);
    lookAtClock();
    // Moves no time, but lets the promises started by the look at the clock finish.
    await jest.advanceTimersByTimeAsync(0);
    expect(cache.getQueryState(ON_SALE)).toMatchObject({ status: 'success', data: ['coffee'] });
    expect(hasTooOldCatalog()).toBe(false);
  });

  // Kitchen tickets age sooner than the menus, which are still taken after 23 hours: here the
  // limit lies between three and five.
  it.each([
    [3, ['Mesa 4']],
    [5, undefined],
  ])('takes a kitchen’s tickets after %s hours as %j', async (hoursLater, expected) => {
    const cache = persistedCache();
    const tickets = ['kds', 'orders', 's1'];
    cache.setQueryData(tickets, ['Mesa 4']);
    await jest.advanceTimersByTimeAsync(1500);
    const readAt = cache.getQueryState(tickets)?.dataUpdatedAt;
    jest.setSystemTime(Date.now() + hoursLater * HOUR);
    const restarted = newCache();
    await restoreCatalogCache(restarted);
    expect(restarted.getQueryState(tickets)?.data).toEqual(expected);
    // The screen tells how old they are.
    if (expected) expect(restarted.getQueryState(tickets)?.dataUpdatedAt).toBe(readAt);
  });

  it('takes the products out of a record that held everything, and still has them the next time', async () => {
    const held = (queryKey: QueryKey, data: unknown) => ({
      queryKey,
      state: { data, dataUpdatedAt: Date.now() },
    });
    const queries = [held(['menus', 'list'], ['lunch']), held(ON_SALE, 'x'.repeat(2_000_000))];
    const record = { v: 1, t: Date.now(), tenantId: 't1', state: { queries } };
    await keyValueStore.setItem(RECORD, JSON.stringify(record));
    // No persister runs here, so the restoring itself has to move the products to their own
    // record. The first start finds them in the old record, the second only where the first has
    // put them.
    for (const _start of ['first', 'second']) {
      const cache = newCache();
      await restoreCatalogCache(cache);
      expect(cache.getQueryData(ON_SALE)).toHaveLength(2_000_000);
      expect(await savedKeys()).toEqual([['menus', 'list']]);
    }
  });

  it('reads again what a quick close may have left out', async () => {
    persistedCache().setQueryData(['menus', 'list'], ['coffee']);
    await jest.advanceTimersByTimeAsync(1500);
    const cache = newCache();
    await restoreCatalogCache(cache);
    const queryFn = async () => ['coffee', 'tea'];
    // The data is seconds old and would be fresh for an hour by this `staleTime`. It is read again
    // only because restored menus count as invalidated.
    const query = { queryKey: ['menus', 'list'], queryFn, staleTime: HOUR };
    expect(await cache.fetchQuery(query)).toEqual(['coffee', 'tea']);
  });

  // Broken JSON, valid JSON without a record, and a record whose queries are no list. The time in
  // the last is the very moment at which the fake clock starts and its business is the one signed
  // in, so only its queries can be the reason to ignore it.
  it.each(['{"v":1', 'null', '{"v":1,"t":1736942400000,"tenantId":"t1","state":{"queries":7}}'])(
    'ignores the unreadable record %s',
    async (record) => {
      await keyValueStore.setItem(RECORD, record);
      const cache = newCache();
      await restoreCatalogCache(cache);
      expect(cache.getQueryCache().getAll()).toEqual([]);
    },
  );
});
