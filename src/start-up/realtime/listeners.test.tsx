/*
 * Runs the realtime hooks against a demo service whose state the tests change directly and whose
 * events they can send by hand. `openDevice` mounts the hooks and lists, waits until the first
 * reads are over and empties the records of calls and toasts. After that a test changes the state,
 * emits, and checks either what the lists show or which calls the service received. The signed-in
 * shift, the query client, the demo state and the toasts are shared by the whole run, so a setting
 * or switch stays for later tests unless it is put back.
 */
import '@/core/device/writeBehindStorage';
import { focusManager, useQuery } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { onlineOrderView } from '#demo/flows/onlineOrders';
import { changed, orderView } from '#demo/flows/orderBook';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { tableKeys } from '@/core/cache/queryKeys';
import { env } from '@/core/config/env';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { tokenStore } from '@/core/session/tokenStore';
import { useOnlineOrdersRealtime } from '@/domain/alerts/useOnlineOrdersRealtime';
import { useRealtimeDown } from '@/domain/alerts/useRealtimeDown';
import { disconnectSocket, getSocket } from '@/domain/live/realtime/socket';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useOnlineOrder, useOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import { dueOf } from '@/domain/orders/orderActions';
import { useOrder, useOrders } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { flushOffline, startOfflineQueue } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { createRandom } from '../../../scripts/crash/random';
import { BOLDO, queueSale, sampleSale } from '../../../scripts/crash/sampleSales';
import { usePosRealtime } from './usePosRealtime';

// Jest lifts this above the imports, so whoever reads `env` gets this one plain object.
// `beforeAll` writes the socket's address into it once the demo service has one.
jest.mock('@/core/config/env', () => ({ env: { wsUrl: '' } }));

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Emptied by setting its length, never replaced, because the adapter below keeps pushing to this
 * same array.
 */
const toasts: AddToastOptions[] = [];

beforeAll(async () => {
  // `push` answers the new length, which serves as the toast's id: '1' for the first after the
  // list was emptied, '2' for the next.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
  // The path of the API is no part of the socket's address.
  Object.assign(env, { wsUrl: shift.demo.apiUrl });
  const json = { email: 'duena@boldo.test', password: SAMPLE_PASSWORD };
  const session = await apiClient.post('auth/login', { json }).json<{ accessToken: string }>();
  await tokenStore.persist(session.accessToken);
});

afterAll(async () => {
  // The link goes first, so that the end of the service is not taken for a drop to recover from.
  disconnectSocket();
  await shift.end();
});

/** A signed-in device with two screens that follow online orders. */
async function openDevice() {
  const device = renderHook(
    () => {
      usePosRealtime();
      // Mounted twice, as by two screens. An event must still count once, which the test of the
      // notices would show.
      useOnlineOrdersRealtime();
      useOnlineOrdersRealtime();
      useOnlineOrders();
      useActiveSession(BRANCHES.center);
      useQuery({
        queryKey: tableKeys.list(),
        // A bare read under the key of the tables, so that a refresh of that key has a mounted
        // query to fetch for.
        queryFn: () => apiClient.get('dining-tables').json(),
      });
      // `result.current` of a device is therefore its list of orders; the other hooks are there
      // for their reads and effects.
      return useOrders({});
    },
    { wrapper: shift.wrapper },
  );
  await waitFor(() => expect(getSocket().connected).toBe(true));
  await pause(400);
  // The link stands since then, and the lists are read once more for it.
  await pause(500);
  // Drops the calls that opening the device caused, so that a test counts its own.
  shift.takeCalls();
  toasts.length = 0;
  return device;
}

/** Ends only once the service has answered all that was asked by then. */
/** `id` is that of the sale which it has become. */
async function acceptWebOrder(paymentStatus: 'PAID' | 'UNPAID') {
  // One Barros Luco costs 7900, the amount that the tests below expect as due. `web` is the demo's
  // own row: setting its payment status later changes what the service answers.
  const items = [{ product: 'Barros Luco' }];
  const web = placeOnlineOrder(shift.demo, { items, paymentStatus });
  const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
  return { web, id };
}

/**
 * Waits at least this long, inside `act` so that React applies the updates that come meanwhile,
 * and then until no query is fetching. Without the second wait, a read under way could slip into
 * the calls of the next check.
 */
async function pause(milliseconds: number) {
  await act(() => new Promise((resolve) => setTimeout(resolve, milliseconds)));
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
}

/**
 * Sends an event and changes nothing in the state. Where a read should bring something new, the
 * test changes the state first.
 */
const emit = (event: string, payload?: unknown) => shift.demo.realtime.emitToAll(event, payload);

it('reads every list a few times only while hundreds of events arrive', async () => {
  const { unmount } = await openDevice();
  const start = Date.now();
  // 20 rounds of 5 pairs make 200 events, spread over at least a second.
  for (let tick = 0; tick < 20; tick += 1) {
    for (let event = 0; event < 5; event += 1) {
      emit('order:created');
      emit('online:order_updated');
    }
    await pause(50);
  }
  // Taken from the real time passed, since a pause may last longer than asked. If the loop takes
  // 1000 ms, that is 4 quarters, and a list may be read 5 times at most: once a quarter and once
  // for the last events.
  const quarters = (Date.now() - start) / 250;
  // Longer than a quarter of a second, so that a read held back by the last events is counted too.
  await pause(400);
  const calls = shift.takeCalls();
  for (const list of ['GET pos-orders', 'GET dining-tables', 'GET online-orders']) {
    const reads = calls.filter((call) => call === list).length;
    // Without this, lists that never react to an event would pass as well.
    expect(reads).toBeGreaterThan(0);
    expect(reads).toBeLessThanOrEqual(quarters + 1);
  }
  unmount();
});

it('shows what an event tells of an order without asking for it', async () => {
  const { result, unmount } = await openDevice();
  const shownAs = (id: string) => result.current.data?.items.find((one) => one.id === id)?.status;
  const [order] = [...shift.demo.state.orders.values()].filter(({ status }) => status === 'READY');
  if (!order) throw new Error('Nothing is ready.');
  for (const status of ['DELIVERED', 'COMPLETED'] as const) {
    // The demo's order changes along with the event, so that a read would show the same status and
    // only the record of calls can tell the two ways apart.
    Object.assign(order, { status, updatedAt: shift.demo.clock.iso() });
    emit('order:updated', orderView(order));
    await waitFor(() => expect(shownAs(order.id)).toBe(status));
  }
  // Leaves time for a read that is merely put off; none may come.
  await pause(1000);
  expect(shift.takeCalls()).not.toContain('GET pos-orders');
  unmount();
});

it('while nobody looks at the app, orders still follow events, and only web orders are read', async () => {
  const { result, unmount } = await openDevice();
  const [order] = [...shift.demo.state.orders.values()].filter(
    ({ status }) => status === 'PENDING',
  );
  if (!order) throw new Error('Nothing waits for the kitchen.');
  // React Query now takes the app for out of sight, until the focus is set again below.
  focusManager.setFocused(false);
  order.notes = 'Sin sal';
  // The notes have to arrive with the order's own event: the two bare events after it carry
  // nothing to show, and the check of the calls rules out a read of the orders.
  changed(shift.demo, order);
  emit('order:created');
  emit('online:order_updated');
  const notes = () => result.current.data?.items.find(({ id }) => id === order.id)?.notes;
  await waitFor(() => expect(notes()).toBe('Sin sal'));
  await pause(1000);
  // A set, because it does not matter how often the web orders were read, only that nothing else
  // was.
  expect(new Set(shift.takeCalls())).toEqual(new Set(['GET online-orders']));

  focusManager.setFocused(true);
  await pause(300);
  const calls = shift.takeCalls().filter((call) => /orders|tables/.test(call));
  // The lists that missed events are read once each on return. The pattern would match web orders
  // too, so this also shows that they are not read again, having been kept up to date out of
  // sight.
  expect(calls.sort()).toEqual(['GET dining-tables', 'GET pos-orders']);
  // Hands the question of focus back to React Query; `true` would hold for all later tests.
  focusManager.setFocused(undefined);
  unmount();
});

it('shows what a customer adds to an online order that is open on the screen', async () => {
  const [row] = shift.demo.state.onlineOrders.values();
  if (!row) throw new Error('Nobody ordered from outside.');
  const device = renderHook(
    () => {
      useOnlineOrdersRealtime();
      return useOnlineOrder(row.id).data?.items.length;
    },
    { wrapper: shift.wrapper },
  );
  const count = row.items.length;
  // The first read has to be over before the order grows, or it could bring the doubled list
  // without any event.
  await waitFor(() => expect(device.result.current).toBe(count));
  // The items are spread before the push, so the list doubles exactly once.
  row.items.push(...row.items);
  // Carries no payload, so the new items can come only from reading the order again.
  emit('online:order_updated');
  await waitFor(() => expect(device.result.current).toBe(count * 2));
  device.unmount();
});

it('reads its web orders again for one that is new here, and not for those of other branches', async () => {
  const { unmount } = await openDevice();
  const { state } = shift.demo;
  const [row] = state.onlineOrders.values();
  if (!row) throw new Error('Nobody ordered from outside.');
  for (const branchId of [BRANCHES.beach, BRANCHES.center]) {
    // A known order under an id that no list holds. The beach comes first and must cause no read;
    // the center, with the same id, must cause one.
    emit('online:order_updated', { ...onlineOrderView(state, row), id: 'unheard of', branchId });
    await pause(700);
    expect(shift.takeCalls().includes('GET online-orders')).toBe(branchId === BRANCHES.center);
  }
  unmount();
});

it('announces online orders of this branch, counted on one notice', async () => {
  const { unmount } = await openDevice();
  // The second event repeats the id and is not counted again. The one of another branch is left
  // out as well, while the one without a payload counts, as it names no other branch. So the
  // notice goes from one order to '2 pedidos nuevos', under the same key.
  for (const _time of [1, 2]) emit('online:new_order', { id: 'one', branchId: BRANCHES.center });
  emit('online:new_order', { branchId: 'another' });
  emit('online:new_order');
  emit('online:order_reversed', { branchId: 'another' });
  // Reversals follow the same rule: the other branch stays silent, an empty payload is announced.
  // They have no key to share a notice by.
  emit('online:order_reversed', null);
  await waitFor(() =>
    expect(toasts.map(({ title, dedupeKey }) => [title, dedupeKey])).toEqual([
      ['Nuevo pedido online', 'new-online-order'],
      ['2 pedidos nuevos', 'new-online-order'],
      ['Pago de un pedido online revertido', undefined],
    ]),
  );
  unmount();
});

it('shows what a guest pays on the web on the page of the sale, which no event tells', async () => {
  const { unmount } = await openDevice();
  const { demo } = shift;
  const web = placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
  await pause(500);
  // Opened after the events of the conversion have settled, so that what changes from here on
  // comes from the web order's events.
  const sale = renderHook(() => useOrder(id).data, { wrapper: shift.wrapper });
  await waitFor(() => expect(sale.result.current && dueOf(sale.result.current)).toBe(7900));
  web.paymentStatus = 'PAID';
  // Tells of the web order alone. The page has to find out by itself that 7900 due has become 0.
  emit('online:order_updated', onlineOrderView(demo.state, web));
  await waitFor(() => expect(sale.result.current && dueOf(sale.result.current)).toBe(0));
  web.paymentStatus = 'REFUNDED';
  // Names the order but not its payment, so the 7900 that is due again has to be looked up.
  emit('online:order_reversed', { id: web.id, branchId: web.branchId });
  await waitFor(() => expect(sale.result.current && dueOf(sale.result.current)).toBe(7900));
  sale.unmount();
  unmount();
});

it('lists a new order that was paid on the web as paid, though its event leaves out what was paid', async () => {
  const { demo } = shift;
  const items = [{ product: 'Barros Luco' }];
  const web = placeOnlineOrder(demo, { items, paymentStatus: 'PAID' });
  const { result, unmount } = await openDevice();
  // Keeps the service from telling of the sale itself; the device hears of it through the event
  // made below.
  const silence = jest.spyOn(demo.realtime, 'emit').mockImplementation();
  const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
  silence.mockRestore();
  // The event goes out without `amountPaid`, so the list must learn from the web order that
  // nothing is due.
  const { amountPaid, ...event } = orderView(found(demo.state.orders.get(id), 'the sale'));
  emit('order:created', event);
  await pause(1000);
  // One entry in the array also shows that the sale is listed once.
  expect(result.current.data?.items.filter((one) => one.id === id).map(dueOf)).toEqual([0]);
  unmount();
});

it('lists what is left to pay after a round, though the sale got its web payment only after a look', async () => {
  const { result, unmount } = await openDevice();
  const { demo } = shift;
  demo.settings.salesTellWebPayments = false;
  const { id } = await acceptWebOrder('PAID');
  const listed = () => result.current.data?.items.filter((one) => one.id === id).map(dueOf);
  await waitFor(() => expect(listed()).toEqual([0]));
  const sale = found(demo.state.orders.get(id), 'the sale');
  // Now the sale itself holds the payment that the device had already worked out from the web
  // order. With the round it costs 7900 + 1990 = 9890, less 7900 paid leaves 1990. Counting the
  // payment from both sources would hide that rest.
  payAsColleague(sale, 'Débito', 7900);
  Object.assign(sale.payments[0] ?? {}, { offlineId: null });
  const addItems = [{ productId: productId('Espresso'), quantity: 1, unitPrice: '1990' }];
  await apiClient.post(`pos-orders/${id}/modify`, { json: { addItems } });
  await waitFor(() => expect(listed()).toEqual([1990]));
  // Put back for the tests that follow, which share these settings.
  demo.settings.salesTellWebPayments = true;
  unmount();
});

it('lists what was paid on the web as soon as somebody has found it, however slowly', async () => {
  const { demo } = shift;
  demo.settings.salesTellWebPayments = false;
  const { id } = await acceptWebOrder('PAID');
  const { unmount } = renderHook(usePosRealtime, { wrapper: shift.wrapper });
  await pause(900);
  // Forgets what was found so far, so that the list starts from nothing and the payment has to be
  // looked up again.
  queryClient.clear();
  // Slows the look at the web order, so that the list is seen with 7900 due before the payment is
  // found. The wait for 0 gets a longer limit for the same reason.
  demo.switches.add({ method: 'GET', path: 'online-orders**', delayMs: 700 });
  const list = renderHook(() => useOrders({}).data, { wrapper: shift.wrapper });
  const listed = () => list.result.current?.items.filter((one) => one.id === id).map(dueOf);
  await waitFor(() => expect(listed()).toEqual([7900]));
  await waitFor(() => expect(listed()).toEqual([0]), { timeout: 3000 });
  demo.settings.salesTellWebPayments = true;
  list.unmount();
  unmount();
});

it('lists what was paid on the web once somebody has looked at its sale, without an event', async () => {
  const { demo } = shift;
  demo.settings.salesTellWebPayments = false;
  // The device is to know this sale from its first read, not from an event.
  const silence = jest.spyOn(demo.realtime, 'emit').mockImplementation();
  const { web, id } = await acceptWebOrder('UNPAID');
  silence.mockRestore();
  const { result, unmount } = await openDevice();
  const listed = () => result.current.data?.items.filter((one) => one.id === id).map(dueOf);
  expect(listed()).toEqual([7900]);
  web.paymentStatus = 'PAID';
  // Called directly, not through a query of a screen: the fetch itself must pass on to the list
  // what it learned.
  await act(() => fetchOrderById(id));
  await waitFor(() => expect(listed()).toEqual([0]));
  demo.settings.salesTellWebPayments = true;
  unmount();
});

it('lists an account as paid, though an earlier event of the same moment is looked into for longer', async () => {
  const { demo } = shift;
  const web = placeOnlineOrder(demo, { items: [{ product: 'Barros Luco' }] });
  const { result, unmount } = await openDevice();
  const silence = jest.spyOn(demo.realtime, 'emit').mockImplementation();
  const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
  silence.mockRestore();
  const sale = found(demo.state.orders.get(id), 'the sale');
  const event = orderView(sale);
  // Holds each look at the web orders for a second, so that the look caused by the first event is
  // still under way when the second event arrives.
  demo.switches.add({ method: 'GET', path: 'online-orders**', times: 9, delayMs: 1000 });
  emit('order:updated', event);
  const listed = () => result.current.data?.items.filter((one) => one.id === id).map(dueOf);
  await waitFor(() => expect(listed()).toEqual([7900]));
  payAsColleague(sale, 'Débito', 7900);
  // Both events bear the same time, so `updatedAt` cannot tell which is newer. The one that
  // arrived later has to win.
  emit('order:updated', { ...orderView(sale), updatedAt: event.updatedAt });
  await waitFor(() => expect(listed()).toEqual([0]));
  // Outlasts the slow look of 1000 ms, whose late result must not bring the 7900 back.
  await pause(1200);
  expect(listed()).toEqual([0]);
  demo.switches.clear();
  unmount();
});

it('lists the sale of a web order that was accepted without a word', async () => {
  const { result, unmount } = await openDevice();
  // The service turns the web order into a sale by itself and sends no event for that sale, so the
  // device has to go and find it.
  shift.demo.settings.announcesAutomaticSales = false;
  shift.setBranch({ onlineOrderConfirmMode: 'AUTO' });
  const web = placeOnlineOrder(shift.demo, { items: [{ product: 'Barros Luco' }] });
  const sales = () => result.current.data?.items.map(({ id }) => id);
  // The id is read on each try, as it may be set only after the order was placed.
  await waitFor(() => expect(sales()).toContain(web.convertedToPosOrderId), { timeout: 5000 });
  unmount();
});

it('forgets the till that is closed elsewhere, and no other, and names the one that is still open', async () => {
  // Set before the device opens, so that its listeners are bound to this till.
  act(() => useSessionStore.getState().setActiveSession({ id: 'mine' } as PosSession));
  const { unmount } = await openDevice();
  // Neither a foreign id nor a missing one may be taken for the own till.
  emit('pos:session_closed', { sessionId: 'theirs' });
  emit('pos:session_closed');
  await pause(100);
  expect(useSessionStore.getState().activeSession?.id).toBe('mine');
  emit('pos:session_closed', { sessionId: 'mine' });
  await waitFor(() => expect(useSessionStore.getState().activeSession).toBeNull());
  await waitFor(() =>
    expect(toasts).toMatchObject([
      {
        title: 'La caja se cerró desde otro dispositivo',
        description: 'Hay otra caja abierta: podés seguir vendiendo en ella.',
      },
    ]),
  );
  unmount();
});

it('sends what waits for a till once a colleague opens one, also while the link was down', async () => {
  startOfflineQueue();
  const { demo } = shift;
  const { unmount } = renderHook(usePosRealtime, { wrapper: shift.wrapper });
  await waitFor(() => expect(getSocket().connected).toBe(true));
  const till = found(demo.state.tills.get(SAMPLE_TILL), 'the till');
  // In the first round the event of the opened till sets off the sending; in the second none is
  // sent, and the return of the link has to do it.
  for (const isHeard of [true, false]) {
    for (const open of demo.state.tills.values()) open.status = 'CLOSED';
    await queueSale(getSyncStore(), sampleSale(`${isHeard}`, BOLDO, createRandom(1)));
    // The refusal has to be in the store before a till opens, or the sale could go out at its
    // first attempt and prove nothing.
    await flushOffline();
    expect(await getSyncStore().all()).toMatchObject([
      { error: expect.stringMatching(/^No hay caja abierta/) },
    ]);
    demo.state.tills.set('next', { ...till, id: 'next', status: 'OPEN' });
    if (isHeard) emit('pos:session_opened', { sessionId: 'next' });
    else demo.realtime.dropLinks('network');
    // An empty store means the sale has been sent. The limit leaves time for the link to come
    // back.
    await waitFor(async () => expect(await getSyncStore().all()).toEqual([]), { timeout: 5000 });
  }
  // Whoever has nothing to send asks for nothing.
  shift.takeCalls();
  emit('pos:session_opened', { sessionId: 'next' });
  await pause(300);
  expect(shift.takeCalls()).toEqual([]);
  unmount();
});

it('reads orders and the till again when the link is back', async () => {
  const { unmount } = await openDevice();
  shift.demo.realtime.dropLinks('network');
  const calls: string[] = [];
  await waitFor(() => {
    // `takeCalls` empties the record, so the calls are gathered over all tries; the two reads may
    // show up in different ones.
    calls.push(...shift.takeCalls());
    expect(calls).toEqual(expect.arrayContaining(['GET pos-orders', 'GET pos-sessions/active']));
  });
  unmount();
});

it('hears everything again after a sign-out, although an earlier screen is still there', async () => {
  const earlier = await openDevice();
  disconnectSocket();
  const later = await openDevice();
  // Taking down the earlier screen must not remove the listeners that the later one put on the new
  // link.
  earlier.unmount();
  emit('online:new_order');
  await waitFor(() => expect(toasts).toHaveLength(1));
  later.unmount();
});

it('reads orders by the clock from a sign-out until the next link stands', async () => {
  const { unmount } = await openDevice();
  const link = renderHook(() => {
    useRealtimeDown();
    return useLiveRefetch().refetchInterval(
      found(queryClient.getQueryCache().getAll()[0], 'a query'),
    );
  });
  // While the link stands, events do the work and nothing is read by the clock.
  await waitFor(() => expect(link.result.current).toBe(false));
  unmount();
  act(disconnectSocket);
  // In milliseconds: without a link, a read every ten seconds.
  expect(link.result.current).toBe(10_000);
  link.unmount();
});
