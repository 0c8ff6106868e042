/*
 * Drives `useRestock` against the demo server, from the suggestion to the orders that end up in
 * its state. Each test starts a shift, bends the demo state or its answers through `switches`,
 * renders the hook and ends the shift. What the tests protect is that nothing is ordered twice:
 * after a failure, beside a colleague, from an old cache or after a late delivery. A second
 * `renderHook` stands for a page opened anew, because quantities, finished suppliers and known
 * orders live in the state of the hook.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { openPurchaseOrder } from '#demo/flows/purchaseBook';
import { itemId, supplierId } from '#demo/seed/inventory';
import { put } from '#demo/state';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { poKeys } from '@/domain/stock/purchases/purchaseOrderQueries';
import { useRestock } from './useRestock';

/**
 * Blanks the optional fields when an existing order is copied into a new one.
 */
const NO_DETAILS = { expectedDate: undefined, notes: undefined };

type Shift = Awaited<ReturnType<typeof startTestShift>>;

/**
 * With nothing on its way any more, whatever is low is suggested in full.
 */
const cancelOrders = ({ demo }: Shift) => {
  for (const order of demo.state.purchaseOrders.values()) order.status = 'CANCELLED';
};

test('after a failure among several suppliers only the missing orders are created', async () => {
  expectFailures();
  const shift = await startTestShift();
  const { state, switches } = shift.demo;
  const toasts: AddToastOptions[] = [];
  // `push` answers the new length, which serves as the id of the toast.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  for (const name of ['Harina', 'Carne molida']) {
    Object.assign(state.inventoryItems.get(itemId(name)) ?? {}, { quantityOnHand: '1' });
  }
  // The kitchen does without it now.
  const sirloin = state.inventoryItems.get(itemId('Lomo liso'));
  // It would be the lowest of all, but inactive items are left out before anything is suggested.
  Object.assign(sirloin ?? {}, { quantityOnHand: '0', isActive: false });
  cancelOrders(shift);
  const before = state.purchaseOrders.size;
  const restock = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(restock.current.orderCount).toBe(3));
  const fishery = supplierId('Pesquera Caleta Portales');
  act(() => restock.current.setQty(fishery, itemId('Machas'), 4));
  // A negative quantity is held at 0, which drops the line: this supplier's order keeps just the 4
  // packs of Machas.
  act(() => restock.current.setQty(fishery, itemId('Reineta'), -1));

  const refused = supplierId('Distribuidora Los Andes');
  switches.add({
    method: 'POST',
    path: 'purchase-orders',
    answer: { status: 400 },
    // Only this supplier's order is refused. Orders go out one after another by supplier name, so
    // one is created before it and the third is never tried.
    when: ({ body }) => (body as { supplierId?: string }).supplierId === refused,
  });
  expect(await act(() => restock.current.createOrders())).toBe(false);
  expect(toasts.at(-1)?.description).toBe(
    'Se crearon 1 de 3; una falló. Revisá antes de reintentar.',
  );
  // The supplier that got its order no longer counts; the refused one and the untried one remain.
  expect(restock.current.orderCount).toBe(2);

  // Reads still running from the first attempt would otherwise land among the calls counted below.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  shift.takeCalls();
  const [once, twice] = await act(() =>
    Promise.all([restock.current.createOrders(), restock.current.createOrders()]),
  );
  // The second press comes while the first still runs, so it does nothing and answers undefined.
  expect([once, twice]).toEqual([true, undefined]);
  // The whole stock isn't read after each of them.
  const calls = shift.takeCalls();
  const isOrder = (call: string) => call === 'POST purchase-orders';
  // From the first creation up to the last, so a stock read between the two would show here.
  const between = calls.slice(calls.findIndex(isOrder), calls.findLastIndex(isOrder));
  expect(between).not.toContain('GET inventory-items');
  expect(toasts.at(-1)?.title).toBe('2 órdenes creadas');
  const created = [...state.purchaseOrders.values()].slice(before);
  // One order comes from the first attempt and two from the second, with the 4 packs that were
  // typed in before the failure.
  expect(created.map((order) => order.lines.map((line) => line.quantityOrdered))).toEqual([
    ['1'],
    ['1'],
    ['4'],
  ]);

  // Of two suppliers nothing is to come any more.
  const [first, cancelled, delivered] = created;
  Object.assign(cancelled ?? {}, { status: 'CANCELLED' });
  // Everything received means nothing is coming, though the stock itself is still low.
  for (const line of delivered?.lines ?? []) line.quantityReceived = line.quantityOrdered;
  await act(() => queryClient.invalidateQueries());
  // The first hook remembers its suppliers as ordered and would suggest nothing for them.
  const late = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(late.current.orderCount).toBe(2));
  const numbers = [...late.current.onTheirWay.values()].flat().map(({ poNumber }) => poNumber);
  expect(created.filter((order) => numbers.includes(order.poNumber))).toEqual([first]);

  // A colleague with the same list open was a moment faster.
  if (!cancelled) throw new Error('nothing was created');
  // The same items under a new order number, which the open page has not shown yet.
  const items = cancelled.lines.map((line) => ({ ...line, productSupplierId: undefined }));
  const { poNumber } = openPurchaseOrder(shift.demo, { ...cancelled, items, ...NO_DETAILS });
  const sent = state.purchaseOrders.size;
  // The orders are read again before anything is sent, and the new number stops the attempt.
  expect(await act(() => late.current.createOrders())).toBe(false);
  expect(toasts.at(-1)?.title).toContain(poNumber);
  expect(state.purchaseOrders.size).toBe(sent);
  // The warning made that number known, so a second press goes through.
  expect(await act(() => late.current.createOrders())).toBe(true);
  await shift.end();
});

test('whoever could not see yet what is on its way hears of it before ordering it again', async () => {
  const shift = await startTestShift();
  const add = jest.fn();
  setToastAdapter({ add });
  // The orders can't be read, so the page suggests as if nothing were on its way.
  shift.demo.switches.add({ path: 'purchase-orders', times: 9, answer: { status: 400 } });
  const restock = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(restock.current.orderCount).toBe(1));
  expect(restock.current.onTheirWay.size).toBe(0);
  shift.demo.switches.clear();
  // No order was ever shown, so the one found by the fresh read counts as news and nothing is
  // created.
  expect(await act(() => restock.current.createOrders())).toBe(false);
  expect(add.mock.lastCall?.[0].title).toContain('OC-0002');
  await shift.end();
});

test('whoever orders the same as a colleague at the same moment hears of both orders', async () => {
  const shift = await startTestShift();
  const add = jest.fn();
  setToastAdapter({ add });
  cancelOrders(shift);
  const restock = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(restock.current.orderCount).toBe(1));
  const [model] = shift.demo.state.purchaseOrders.values();
  const items = ['Machas', 'Reineta'].map((name) => ({
    inventoryItemId: itemId(name),
    quantityOrdered: '1',
    unitCost: '45000',
  }));
  // The colleague's isn't there yet when the page makes sure that nobody has ordered it.
  let looks = 0;
  // Used only to act at the moment of a read: `when` answers false, so the real answer is given.
  shift.demo.switches.add({
    method: 'GET',
    path: 'purchase-orders',
    when() {
      looks += 1;
      const supplier = supplierId('Pesquera Caleta Portales');
      const order = model && { ...model, supplierId: supplier, items, ...NO_DETAILS };
      // The first read is the check before creating, which finds nothing. The colleague's order
      // appears during the second.
      if (looks === 2 && order) openPurchaseOrder(shift.demo, order);
      return false;
    },
  });
  // The order was created, so the answer is true; the duplicate is only reported.
  expect(await act(() => restock.current.createOrders())).toBe(true);
  await waitFor(() =>
    expect(add.mock.lastCall?.[0].description).toContain('Son iguales: OC-0003, OC-0004.'),
  );
  await shift.end();
});

test('what the page has shown since it opened stops nobody, whatever the device remembered before', async () => {
  const shift = await startTestShift();
  const remembered = { items: [], total: 0, truncated: false };
  // An empty list dated to 1970. Were it taken as what the page has shown, the seeded order would
  // seem new and block the attempt below.
  queryClient.setQueryData(poKeys.whole(), remembered, { updatedAt: 1 });
  const restock = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(restock.current.onTheirWay.size).toBeGreaterThan(0));
  expect(restock.current.orderCount).toBe(0);
  // Earlier orders cover the need, so the line suggests 0 packs, but a typed quantity still makes
  // an order of it.
  act(() => restock.current.setQty(supplierId('Pesquera Caleta Portales'), itemId('Machas'), 1));
  expect(await act(() => restock.current.createOrders())).toBe(true);
  await shift.end();
});

test('the rest that a supplier never brought is suggested again, once', async () => {
  const shift = await startTestShift();
  const order = [...shift.demo.state.purchaseOrders.values()].find(
    ({ supplierId: id }) => id === supplierId('Pesquera Caleta Portales'),
  );
  const machas = itemId('Machas');
  Object.assign(order ?? {}, { orderDate: '2026-01-01T15:00:00.000Z', expectedDate: null });
  // Without the suppliers nobody knows the lead time, and with no promised date the old order must
  // still count as on its way.
  shift.demo.switches.add({ path: 'suppliers', answer: { status: 403 }, times: 9 });
  const unsure = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  // The count is 0 before anything is read too, so the zero below means something only after this.
  await waitFor(() => expect(unsure.current.query.data).toBeDefined());
  expect(unsure.current.onTheirWay.get(machas)).toHaveLength(1);
  expect(unsure.current.orderCount).toBe(0);
  shift.demo.switches.clear();

  // A promised date decides by itself, without any lead time, and a partly received order still
  // has a rest to bring.
  Object.assign(order ?? {}, { status: 'PARTIALLY_RECEIVED', expectedDate: '2026-01-02' });
  await act(() => queryClient.invalidateQueries());
  const restock = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(restock.current.orderCount).toBe(1));
  expect(restock.current.overdue.get(machas)).toMatchObject([{ poNumber: order?.poNumber }]);
  // Overdue orders were shown as well, so the old one is no news and doesn't stop this.
  expect(await act(() => restock.current.createOrders())).toBe(true);

  const nextDay = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(nextDay.current.onTheirWay.get(machas)).toHaveLength(1));
  // The new order covers the need, while the old one stays among the overdue.
  expect(nextDay.current.orderCount).toBe(0);
  await shift.end();
});

test('what was ordered before a hundred others is still on its way', async () => {
  const shift = await startTestShift();
  const [waiting] = shift.demo.state.purchaseOrders.values();
  // Received orders bring nothing more; they only make the list long enough to push the waiting
  // one far down.
  for (let count = 0; count < 120; count++) {
    const poNumber = `OC-1${count}`;
    put(shift.demo.state.purchaseOrders, {
      ...found(waiting, 'the order'),
      id: poNumber,
      poNumber,
      status: 'RECEIVED',
    });
  }
  const restock = renderHook(() => useRestock(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(restock.current.query.data).toBeDefined());
  // If the waiting order were cut off from the list, its items would be suggested again.
  expect(restock.current.orderCount).toBe(0);
  await shift.end();
});
