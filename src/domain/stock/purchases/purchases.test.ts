/*
 * Runs the purchase order hooks against a demo server whose switches lose a request or its answer,
 * and checks what the server holds afterwards. Most scenarios follow one pattern: a write fails,
 * the line is mended, and the next write has to find out whether the first one got through. The
 * demo state is shared within a shift, so the steps of a test build on each other and their totals
 * depend on the order. A colleague is played by writing around the hooks, with the plain client or
 * straight into the demo's books.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { receive as bookReceipt, openPurchaseOrder } from '#demo/flows/purchaseBook';
import { itemId, supplierId } from '#demo/seed/inventory';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { publicApiClient } from '@/core/api/publicClient';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { setToastAdapter } from '@/core/notices/addToast';
import { costWarning } from './costWarning';
import { usePurchaseOrder, usePurchaseOrders } from './purchaseOrderQueries';
import { poStatusLabel, poStatusTone } from './purchaseOrderStatus';
import {
  useApprovePurchaseOrder,
  useCancelPurchaseOrder,
  useCreatePurchaseOrder,
  useReceivePurchaseOrder,
  useSendPurchaseOrder,
  useUpdatePoConfig,
} from './purchaseOrderWrites';

const flour = itemId('Harina');
/**
 * Supplier, item and cost stay the same, so two orders of equal quantity are alike in content. The
 * tests on repeated orders rest on that.
 */
const order = (quantityOrdered: string) => ({
  supplierId: supplierId('Distribuidora Los Andes'),
  items: [{ inventoryItemId: flour, quantityOrdered, unitCost: '950' }],
});

type Shift = Awaited<ReturnType<typeof startTestShift>>;

/**
 * The result's `current` follows each render, so read it anew after a write instead of keeping
 * what it held.
 */
const use = <Hook>(shift: Shift, hook: () => Hook) =>
  renderHook(hook, { wrapper: shift.wrapper }).result;

/**
 * A Map keeps the order of insertion, so `at(-1)` is the order created last.
 */
const ordersOf = ({ demo }: Shift) => [...demo.state.purchaseOrders.values()];
const flourOf = ({ demo }: Shift) => demo.state.inventoryItems.get(flour)?.quantityOnHand;

/** The work is done, and then nobody can look whether it was until the line is mended. */
async function loseTrack({ demo }: Shift, path: string, write: () => Promise<unknown>) {
  const { switches } = demo;
  // Counts the requests so far, so that only a POST from this write cuts the line, not one from an
  // earlier step.
  const sent = switches.received.length;
  let isBroken = true;
  // Reads are lost only once the POST has arrived. Those before it must work, as a write may look
  // at the server before it sends.
  const when = () =>
    isBroken && switches.received.slice(sent).some(({ method }) => method === 'POST');
  switches.add({ method: 'POST', path, lose: 'answer' });
  // This switch outlives the call. Setting `isBroken` to false puts it to rest without clearing
  // the switches that a test has added itself.
  switches.add({ method: 'GET', path: '**', times: 99, lose: 'request', when });
  await expect(write()).rejects.toThrow();
  isBroken = false;
}

test('an order is created once, whatever becomes of the answer', async () => {
  const shift = await startTestShift();
  const before = ordersOf(shift).length;
  const creation = use(shift, () => useCreatePurchaseOrder());
  const create = (quantity: string) => creation.current.mutateAsync(order(quantity));

  // Only the answer is lost here and reads still work, so the creation finds its order by itself
  // and resolves with the id.
  shift.demo.switches.add({ method: 'POST', path: 'purchase-orders', lose: 'answer' });
  const created = await create('10');
  expect(ordersOf(shift).at(-1)?.id).toBe(created.id);

  await loseTrack(shift, 'purchase-orders', () => create('20'));
  // The same content again returns the order that was booked unheard, instead of making a second
  // one.
  expect(await create('20')).toMatchObject({ id: ordersOf(shift).at(-1)?.id });

  await loseTrack(shift, 'purchase-orders', () => create('30'));
  // Other content can't pass for the lost order. The write is refused, so the count grows by
  // three: the orders of 10, 20 and 30.
  await expect(create('35')).rejects.toThrow(EarlierWriteError);
  expect(ordersOf(shift)).toHaveLength(before + 3);

  // A colleague orders less of the same while the line is dead.
  shift.demo.switches.add({ method: 'POST', path: 'purchase-orders', times: 9, lose: 'request' });
  await expect(create('100')).rejects.toThrow();
  shift.demo.switches.clear();
  // Goes around the hook, as a colleague's order would. The new order of 10 must not be taken for
  // the lost one of 100.
  await apiClient.post('purchase-orders', { json: order('10') });
  await create('100');
  expect(ordersOf(shift).at(-1)?.lines).toMatchObject([{ quantityOrdered: '100' }]);
  await shift.end();
});

test('people hear of an order that the system has sent twice by itself, and of a colleague’s, in a list that shows them all', async () => {
  const shift = await startTestShift();
  const say = jest.fn();
  setToastAdapter({ add: say });
  const twice = repeatPosts();
  // Both hooks share one render, so the list refreshes on the same screen that creates.
  const screen = use(shift, () => ({
    create: useCreatePurchaseOrder(),
    list: usePurchaseOrders().data?.items,
  }));
  await act(() => screen.current.create.mutateAsync(order('10')));
  // Restored before the colleague's order, which has to go out just once: four orders in the list,
  // then five.
  twice.mockRestore();
  await waitFor(() => expect(screen.current.list).toHaveLength(4));
  await apiClient.post('purchase-orders', { json: order('10') });
  await waitFor(() => expect(say).toHaveBeenCalledTimes(1));
  // The action is kept now, because later notices replace `lastCall`.
  const { description, action } = say.mock.lastCall?.[0] ?? {};
  expect(description).toContain('Son iguales: OC-0003, OC-0004, OC-0005.');
  await waitFor(() => expect(screen.current.list).toHaveLength(5));
  // Their supplier has two of them already.
  const doubled = ordersOf(shift);
  // The array is a copy but its orders are the demo's own, so this changes the server's state. It
  // hits OC-0004 and OC-0005, and leaves OC-0003 unsent.
  for (const sent of doubled.slice(3)) sent.status = 'SENT';
  // The same evening, the other suppliers get theirs.
  const [{ tenantId = '' } = {}] = doubled;
  // A hundred newer orders pile up on top, so the action has to deal with alike orders that are no
  // longer among the latest.
  for (let count = 0; count < 100; count += 1) {
    openPurchaseOrder(shift.demo, { ...order('1'), tenantId });
  }
  action.onPress();
  // A second press must not cancel more. One of the three alike orders has to survive, here
  // OC-0004, which was already sent.
  action.onPress();
  await waitFor(() => expect(say).toHaveBeenCalledTimes(5));
  expect(say.mock.lastCall?.[0].description).toBe('Es la OC-0004.');
  expect(doubled.map(({ status }) => status)).toEqual([
    expect.anything(),
    expect.anything(),
    'CANCELLED',
    'SENT',
    'CANCELLED',
  ]);
  await shift.end();
});

test('a delivery is not booked on top of one that people did not know of', async () => {
  const shift = await startTestShift();
  const creation = use(shift, () => useCreatePurchaseOrder());
  const { id } = await act(() => creation.current.mutateAsync(order('50')));
  const [line] = ordersOf(shift).at(-1)?.lines ?? [];
  if (!line) throw new Error('The order has no line.');
  const receipt = use(shift, () => useReceivePurchaseOrder(id));
  // The default is read from the demo's own line at each call, so it is up to date. An explicit
  // third value plays a screen that still shows an older amount. The digit makes the `offlineId`,
  // so a new digit is a new attempt.
  const receive = (quantity: string, digit: string, quantityReceived = line.quantityReceived) =>
    receipt.current.mutateAsync({
      items: [{ purchaseOrderItemId: line.id, quantity }],
      offlineId: `00000000-0000-4000-8000-00000000000${digit}`,
      seen: [{ ...line, quantityReceived, inventoryItemName: 'Harina', unit: 'kg' }],
    });
  const stock = Number(flourOf(shift));

  await loseTrack(shift, 'purchase-orders/*/receive', () => receive('12.5', '1'));
  // The 12.5 were booked unheard. Booking the corrected 12 as well would count the same sacks
  // twice, so the stock stays at 12.5 more.
  await expect(receive('12', '2')).rejects.toThrow(EarlierWriteError);
  expect(flourOf(shift)).toBe(String(stock + 12.5));

  shift.demo.switches.add({ path: 'purchase-orders/*/receive', lose: 'request' });
  await expect(receive('7.5', '3')).rejects.toThrow();
  // The 7.5 never arrived, so the corrected 7.25 may go out: 12.5 + 7.25 = 19.75.
  await receive('7.25', '4');
  expect(flourOf(shift)).toBe(String(stock + 19.75));

  // Both press at the same moment, and the order has room for both.
  const say = jest.fn();
  setToastAdapter({ add: say });
  const [open] = ordersOf(shift).slice(-1);
  shift.demo.switches.add({
    path: 'purchase-orders/*/receive',
    // Used for its side effect: it books the colleague's 0.25 while the request is under way, then
    // returns false so that the request itself is not lost.
    when() {
      const items = [{ purchaseOrderItemId: line.id, quantity: '0.25' }];
      if (open) bookReceipt(shift.demo, open, { items }, 'Daniela Cárcamo');
      return false;
    },
  });
  await receive('0.25', '9', '19.75');
  // Left in place, the switch would book another 0.25 with a later receipt.
  shift.demo.switches.clear();
  await waitFor(() =>
    expect(say.mock.lastCall?.[0].description).toContain('anotaste 0,25 kg, y entraron 0,5.'),
  );

  // A colleague counts the same sacks, with the order open since before they were booked.
  await expect(receive('7.25', '5', '12.5')).rejects.toMatchObject({ response: { status: 409 } });
  // The refused receipt adds nothing. The stock stays at 19.75 + 0.25 + 0.25 = 20.25.
  expect(flourOf(shift)).toBe(String(stock + 20.25));

  // What a colleague takes in while the line is dead is not taken for what was to be sent.
  shift.demo.switches.add({ path: 'purchase-orders/*/receive', times: 9, lose: 'request' });
  await expect(receive('2', '6')).rejects.toThrow();
  shift.demo.switches.clear();
  const [ordered] = ordersOf(shift).slice(-1);
  const colleagueReceives = (quantity: string) => {
    const items = [{ purchaseOrderItemId: line.id, quantity }];
    if (ordered) bookReceipt(shift.demo, ordered, { items }, 'Daniela Cárcamo');
  };
  colleagueReceives('5');
  // With 2 sent, the line would stand at 22.25, but the colleague's 5 brought it to 25.25. For the
  // same content only an exact match counts as booked, so the 2 go out and make 27.25.
  await receive('2', '6');
  expect(flourOf(shift)).toBe(String(stock + 27.25));

  // Nor does it hide what was booked unheard from whoever corrects the quantity.
  await loseTrack(shift, 'purchase-orders/*/receive', () => receive('3', '7'));
  colleagueReceives('1');
  // For a changed quantity, reaching the expected amount is enough: 27.25 + 3 = 30.25, and 31.25
  // is there. The 3 therefore count as booked and the 4 are refused.
  await expect(receive('4', '8')).rejects.toThrow(EarlierWriteError);
  expect(flourOf(shift)).toBe(String(stock + 31.25));
  await shift.end();
});

test('a delivery of two items goes in whole or not at all when a colleague has booked one of them', async () => {
  const shift = await startTestShift();
  const creation = use(shift, () => useCreatePurchaseOrder());
  const potato = itemId('Papa');
  const { id } = await act(() =>
    creation.current.mutateAsync({
      ...order('50'),
      items: [flour, potato].map((inventoryItemId) => ({
        inventoryItemId,
        quantityOrdered: '50',
        unitCost: '950',
      })),
    }),
  );
  const [ordered] = ordersOf(shift).slice(-1);
  if (!ordered) throw new Error('Nothing was ordered.');
  const { switches, state } = shift.demo;
  const stock = () =>
    [flour, potato].map((item) => Number(state.inventoryItems.get(item)?.quantityOnHand));
  const [sacks = 0, bags = 0] = stock();
  const receipt = use(shift, () => useReceivePurchaseOrder(id));
  // Copies from before any receipt, so `seen` stays at the first amounts even after the colleague
  // has booked.
  const lines = ordered.lines.map((line) => ({ ...line, inventoryItemName: '', unit: 'kg' }));
  const receive = (seen = lines) =>
    receipt.current.mutateAsync({
      items: lines.map((line) => ({ purchaseOrderItemId: line.id, quantity: '10' })),
      offlineId: '00000000-0000-4000-8000-000000000001',
      seen,
    });
  const colleagueReceivesOne = () =>
    bookReceipt(
      shift.demo,
      ordered,
      { items: [{ purchaseOrderItemId: lines[0]?.id ?? '', quantity: '10' }] },
      'Daniela Cárcamo',
    );

  // What never left is not taken for booked because one of its items is.
  switches.add({ path: 'purchase-orders/*/receive', lose: 'request' });
  switches.add({
    path: 'purchase-orders/*',
    when({ method }) {
      // Waits for the first read after the lost receipt, which `received` lists although it was
      // lost. The comparison of the stock keeps the colleague from booking twice.
      if (method === 'GET' && stock()[0] === sacks && switches.received.some(isReceipt)) {
        colleagueReceivesOne();
      }
      return false;
    },
  });
  // The flour now matches what was sent, but the potatoes don't. A delivery counts as booked only
  // if each of its lines does, so the loss is reported.
  await expect(receive()).rejects.toThrow();
  expect(stock()).toEqual([sacks + 10, bags]);
  switches.clear();

  // Nor does it go out again on top of that one.
  await expect(receive()).rejects.toMatchObject({ response: { status: 409 } });
  expect(stock()).toEqual([sacks + 10, bags]);
  await shift.end();
});

const isReceipt = ({ method, path }: { method: string; path: string }) =>
  method === 'POST' && path.endsWith('/receive');

test('an order goes from its draft to its supplier, who confirms it behind the link', async () => {
  const shift = await startTestShift();
  const { demo } = shift;
  const writes = use(shift, () => ({
    config: useUpdatePoConfig(),
    create: useCreatePurchaseOrder(),
  }));
  // Approval is switched on first, so that the order created next starts as DRAFT.
  await act(() => writes.current.config.mutateAsync(true));
  const { id } = await act(() => writes.current.create.mutateAsync(order('10')));
  const steps = use(shift, () => ({
    approve: useApprovePurchaseOrder(id),
    send: useSendPurchaseOrder(id),
    cancel: useCancelPurchaseOrder(id),
    order: usePurchaseOrder(id).data,
    list: usePurchaseOrders().data?.items,
  }));
  await waitFor(() => expect(steps.current.order?.status).toBe('DRAFT'));

  demo.switches.add({ path: 'purchase-orders/*/approve', lose: 'request' });
  // The lost request approved nothing, so the failure has to show. With only the answer lost, as
  // in the next attempt, the approval is found and the call resolves.
  await act(() => expect(steps.current.approve.mutateAsync()).rejects.toThrow());
  demo.switches.add({ path: 'purchase-orders/*/approve', lose: 'answer' });
  await act(() => steps.current.approve.mutateAsync());
  expect(steps.current.order?.status).toBe('APPROVED');
  demo.switches.add({ path: 'purchase-orders/*/send', lose: 'answer' });
  const { publicToken } = await act(() => steps.current.send.mutateAsync());

  const link = `public/purchase-orders/${publicToken}`;
  // The supplier has only the token from the link, so these calls go through the public client.
  expect(await publicApiClient.get(link).json()).toMatchObject({ id, status: 'SENT' });
  await publicApiClient.post(`${link}/confirm`, { json: {} });
  expect(demo.state.purchaseOrders.get(id)?.status).toBe('CONFIRMED');

  demo.switches.add({ path: 'purchase-orders/*/cancel', lose: 'answer' });
  await act(() => steps.current.cancel.mutateAsync());
  expect(steps.current.order?.status).toBe('CANCELLED');
  // The order and the list are separate queries, so the list may catch up a moment later.
  await waitFor(() => expect(steps.current.list?.[0]?.status).toBe('CANCELLED'));
  await shift.end();
});

test('a status of a later version shows as it came', () => {
  expect([poStatusLabel('SENT'), poStatusTone('SENT')]).toEqual(['Enviada', 'warning']);
  // An unknown status keeps its own text as the label and gets the neutral tone.
  expect([poStatusLabel('ON_HOLD'), poStatusTone('ON_HOLD')]).toEqual(['ON_HOLD', 'default']);
});

test.each([
  ['22900', '950.00', 'Hasta ahora costaba $950 por kg.'],
  ['23', '0.9', 'Hasta ahora costaba $0,9 por kg.'],
  ['1450', '950.00', undefined],
  ['22900', null, undefined],
  ['22900', '0', undefined],
  ['', '950', undefined],
])(
  'for "%s" a kilo, after %s, people are warned of the price of a sack: %s',
  (typed, unitCost, start) => {
    // Cuts the text down to its first sentence, and no warning stays undefined. 22900 against 950
    // is about 24 times the old cost and warns, while 1450 is about 1.5 times and doesn't. Without
    // a known cost above zero there is nothing to compare.
    expect(costWarning(typed, { unitCost, unit: 'kg' })?.split(' Revisá')[0]).toBe(start);
  },
);
