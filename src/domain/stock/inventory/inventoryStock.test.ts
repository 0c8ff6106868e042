/*
 * Runs the inventory hooks against a demo server whose state lives in memory, and checks both what
 * the server booked and what the screens show. Each test gets a fresh shift, which supplies the
 * render wrapper, the demo state and a log of calls. Switches on the demo server lose requests or
 * answers, return error statuses or run code as a request arrives, which is how outages and
 * colleagues working at the same time are staged. Many tests add their switches step by step, so
 * their order matters.
 */
import '@/core/device/writeBehindStorage';
import { useMutation } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { moveStock } from '#demo/flows/stockBook';
import { BRANCHES } from '#demo/seed/businesses';
import { optionId, paymentMethodId, productId, variantId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useVariantAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { useRecipeLines } from '../recipes/recipeQueries';
import {
  useAllInventoryItems,
  useBackingItem,
  useInventoryItem,
  useInventoryItemsSummary,
  useInventoryItemTransactions,
  useInventoryItemUsage,
} from './inventoryQueries';
import {
  inventoryItemWrites,
  useAdjustInventoryItem,
  useCountInventoryItem,
  useCreateInventoryItem,
  useDeprovisionResaleStock,
  useProvisionResaleStock,
  useReceiveStock,
} from './inventoryWrites';

/**
 * Replaced before every test, so helpers must read it when they are called and not keep an earlier
 * one.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Reads the demo server's own record and not the query cache, so it tells what was booked even
 * when a screen lags behind. Quantities are strings there and become numbers for arithmetic.
 */
const stockOf = (name: string) =>
  Number(shift.demo.state.inventoryItems.get(itemId(name))?.quantityOnHand);

/**
 * Places an order without paying it and returns its path, which pay and the void test build on.
 * The offlineId is made of product and quantity, so two orders alike in both would share it within
 * a test.
 */
async function order(product: string, quantity: number, unitPrice: string, options: object[] = []) {
  const json = {
    sessionId: SAMPLE_TILL,
    waiterId: memberId('duena@boldo.test'),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: `${product} ${quantity}`,
    items: [{ productId: productId(product), quantity, unitPrice, options }],
  };
  const { id } = await apiClient.post('pos-orders', { json }).json<{ id: string }>();
  return `pos-orders/${id}`;
}

/**
 * Paying takes two calls: one records the payment, the other completes it. The amount must be
 * given by the caller, as nothing here looks up the order's total.
 */
async function pay(path: string, amount: number) {
  const json = { paymentMethodId: paymentMethodId('Efectivo'), amount, offlineId: path };
  const { id } = await apiClient.post(`${path}/payments`, { json }).json<{ id: string }>();
  await apiClient.post(`${path}/payments/${id}/complete`);
}

test('a completed sale takes what its recipe says, once, with what is lost in preparing it', async () => {
  const before = { rolls: stockOf('Pan de completo'), avocado: stockOf('Palta') };
  const path = await order('Completo italiano', 10, '3500.00');
  // Placing the order has taken nothing yet; under the default setting the stock moves once the
  // payment is completed.
  expect(stockOf('Pan de completo')).toBe(before.rolls);
  await pay(path, 35_000);
  // A later change to the finished order must not take the ingredients a second time.
  await apiClient.patch(`${path}/order-name`, { json: { orderName: 'Ana' } });
  expect(stockOf('Pan de completo')).toBe(before.rolls - 10);
  // Ten servings of 0.08 come to 0.8 of usable avocado. Divided by the 0.7 that is left after
  // preparing, that takes about 1.143 from stock.
  expect(before.avocado - stockOf('Palta')).toBeCloseTo((10 * 0.08) / 0.7, 3);
  // With a limit of 1, the list holds just the newest movement, so a second deduction or any later
  // entry would show up here in its place.
  const screen = use(() => useInventoryItemTransactions(itemId('Pan de completo'), { limit: 1 }));
  await waitFor(() =>
    expect(screen.current.data?.items).toMatchObject([{ type: 'ORDER_DEDUCTION', delta: '-10' }]),
  );
});

test('an option takes its own ingredients, which name the products that offer it', async () => {
  const palta = itemId('Palta');
  const before = stockOf('Palta');
  const modifierOptionId = optionId('Agregados', 'Palta');
  const json = { inventoryItemId: palta, quantityRequired: 0.05 };
  await apiClient.post(`modifier-options/${modifierOptionId}/recipes`, { json });
  const path = await order('Chorrillana', 3, '15900.00', [{ modifierOptionId, quantity: 2 }]);
  // The total is read from the order, so the payment covers whatever the option adds to the unit
  // price.
  const { total } = await apiClient.get(path).json<{ total: string }>();
  await pay(path, Number(total));
  // Three dishes with the option twice each, at 0.05 a time: 3 × 2 × 0.05 = 0.3.
  expect(before - stockOf('Palta')).toBeCloseTo(0.3, 4);
  const screen = use(() => useInventoryItemUsage(palta));
  await waitFor(() =>
    expect(screen.current.data).toContainEqual({
      id: productId('Chorrillana'),
      name: 'Chorrillana',
      via: 'modifier',
    }),
  );
});

test('where orders take stock at once, a void gives it back', async () => {
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  // Must be set before the order is placed, since it moves the deduction from payment to ordering.
  // That is why the stock falls by 3 below although nobody pays.
  Object.assign(branch?.settings ?? {}, { inventoryDeductionTrigger: 'ON_ORDER' });
  const before = stockOf('Cerveza artesanal');
  const path = await order('Cerveza artesanal', 3, '4500.00');
  expect(stockOf('Cerveza artesanal')).toBe(before - 3);
  await apiClient.post(`${path}/void`, { json: { reason: 'Se arrepintió' } });
  expect(stockOf('Cerveza artesanal')).toBe(before);
});

test('a receipt shows in the item, its movements, the figures and what can be sold', async () => {
  // All hooks are mounted together, so that one receipt has to reach every one of these reads
  // through the same query cache.
  const screen = use(() => ({
    item: useInventoryItem(itemId('Machas')),
    low: useAllInventoryItems({ search: '', belowReorderPoint: true }),
    movements: useInventoryItemTransactions(itemId('Machas')),
    summary: useInventoryItemsSummary(),
    usage: useInventoryItemUsage(itemId('Machas')),
    availability: useVariantAvailability(),
    receive: useReceiveStock(itemId('Machas')),
  }));
  const servings = () =>
    screen.current.availability.data?.find(
      (row) => row.productId === productId('Machas a la parmesana'),
    )?.remaining;
  // With no Machas in stock, not one serving can be made.
  await waitFor(() => expect(servings()).toBe(0));
  await waitFor(() => expect(screen.current.low.data?.items).toHaveLength(3));
  expect(screen.current.usage.data).toMatchObject([{ name: 'Machas a la parmesana' }]);
  // One call for each of the six reads; the receive hook sends nothing until it is used.
  expect(shift.takeCalls()).toHaveLength(6);
  await act(() => screen.current.receive.mutateAsync({ quantity: 120, notes: 'Caleta' }));
  // The 120 received are enough for ten servings, so availability, which belongs to the catalog,
  // must be read again after a stock write.
  await waitFor(() => expect(servings()).toBe(10));
  // Machas leaves the list of low items, which drops from three to two, and the summary below has
  // to agree.
  await waitFor(() => expect(screen.current.low.data?.items).toHaveLength(2));
  expect(screen.current.item.data?.quantityOnHand).toBe('120');
  expect(screen.current.summary.data?.belowReorderCount).toBe(2);
  expect(screen.current.movements.data?.items[0]).toMatchObject({
    type: 'STOCK_RECEIPT',
    balanceAfter: '120',
    notes: 'Caleta',
    createdByName: 'Camila Rojas',
  });
});

test('what came in shows in a list at once, however long that takes to be read again', async () => {
  const screen = use(() => ({
    stock: useAllInventoryItems(),
    receive: useReceiveStock(itemId('Machas')),
  }));
  const listed = () =>
    screen.current.stock.data?.items.find(({ id }) => id === itemId('Machas'))?.quantityOnHand;
  await waitFor(() => expect(listed()).toBe('0'));
  const sheet = renderHook(() => useInventoryItem(itemId('Machas')), { wrapper: shift.wrapper });
  await waitFor(() => expect(sheet.result.current.data).toBeDefined());
  // From here on the request for the whole list gets no answer, so a new figure in the list can't
  // come from reading it again.
  shift.demo.switches.add({ path: 'inventory-items', lose: 'silence' });
  await act(() => screen.current.receive.mutateAsync({ quantity: 120 }));
  // What it was reading breaks off.
  sheet.unmount();
  // The 120 must have been written into the cached list from what the receipt brought back.
  await waitFor(() => expect(listed()).toBe('120'));
});

test("a shop's whole stock is not read again for one item of it", async () => {
  const { inventoryItems } = shift.demo.state;
  // Copies of one seeded item under new ids make the stock large; 'goods 999' is the last of them.
  const [sample] = inventoryItems.values();
  for (let number = 0; sample && number < 1000; number += 1) {
    inventoryItems.set(`goods ${number}`, { ...sample, id: `goods ${number}` });
  }
  const screen = use(() => ({
    stock: useAllInventoryItems(),
    summary: useInventoryItemsSummary(),
    sellable: useVariantAvailability(),
    adjust: useAdjustInventoryItem('goods 999'),
    change: useMutation(inventoryItemWrites.change),
  }));
  await waitFor(() => expect(screen.current.stock.data?.items.length).toBeGreaterThan(1000));
  await waitFor(() => expect(screen.current.summary.data).toBeDefined());
  await waitFor(() => expect(screen.current.sellable.data).toBeDefined());
  // Empties the log of the first loads, so that what is taken below comes from the adjustment
  // alone.
  shift.takeCalls();
  await act(() => screen.current.adjust.mutateAsync({ delta: '7', type: 'MANUAL_ADJUSTMENT' }));
  const left = inventoryItems.get('goods 999')?.quantityOnHand;
  const listed = () => screen.current.stock.data?.items.find(({ id }) => id === 'goods 999');
  await waitFor(() => expect(listed()?.quantityOnHand).toBe(left));
  const calls = shift.takeCalls().join();
  expect(calls).toContain('inventory-items/summary');
  // Matches the bare list path at the end of an entry. 'inventory-items/summary' goes on with a
  // slash and so does not count, which lets the totals be read again but not the list.
  expect(calls).not.toMatch(/inventory-items(,|$)/);

  const renamed = { id: 'goods 999', input: { name: 'Té negro' } };
  // A rename goes through the same cached list, and the new name must appear there without a
  // request for the list or for availability.
  await act(() => screen.current.change.mutateAsync(renamed));
  await waitFor(() => expect(listed()?.name).toBe('Té negro'));
  // Its name changes nothing of what can be sold.
  expect(shift.takeCalls().join()).not.toMatch(/inventory-items(,|$)|availability/);
});

test("no item shows another one's movements while its own are read", async () => {
  const { result, rerender } = renderHook(
    ({ item, page }: { item: string; page: number }) =>
      useInventoryItemTransactions(itemId(item), { page }).data,
    { wrapper: shift.wrapper, initialProps: { item: 'Machas', page: 1 } },
  );
  await waitFor(() => expect(result.current).toBeDefined());
  rerender({ item: 'Machas', page: 2 });
  // Checked right after the rerender, without waiting: page 1 of the same item stands in until
  // page 2 arrives.
  expect(result.current?.meta.page).toBe(1);
  rerender({ item: 'Harina', page: 1 });
  expect(result.current).toBeUndefined();
});

test('stock moves once, whatever becomes of the answer, and a count holds against what sold meanwhile', async () => {
  const flour = itemId('Harina');
  const screen = use(() => ({
    item: useInventoryItem(flour),
    adjust: useAdjustInventoryItem(flour),
    receive: useReceiveStock(flour),
    count: useCountInventoryItem(flour),
  }));
  await waitFor(() => expect(screen.current.item.data?.quantityOnHand).toBe('80'));
  // The server books the adjustment but its answer is lost. The call still has to succeed, with
  // the stock lowered once: 80 − 2.5 = 77.5.
  shift.demo.switches.add({ method: 'POST', path: 'inventory-items/*/adjust', lose: 'answer' });
  const waste = { delta: '-2.5', type: 'WASTE_WRITE_OFF' } as const;
  await act(() => screen.current.adjust.mutateAsync(waste));
  expect(stockOf('Harina')).toBe(77.5);

  // The line stays down for a while, so that nobody can look.
  const isBooked = () => stockOf('Harina') > 100;
  shift.demo.switches.add({ method: 'POST', path: 'inventory-items/*/receive', lose: 'answer' });
  // Movements can't be read once the receipt has brought the stock to 102.5, so looking before the
  // booking works and looking after it fails.
  shift.demo.switches.add({ path: '**/transactions', answer: { status: 503 }, when: isBooked });
  // Turns a rejection into a returned value, so that both presses can be compared with the
  // expected errors.
  const receive = () =>
    act(() => screen.current.receive.mutateAsync({ quantity: 25 }).catch((error) => error));
  expect(await receive()).toBeInstanceOf(Error);
  // The second press carries no attempt name. It is refused with a pointer to the earlier +25, and
  // the stock stays at 102.5 instead of rising to 127.5.
  expect(await receive()).toMatchObject({
    message: expect.stringContaining('El movimiento anterior (+25)'),
  });
  expect(stockOf('Harina')).toBe(102.5);

  await waitFor(() => expect(screen.current.item.data?.quantityOnHand).toBe('102.5'));
  const stored = shift.demo.state.inventoryItems.get(flour);
  // A sale takes the server to 100.14 while the screen may still say 102.5. A difference taken
  // from the screen, −2.6, would leave 97.54; the count has to end at 99.9, which is −0.24 from
  // the real figure.
  if (stored) moveStock(shift.demo, stored, '-2.36', { type: 'ORDER_DEDUCTION' });
  await act(() => screen.current.count.mutateAsync({ counted: '99.9', notes: 'Bodega' }));
  expect(stockOf('Harina')).toBe(99.9);
  expect([...shift.demo.state.stockMovements.values()].at(-1)?.notes).toBe('Bodega');

  // Pressed again after an outage, a count is the same one, and not a new measure of what sold since.
  const isCounted = () => stockOf('Harina') < 99;
  shift.demo.switches.add({ method: 'POST', path: 'inventory-items/*/adjust', lose: 'answer' });
  shift.demo.switches.add({ path: '**/transactions', answer: { status: 503 }, when: isCounted });
  // Both presses use the same attempt name, which marks them as one count.
  const count = () => screen.current.count.mutateAsync({ counted: '98', attempt: 'shelf' });
  await act(() => expect(count()).rejects.toThrow());
  // The count was booked at 98 and one unit is sold afterwards, leaving 97. Measuring anew on the
  // second press would push the stock back to 98 and wipe out the sale.
  if (stored) moveStock(shift.demo, stored, '-1', { type: 'ORDER_DEDUCTION' });
  await act(count);
  expect(stockOf('Harina')).toBe(97);

  // People without the right to see movements can still make one.
  shift.demo.switches.add({ path: '**/transactions', answer: { status: 403 } });
  const found = { delta: '0.1', type: 'MANUAL_ADJUSTMENT' } as const;
  // A 403 on the movements must not block the write: 97 + 0.1 = 97.1.
  await act(() => screen.current.adjust.mutateAsync(found));
  expect(stockOf('Harina')).toBe(97.1);
});

test('who counts or receives what a colleague has deleted hears so', async () => {
  const screen = use(() => ({
    count: useCountInventoryItem(itemId('Harina')),
    receive: useReceiveStock(itemId('Harina')),
  }));
  // Deleted by a direct call and not through a hook, so the mounted screen learns nothing of it
  // beforehand.
  await apiClient.delete(`inventory-items/${itemId('Harina')}`);
  const { count, receive } = screen.current;
  const gone = expect.objectContaining({ errorCode: 'RECORD_GONE' });
  // Both writes must reject with the same error code, so that a screen can tell a deleted item
  // from a failed connection.
  await act(() => expect(count.mutateAsync({ counted: '70' })).rejects.toEqual(gone));
  await act(() => expect(receive.mutateAsync({ quantity: 5 })).rejects.toEqual(gone));
});

test('two people who count one shelf at the same moment leave on it what the later one counted', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const { demo } = shift;
  const flour = demo.state.inventoryItems.get(itemId('Harina'));
  const screen = use(() => useCountInventoryItem(itemId('Harina')));
  demo.switches.add({
    method: 'POST',
    path: 'inventory-items/*/adjust',
    times: 1,
    // Runs when the count reaches the server and before it is booked. A sale and a colleague's
    // count bring 80 down to 69; a difference of −10 worked out from 80 would then leave 59.
    when() {
      if (!flour) return false;
      moveStock(demo, flour, -1, { type: 'ORDER_DEDUCTION' });
      moveStock(demo, flour, -10, { type: 'INITIAL_COUNT', createdByName: 'Pedro Catalán' });
      return true;
    },
  });
  await act(() => screen.current.mutateAsync({ counted: '70' }));
  // The 70 that were counted, less the one sold in the meantime.
  expect(stockOf('Harina')).toBe(69);
  await waitFor(() => expect(say).toHaveBeenCalledTimes(1));
  expect(say.mock.lastCall?.[0]).toMatchObject({
    title: 'Otra persona guardó un conteo a la vez',
    description: 'Harina: contaste 70, y ahora hay 69 kg.',
  });
});

test('who counted first leaves the shelf to the later count, also when the own one was sent twice', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const { demo } = shift;
  const flour = demo.state.inventoryItems.get(itemId('Harina'));
  const colleagueBooks = (delta: string) =>
    flour &&
    moveStock(demo, flour, delta, { type: 'INITIAL_COUNT', createdByName: 'Pedro Catalán' });
  const screen = use(() => ({
    count: useCountInventoryItem(itemId('Harina')),
    item: useInventoryItem(itemId('Harina')),
  }));
  let sent = 0;
  demo.switches.add({
    method: 'POST',
    path: 'inventory-items/*/adjust',
    // Counts the posts and, ahead of the second, lets the colleague book. It returns false, so the
    // switch itself changes no answer.
    when() {
      sent += 1;
      // Pedro has read 80 kg, too, and counts 61.5.
      if (sent === 2) colleagueBooks('-18.5');
      return false;
    },
  });
  const twice = repeatPosts(1);
  // The count of 60 is a difference of −20 and gets posted twice, with the colleague in between:
  // 80 − 20 − 18.5 − 20 = 21.5.
  await act(() => screen.current.count.mutateAsync({ counted: '60' }));
  twice.mockRestore();
  expect(stockOf('Harina')).toBe(21.5);
  // The colleague's side now puts the shelf right, from 21.5 to the 61.5 that he counted.
  colleagueBooks('40');
  await waitFor(() => expect(say).toHaveBeenCalledTimes(1));
  expect(say.mock.lastCall?.[0].description).toBe(
    'Harina: contaste 60. Vale el último, y ahora hay 61,5 kg.',
  );
  // Two posts in total prove that this device sent no correction of its own. With one from each
  // side, the shelf would end up wrong again.
  expect([stockOf('Harina'), sent]).toEqual([61.5, 2]);
  // The page behind the notice says the same.
  await waitFor(() => expect(screen.current.item.data?.quantityOnHand).toBe('61.5'));
});

test('a delivery that got lost is not taken for booked because a colleague received as much', async () => {
  const { demo } = shift;
  const flour = demo.state.inventoryItems.get(itemId('Harina'));
  const before = stockOf('Harina');
  const screen = use(() => useReceiveStock(itemId('Harina')));
  const delivery = { quantity: 25, attempt: 'the sack at the back door' };
  // Here the request itself is lost, so nothing is booked, unlike a lost answer. The switch lasts
  // for nine requests to cover retries.
  demo.switches.add({ path: 'inventory-items/*/receive', times: 9, lose: 'request' });
  await act(() => expect(screen.current.mutateAsync(delivery)).rejects.toThrow());
  demo.switches.clear();
  const cause = { type: 'STOCK_RECEIPT', createdByName: 'Pedro Catalán' } as const;
  if (flour) moveStock(demo, flour, 25, cause);
  // The same attempt is pressed again and has to be booked. Were it matched by type and amount
  // alone, the colleague's 25 would pass for it and the stock would stop at 25 more instead of 50.
  await act(() => screen.current.mutateAsync(delivery));
  expect(stockOf('Harina')).toBe(before + 50);
});

test('whoever takes over the tablet hears of the delivery that went unheard, and it is not booked again', async () => {
  const { switches } = shift.demo;
  const before = stockOf('Harina');
  const screen = use(() => useReceiveStock(itemId('Harina')));
  const receive = (attempt: string) => screen.current.mutateAsync({ quantity: 25, attempt });
  switches.add({ method: 'POST', path: 'inventory-items/*/receive', lose: 'answer' });
  const isBooked = () => stockOf('Harina') !== before;
  // Once the delivery is booked every request is lost, so the device can't find out what became of
  // it before the next person signs in.
  switches.add({ path: '**', times: 100, lose: 'request', when: isBooked });
  await act(() => expect(receive('Camila’s sack')).rejects.toThrow());
  switches.clear();
  await shift.handOver('encargada@boldo.test');
  // The new user's press is refused with the news that the earlier delivery was registered, even
  // though the attempt has another name. The stock stays at 25 more.
  await act(() => expect(receive('the same sack')).rejects.toThrow(/sí se registró/));
  expect(stockOf('Harina')).toBe(before + 25);

  // Whoever may not see the movements can't look, and must get on all the same.
  switches.add({ path: 'inventory-items/*/receive', times: 9, lose: 'request' });
  await act(() => expect(receive('a lost sack')).rejects.toThrow());
  switches.clear();
  switches.add({ path: '**/transactions', times: 9, answer: { status: 403 } });
  // The lost sack never reached the server and nobody can check that, yet the next one goes
  // through: two deliveries of 25 are booked in all.
  await act(() => receive('the next sack'));
  expect(stockOf('Harina')).toBe(before + 50);
});

test('a delivery that may be booked says so until somebody can look, and is booked once', async () => {
  const { switches } = shift.demo;
  const before = stockOf('Harina');
  const screen = use(() => useReceiveStock(itemId('Harina')));
  const delivery = { quantity: 25, attempt: 'the sack before the outage' };
  const isBooked = () => stockOf('Harina') !== before;
  switches.add({ method: 'POST', path: 'inventory-items/*/receive', lose: 'answer' });
  switches.add({ path: '**/transactions', times: 100, lose: 'request', when: isBooked });
  // Pressing again in the outage must give the same uncertain answer, neither a plain failure nor
  // a second booking.
  for (const _press of ['first', 'again']) {
    const unsure = screen.current.mutateAsync(delivery);
    await act(() => expect(unsure).rejects.toMatchObject({ code: 'WRITE_MAYBE_DONE' }));
  }
  switches.clear();
  // The tills send what they sold without a line.
  const flour = shift.demo.state.inventoryItems.get(itemId('Harina'));
  // 120 sales of 0.1 take 12 from the stock and put 120 newer movements on top of the receipt, so
  // finding it means looking past the latest entries.
  for (let sale = 0; sale < 120; sale += 1) {
    if (flour) moveStock(shift.demo, flour, '-0.1', { type: 'ORDER_DEDUCTION' });
  }
  await act(() => screen.current.mutateAsync(delivery));
  // The 25 are in once, less the 12 sold. A repeated booking would leave 25 more.
  expect(stockOf('Harina')).toBe(before + 25 - 12);
});

test('a count that is pressed again in an outage is not reported as unsaved, as it may be booked', async () => {
  const { switches } = shift.demo;
  const screen = use(() => useCountInventoryItem(itemId('Harina')));
  const isBooked = () => stockOf('Harina') !== 80;
  switches.add({ method: 'POST', path: 'inventory-items/*/adjust', lose: 'answer' });
  // Every inventory request fails once the count is booked, so neither the item nor its movements
  // can settle the question.
  switches.add({ path: 'inventory-items/**', times: 100, lose: 'request', when: isBooked });
  const count = () => screen.current.mutateAsync({ counted: '70', attempt: 'the shelf' });
  for (const _press of ['first', 'again']) {
    await act(() => expect(count()).rejects.toMatchObject({ code: 'WRITE_MAYBE_DONE' }));
  }
  switches.clear();
  // With the line back, the same attempt is settled without an error, and the shelf holds the 70
  // that were counted.
  await act(count);
  expect(stockOf('Harina')).toBe(70);
});

test('where the server can’t show the movements, deliveries and counts are booked all the same', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const { demo } = shift;
  const flour = demo.state.inventoryItems.get(itemId('Harina'));
  const screen = use(() => ({
    receive: useReceiveStock(itemId('Harina')),
    count: useCountInventoryItem(itemId('Harina')),
  }));
  // A list that the gateway gives up on is no reason to refuse a delivery while the rest answers.
  demo.switches.add({ path: '**/transactions', times: 100, answer: { status: 504 } });
  // The delivery is booked although it can't be checked for repeats, and a notice says that it
  // went unchecked.
  await act(() => screen.current.receive.mutateAsync({ quantity: 25 }));
  expect(stockOf('Harina')).toBe(105);
  expect(say.mock.lastCall?.[0].title).toContain('sin comprobar');

  demo.switches.add({
    method: 'POST',
    path: 'inventory-items/*/adjust',
    // One unit is sold just as the count arrives. From 105, a count of 100 means −5, so the stock
    // goes 105, 104, 99.
    when() {
      if (flour) moveStock(demo, flour, -1, { type: 'ORDER_DEDUCTION' });
      return false;
    },
  });
  await act(() => screen.current.count.mutateAsync({ counted: '100' }));
  expect(stockOf('Harina')).toBe(99);
  // The figure differs from the one typed in, so the person is told both.
  expect(say.mock.lastCall?.[0].description).toContain('Harina: contaste 100 y quedó en 99 kg');

  demo.switches.add({ method: 'POST', path: 'inventory-items/*/receive', lose: 'answer' });
  // With the answer lost and the movements unreadable, nothing shows whether the delivery was
  // booked, so it is reported as uncertain and not as done.
  const unsure = screen.current.receive.mutateAsync({ quantity: 25 });
  await act(() => expect(unsure).rejects.toMatchObject({ code: 'WRITE_MAYBE_DONE' }));
});

test('a count that the system has sent twice is put right, and nobody is asked to do that again', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const screen = use(() => useCountInventoryItem(itemId('Harina')));
  const twice = repeatPosts(1);
  // Two posts of −10 would leave 60; the correction brings the shelf back to the 70 counted.
  await act(() => screen.current.mutateAsync({ counted: '70' }));
  twice.mockRestore();
  expect(stockOf('Harina')).toBe(70);
  await waitFor(() => expect(say).toHaveBeenCalled());
  // Exactly one notice, which informs of the repeat. Any further call would fail this comparison.
  expect(say.mock.calls).toEqual([
    [expect.objectContaining({ title: expect.stringContaining('el conteo se envió dos veces') })],
  ]);
});

test('people hear of a delivery that the system has sent twice by itself, not of a colleague’s', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const { demo } = shift;
  const screen = use(() => useReceiveStock(itemId('Harina')));
  demo.switches.add({
    method: 'POST',
    path: 'inventory-items/*/receive',
    // A colleague receives the same amount at the same moment, which takes 80 to 130 together with
    // the own delivery. No notice may come of it, as the count of one further down confirms.
    when() {
      const flour = demo.state.inventoryItems.get(itemId('Harina'));
      const cause = { type: 'STOCK_RECEIPT', createdByName: 'Pedro Catalán' } as const;
      if (flour) moveStock(demo, flour, 25, cause);
      return false;
    },
  });
  await act(() => screen.current.mutateAsync({ quantity: 25 }));
  demo.switches.clear();

  const twice = repeatPosts();
  // Sent twice, this delivery adds 50 and not 25, so the stock stands at 180.
  await act(() => screen.current.mutateAsync({ quantity: 25 }));
  twice.mockRestore();
  await waitFor(() => expect(say).toHaveBeenCalledTimes(1));
  const { description, action } = say.mock.lastCall?.[0] ?? {};
  expect(description).toContain('Harina tiene 25 kg de más.');
  expect(stockOf('Harina')).toBe(180);

  // The line breaks once more, and the notice is pressed on two devices.
  const thrice = repeatPosts(1);
  // Two presses and a repeated post all try to take back the same surplus. It may go only once:
  // 180 − 25 = 155.
  action.onPress();
  action.onPress();
  // The calls are counted from the first notice on, so the two presses add four.
  await waitFor(() => expect(say).toHaveBeenCalledTimes(5));
  thrice.mockRestore();
  expect(stockOf('Harina')).toBe(155);
  expect(say.mock.lastCall?.[0].description).toBe('Harina: ahora hay 155 kg.');

  // The line breaks again before anybody can look: the next delivery begins with that.
  say.mockClear();
  const repeated = repeatPosts();
  // Hides the movements as soon as the stock rises above 155, which is when the doubled delivery
  // could have been noticed.
  const isBooked = () => stockOf('Harina') > 155;
  demo.switches.add({ path: '**/transactions', answer: { status: 503 }, when: isBooked });
  await act(() => screen.current.mutateAsync({ quantity: 30 }));
  repeated.mockRestore();
  await waitFor(() => expect(say).toHaveBeenCalledTimes(1));
  expect(say.mock.lastCall?.[0].title).toContain('sin comprobar');
  // This delivery is booked once, and the check that comes with it finds the surplus left by the
  // one before: 155 + 60 + 30 = 245, of which 30 are too many.
  await act(() => screen.current.mutateAsync({ quantity: 30 }));
  await waitFor(() => expect(say).toHaveBeenCalledTimes(2));
  expect(say.mock.lastCall?.[0].description).toContain('Harina tiene 30 kg de más');
  // Whoever has counted the shelf since has put it right already.
  const flour = demo.state.inventoryItems.get(itemId('Harina'));
  // The colleague's count removes the surplus before the notice is pressed. Taking back another 30
  // would then leave the stock short, so the press must change nothing.
  if (flour) moveStock(demo, flour, -30, { type: 'INITIAL_COUNT' });
  const counted = stockOf('Harina');
  say.mock.lastCall?.[0].action.onPress();
  await waitFor(() => expect(say.mock.lastCall?.[0].title).toBe('Ya estaba corregido'));
  expect(stockOf('Harina')).toBe(counted);

  // Both answers are lost, and nobody can look until the delivery is pressed again.
  say.mockClear();
  const before = stockOf('Harina');
  const delivery = { quantity: 7, attempt: 'the last sack' };
  const lost = repeatPosts(1);
  const isIn = () => stockOf('Harina') > before;
  // Covers both posts of the delivery: each is booked, and each answer is lost.
  demo.switches.add({ path: '**/receive', times: 2, answer: { status: 504 }, lose: 'answer' });
  demo.switches.add({ path: '**/transactions', answer: { status: 503 }, when: isIn });
  await act(() => expect(screen.current.mutateAsync(delivery)).rejects.toThrow());
  lost.mockRestore();
  // The same attempt is recognised as booked, so this press adds nothing and reports the 7 that
  // came in twice.
  await act(() => screen.current.mutateAsync(delivery));
  await waitFor(() => expect(say).toHaveBeenCalled());
  expect(say.mock.lastCall?.[0].description).toContain('Harina tiene 7 kg de más');

  // Taking it back is a correction, which not everybody may make who receives goods.
  say.mockClear();
  setPermissionEnforcement(true);
  // Leaves the user with a single permission, to view the inventory, so the correction is out of
  // reach.
  useCurrentUserStore.setState({ permissions: { INVENTORY_VIEW: { scope: 'TENANT_ONLY' } } });
  const repeatedOnce = repeatPosts();
  await act(() => screen.current.mutateAsync({ quantity: 9 }));
  repeatedOnce.mockRestore();
  await waitFor(() => expect(say).toHaveBeenCalled());
  setPermissionEnforcement(false);
  // The notice still tells of the surplus but sends the person to whoever keeps the inventory, and
  // it has no button that would fail when pressed.
  expect(say.mock.lastCall?.[0].description).toContain('Pedile a quien lleva el inventario');
  expect(say.mock.lastCall?.[0].action).toBeUndefined();
});

test('a new item whose answer was lost is in the list, once; people hear of one that was sent twice', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  const screen = use(() => ({
    items: useAllInventoryItems({ search: 'Merkén ahumado' }),
    create: useCreateInventoryItem(),
  }));
  shift.demo.switches.add({ method: 'POST', path: 'inventory-items', lose: 'answer' });
  const spice = { name: 'Merkén ahumado', unit: 'g' };
  // Resolves in spite of the lost answer, and the list then holds the item once. Nothing was
  // doubled, so no notice is due.
  await act(() => screen.current.create.mutateAsync(spice));
  await waitFor(() => expect(screen.current.items.data?.items).toMatchObject([spice]));
  expect(say).not.toHaveBeenCalled();

  const twice = repeatPosts();
  const oregano = { name: 'Orégano', unit: 'g', quantityOnHand: undefined };
  await act(() => screen.current.create.mutateAsync(oregano));
  twice.mockRestore();
  await waitFor(() => expect(say).toHaveBeenCalled());
  const { title, action } = say.mock.lastCall?.[0] ?? {};
  expect(title).toBe('“Orégano” aparece dos veces');
  // Leaves out entries with a deletion date, since a deleted item may stay in the demo state.
  const all = () =>
    [...shift.demo.state.inventoryItems.values()].filter(
      ({ name, deletedAt }) => name === 'Orégano' && !deletedAt,
    );
  expect(all()).toHaveLength(2);
  // The notice offers to remove the duplicate; one of the two must remain.
  action.onPress();
  await waitFor(() => expect(all()).toHaveLength(1));
});

test('a variant gets unit stock of its own, keeps it when its settings change, and loses it again', async () => {
  const variant = variantId('Pan amasado');
  const screen = use(() => ({
    backing: useBackingItem(variant),
    lines: useRecipeLines(variant),
    provision: useProvisionResaleStock(),
    deprovision: useDeprovisionResaleStock(),
  }));
  // Waits for null, the answer for a variant without stock, as undefined would only mean that it
  // is still loading.
  await waitFor(() => expect(screen.current.backing.data).toBeNull());
  const stock = { variantId: variant, unit: 'unidad' };
  const say = jest.fn();
  setToastAdapter({ add: say });
  const colleague = { ...stock, initialQuantity: '40' };
  // A colleague sets up the same stock first, by a direct call that the mounted hooks don't
  // notice.
  await apiClient.post('inventory-items/provision-resale', { json: colleague });
  // The later request must not overwrite the 40 already on the shelf with its 30; it succeeds and
  // tells the person about the difference.
  await act(() => screen.current.provision.mutateAsync({ ...stock, initialQuantity: '30' }));
  expect(say.mock.lastCall?.[0].description).toContain('pusiste 30, y hay 40 unidades.');
  // Sets both values, then clears the reorder point, then the cost too. Null has to arrive as a
  // cleared value, and the quantity stays at 40 since these calls bring no initial one.
  for (const [unitCost, reorderPoint] of [
    ['300', '10'],
    ['300', null],
    [null, null],
  ]) {
    const settings = { unitCost, reorderPoint };
    await act(() => screen.current.provision.mutateAsync({ ...stock, ...settings }));
    await waitFor(() =>
      expect(screen.current.backing.data).toMatchObject({ quantityOnHand: '40', ...settings }),
    );
  }
  // Setting up the stock also gave the variant one recipe line, which links it to its item;
  // removing the stock has to take that line away as well.
  await waitFor(() => expect(screen.current.lines.data).toHaveLength(1));
  await act(() => screen.current.deprovision.mutateAsync(variant));
  await waitFor(() => expect(screen.current.backing.data).toBeNull());
  await waitFor(() => expect(screen.current.lines.data).toEqual([]));
});
