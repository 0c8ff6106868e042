/*
 * Tests how readAhead fills the query cache with tables and product options, against a demo
 * service that notes requests in shift.demo.switches.received. Each test has its own shift and
 * AbortController; for a second run it aborts the first, makes a new controller and starts again.
 * Pauses take real time, while hours are skipped by moving the clock, which the test then
 * restores.
 */
import '@/core/device/writeBehindStorage';
import { waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { setClockAhead } from '#tests/setClockAhead';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { touches } from '@/core/device/touches';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { bundleItemsQuery } from '@/domain/catalog/products/bundleQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import { variantsQuery } from '@/domain/catalog/products/variantQueries';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import { appState } from '@/platform/appState';
import { recordPick } from '../../add/frequentProducts';
import { readAhead } from './readAhead';

jest.spyOn(appState, 'isActive').mockReturnValue(true);

let shift: Awaited<ReturnType<typeof startTestShift>>;
let stay: AbortController;
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  stay = new AbortController();
});
afterEach(async () => {
  // Comes first, so that the run is told to stop before the shift it reads from ends.
  stay.abort();
  await shift.end();
});

/**
 * Nobody waits for the promise: the tests watch requests and cache instead. The signal is taken at
 * the call, so a new controller has to be in place before it.
 */
const start = () => void readAhead(queryClient, BRANCHES.center, stay.signal);
/**
 * The slash keeps a plain 'products' path out of the count.
 */
const optionCalls = () =>
  shift.demo.switches.received.filter(({ path }) => path.startsWith('products/'));
const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

async function untilAllIsRead() {
  const { received } = shift.demo.switches;
  let known: number;
  do {
    // Half a second without a new request isn't enough while one is still under way, and none
    // under way may be just a gap between two, so both must hold.
    known = received.length;
    await pause(500);
  } while (received.length > known || queryClient.isFetching() > 0);
}

it('learns the tables and all that there is to choose, what sells most first, while nobody uses the device', async () => {
  recordPick(productId('Papas fritas'));
  touches.note();
  start();
  await waitFor(() => expect(shift.demo.switches.received).not.toEqual([]));
  // The touch noted before the start has to be at least a second old by the first request.
  expect(touches.restingFor()).toBeGreaterThanOrEqual(1000);

  await waitFor(() => {
    for (const { queryKey } of [
      modifierBundleQuery(productId('Barros Luco')),
      variantsQuery(productId('Cappuccino')),
      bundleItemsQuery(productId('Colación')),
      tablesQuery(BRANCHES.center),
    ]) {
      expect(queryClient.getQueryData(queryKey) !== undefined).toBe(true);
    }
  });
  expect(optionCalls()[0]?.path).toContain(productId('Papas fritas'));
});

it('leaves people their turn after the clock was set back, and reads nothing over and over', async () => {
  start();
  const tables = () =>
    shift.demo.switches.received.filter(({ path }) => path === 'dining-tables').length;
  const { queryKey } = modifierBundleQuery(productId('Barros Luco'));
  await waitFor(() => expect(queryClient.getQueryData(queryKey) !== undefined).toBe(true));
  // Taken before the spy is set, or the mock would call itself.
  const { now } = Date;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() - 3_600_000);
  stay.abort();
  stay = new AbortController();
  const before = tables();
  start();
  await pause(1500);
  // The answers in the cache are now dated an hour ahead. One more reading of the tables is fine;
  // several within 1.5 seconds would be a loop.
  expect(tables() - before).toBeLessThanOrEqual(1);
  clock.mockRestore();
});

it('asks for options twice a day, and for new products each half hour', async () => {
  const onSale = allProductsQuery({ isActive: true });
  const { queryKey } = modifierBundleQuery(productId('Barros Luco'));
  start();
  await waitFor(() => expect(queryClient.getQueryData(queryKey) !== undefined).toBe(true));
  await untilAllIsRead();
  for (const [hours, isAsked] of [
    [11, false],
    [13, true],
  ] as const) {
    const clock = setClockAhead(hours * 3_600_000);
    stay.abort();
    stay = new AbortController();
    // Leaves only this round's requests for optionCalls to find.
    shift.demo.switches.received.length = 0;
    const { dataUpdatedAt } = queryClient.getQueryState(onSale.queryKey) ?? {};
    start();
    // The product list is read again in both rounds, which proves the new run is at work.
    // Otherwise a lack of option calls after 11 hours would say nothing.
    await waitFor(() =>
      expect(queryClient.getQueryState(onSale.queryKey)?.dataUpdatedAt).not.toBe(dataUpdatedAt),
    );
    await untilAllIsRead();
    expect(optionCalls().length > 0).toBe(isAsked);
    clock.mockRestore();
  }
});

it('soon learns what sizes cost here that it knows only at their general prices', async () => {
  const sizes = variantsQuery(productId('Cappuccino'));
  shift.demo.switches.add({ path: '**/branch-prices', times: 99, answer: { status: 503 } });
  // Without retries the fetch ends at the first refusal, and the test goes on even if it fails.
  await queryClient.fetchQuery({ ...sizes, retry: false }).catch(() => undefined);
  shift.demo.switches.clear();
  const readAt = () => queryClient.getQueryState(sizes.queryKey)?.dataUpdatedAt;
  expect(readAt()).toBe(0);
  const clock = setClockAhead(61_000);
  start();
  await waitFor(() => expect(readAt()).toBeGreaterThan(0));
  clock.mockRestore();
});

it('leaves the service alone for as long as it asks for', async () => {
  const refusal = { status: 429, headers: { 'Retry-After': '1' } };
  shift.demo.switches.add({ path: 'products/*/**', answer: refusal });
  start();
  await waitFor(() => expect(optionCalls().length).toBeGreaterThan(0));
  // Stays within the one second that Retry-After asks for, so no further call is due yet.
  await pause(700);
  // The other of two may have been on its way.
  expect(optionCalls().length).toBeLessThanOrEqual(2);
});
