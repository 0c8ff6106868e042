/*
 * Checks the two functions that choose an action against tables, then drives useActOnScannedOrder
 * in a demo shop. The tests edit the demo's orders directly, and use its switches to delay or
 * replace single answers. What the hook did is read from the toasts it raised, the order it opened
 * for payment, the calls it sent and the status that the order ends with. A fresh shift and an
 * empty list of toasts precede each till test.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { orderView } from '#demo/flows/orderBook';
import { BRANCHES } from '#demo/seed/businesses';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder } from '@/domain/orders/types';
import { setUnfinishedDishes } from '@/domain/orders/unfinishedDishes';
import { clearLayers, showLayer } from '@/ui/overlay/layers';
import { readChargeRules } from '../payments/readChargeRules';
import { scannedOnlineOrderAction, scannedOrderAction } from './scannedOrderAction';
import { useActOnScannedOrder } from './useActOnScannedOrder';

jest.spyOn(console, 'error').mockImplementation();

// An order of 0 counts as paid even when amountPaid is missing, whereas one of 9000 without a
// payment has to be charged.
test.each([
  ['COMPLETED', '9000', '9000', 'closed'],
  ['VOIDED', '9000', '0', 'closed'],
  ['AWAITING_PICKUP', '9000', '9000', 'deliver'],
  ['READY', '9000', '4000', 'charge'],
  ['PREPARING', '9000', '9000', 'paid-preparing'],
  ['PENDING', '0', undefined, 'paid-preparing'],
  ['PENDING', '9000', undefined, 'charge'],
])('a %s order of %s with %s paid: %s', (status, total, amountPaid, action) => {
  expect(scannedOrderAction({ status, total, amountPaid } as PosOrder)).toBe(action);
});

test.each([
  ['CANCELLED', 'UNPAID', 'QR', 'settled'],
  ['PENDING', 'UNPAID', 'KIOSK', 'prepay'],
  ['PENDING', 'PAID', 'QR', 'accept'],
  ['PENDING', 'UNPAID', 'ONLINE', 'accept'],
  ['PREPARING', 'UNPAID', 'QR', 'accept'],
])('a %s, %s order from %s: %s', (status, paymentStatus, channel, action) => {
  const order = { status, paymentStatus, channel } as OnlineOrder;
  expect(scannedOnlineOrderAction(order)).toBe(action);
});

describe('at the till', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  let toasts: AddToastOptions[];
  beforeEach(async () => {
    shift = await startTestShift();
    toasts = [];
    // The adapter has to answer an id: push returns the new length, so the first toast becomes
    // "1".
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  });
  afterEach(() => shift.end());

  const start = () => renderHook(() => useActOnScannedOrder(), { wrapper: shift.wrapper }).result;
  // Returns the order object that the demo itself holds, not a copy. Changing it changes what the
  // next lookup reads, and its status shows what the hook has done to it.
  const openOrder = () => {
    const order = [...shift.demo.state.orders.values()].find(({ payments }) => !payments.length);
    if (!order) throw new Error('Nobody is eating.');
    return order;
  };

  // An order as the screen read it earlier. The fixed status, number and empty items replace
  // whatever was passed in, so it can differ from what the demo holds by now.
  const asRead = (order: Pick<PosOrder, 'id' | 'total' | 'amountPaid'>) =>
    ({ ...order, orderNumber: 7, status: 'READY', items: [] as PosOrder['items'] }) as PosOrder;

  it('covers no other payment with an order that is found late', async () => {
    const scanned = start();
    const { id, orderNumber } = openOrder();
    // The delay keeps the lookup open until the charge layer is up. The hook started watching the
    // screen before it fetched, so it notices the change and offers the payment in a toast.
    shift.demo.switches.add({ path: `pos-orders/${id}`, delayMs: 200 });
    act(() => scanned.current.handleScanOrderToken(`KOVA:ORDER:${id}`));
    act(() => showLayer('charge', { node: null, onBack: () => undefined }));
    await waitFor(() =>
      expect(toasts).toMatchObject([{ title: `Orden #${orderNumber} espera su pago` }]),
    );
    expect(scanned.current.scannedOrder).toBeNull();
    act(clearLayers);
    // The toast's button runs the postponed step, which only now sets scannedOrder.
    act(() => toasts[0]?.action?.onPress());
    expect(scanned.current.scannedOrder?.id).toBe(id);
  });

  it('leaves the money of an account to whoever charges here', async () => {
    await shift.handOver('garzon@boldo.test');
    await readChargeRules();
    const scanned = start();
    const { id, orderNumber } = openOrder();
    act(() => scanned.current.handleScanOrderToken(`KOVA:ORDER:${id}`));
    const description = expect.stringContaining('No recibas el pago');
    // The hook turns the LeftToOthers error into this warning and returns before it opens the
    // payment, so scannedOrder stays null.
    const refusal = { title: `Orden #${orderNumber} sin pagar`, description };
    await waitFor(() => expect(toasts).toMatchObject([refusal]));
    expect(scanned.current.scannedOrder).toBeNull();
  });

  // Each case would reach a different question: the first whether the delivery has arrived, the
  // second whether unfinished dishes may go out. With another layer open, both have to end as an
  // offer for later.
  it.each([
    { status: 'AWAITING_DELIVERY', diningMode: 'DELIVERY', items: [] },
    // The kitchen may still have it.
    { status: 'AWAITING_PICKUP', diningMode: 'TAKEAWAY' },
  ])('asks nothing above another payment about what is handed over: %j', async (changes) => {
    // Reports each item the demo order still has as unfinished. The delivery case has its items
    // emptied, so only the pickup is held up by the kitchen.
    setUnfinishedDishes(async ({ id }) => {
      const { items = [] } = shift.demo.state.orders.get(id) ?? {};
      return { unfinished: new Set(items.map((item) => item.id)), isBegun: true };
    });
    const scanned = start();
    const order = openOrder();
    Object.assign(order, changes);
    // The whole total has to be paid, or the scan would offer the payment instead of the handover.
    payAsColleague(order, 'Débito', Number(orderView(order).total));
    shift.demo.switches.add({ path: `pos-orders/${order.id}`, delayMs: 200 });
    act(() => scanned.current.handleScanOrderToken(`KOVA:ORDER:${order.id}`));
    act(() => showLayer('charge', { node: null, onBack: () => undefined }));
    const title = `Orden #${order.orderNumber} espera su entrega`;
    await waitFor(() => expect(toasts).toMatchObject([{ title }]));
    act(clearLayers);
  });

  it('charges an unpaid order, and hands over a paid one once for two quick scans', async () => {
    const scanned = start();
    const order = openOrder();
    const { id } = order;
    act(() => scanned.current.handleScanOrderToken(`KOVA:ORDER:${id}`));
    await waitFor(() => expect(scanned.current.scannedOrder?.id).toBe(id));

    order.items = [];
    const paid = asRead({ id, total: '1', amountPaid: '1' });
    const path = `pos-orders/${id}/complete`;
    // This error code makes handOver read the order again instead of reporting a failure.
    const answer = { status: 409, body: { errorCode: 'POS_ORDER_INVALID_TRANSITION' } };
    shift.demo.switches.add({ path, answer, times: 2 });
    // Drops the calls made so far, so that the empty list expected below speaks of showOrder
    // alone.
    shift.takeCalls();
    // A link may have brought it, and nobody has pressed anything.
    act(() => scanned.current.showOrder(paid, () => false));
    // Emptying the list while checking it lets the next count start from zero.
    await waitFor(() => expect(toasts.splice(0)).toHaveLength(1));
    expect(shift.takeCalls()).toEqual([]);

    // Both calls start before either has finished. The hook's run lets one of them through, which
    // leaves a single toast and a single POST.
    act(() => {
      void scanned.current.actOnScannedOrder(paid);
      void scanned.current.actOnScannedOrder(paid);
    });
    await waitFor(() => expect(toasts).toHaveLength(1));
    expect(shift.takeCalls().filter((call) => call === `POST ${path}`)).toHaveLength(1);
  });

  it('asks whether a pickup was taken already when its code is shown once more', async () => {
    const scanned = start();
    const order = openOrder();
    Object.assign(order, { status: 'AWAITING_PICKUP', diningMode: 'TAKEAWAY', items: [] });
    const title = (outcome: string) => `Orden #${order.orderNumber} ${outcome}`;
    const description = 'Preguntale al cliente si ya la retiró.';
    // The first scan completes the order in the demo, so the second one reads COMPLETED. As it is
    // a takeaway shown by its customer, the toast then carries the doubt.
    for (const told of [
      { title: title('entregada ✓') },
      { title: title('ya cobrada ✓'), description, color: 'warning' },
    ]) {
      act(() => scanned.current.handleScanOrderToken(`KOVA:ORDER:${order.id}`));
      await waitFor(() => expect(toasts.splice(0)).toMatchObject([told]));
    }
  });

  it('hands over a paid pickup by its code, which may tell of no dishes', async () => {
    const scanned = start();
    const order = openOrder();
    Object.assign(order, { status: 'AWAITING_PICKUP', diningMode: 'TAKEAWAY', items: [] });
    const { id, orderNumber, status } = order;
    // Neither items nor diningMode is in this answer. Equal total and amountPaid together with
    // AWAITING_PICKUP still lead to 'deliver'.
    const body = { id, orderNumber, status, total: '4490.00', amountPaid: '4490.00' };
    shift.demo.switches.add({ path: 'pos-orders/by-token/*', answer: { status: 200, body } });
    act(() => scanned.current.handleScanOrderToken('0b1c2d3e4f5061728394a5b6c7d8e9f0'));
    const title = `Orden #${orderNumber} entregada ✓`;
    await waitFor(() => expect(toasts).toMatchObject([{ title }]));
    expect(order.status).toBe('COMPLETED');
  });

  // The first column is what the demo holds by now, while the hook is given a copy that says
  // READY. AWAITING_PICKUP does not take 'deliver', so handOver reads the order again and
  // completes it. PREPARING and CANCELLED are no longer waiting, so they stay as they are and the
  // toast says so.
  it.each([
    ['READY', 'DELIVERED', 'Orden #7 entregada ✓'],
    ['DELIVERED', 'DELIVERED', 'Orden #7 entregada ✓'],
    ['COMPLETED', 'COMPLETED', 'Orden #7 entregada ✓'],
    ['AWAITING_PICKUP', 'COMPLETED', 'Orden #7 entregada ✓'],
    ['PREPARING', 'PREPARING', 'Orden #7 sin entregar'],
    ['CANCELLED', 'CANCELLED', 'Orden #7 sin entregar'],
  ] as const)('hands over what is %s by now: it is %s, "%s"', async (status, after, title) => {
    const { result } = renderHook(() => useActOnScannedOrder({ deliverAction: 'deliver' }), {
      wrapper: shift.wrapper,
    });
    const order = openOrder();
    const { id } = order;
    Object.assign(order, { status, items: [] });
    const read = asRead({ id, total: '0', amountPaid: '0' });
    await act(() => result.current.actOnScannedOrder(read));
    expect(order.status).toBe(after);
    expect(toasts).toMatchObject([{ title }]);
  });

  it('takes a code that is no sale for an order from outside, and says when it is neither', async () => {
    const scanned = start();
    const online = [...shift.demo.state.onlineOrders.values()][0];
    if (!online?.pickupToken) throw new Error('Nobody ordered from outside.');
    Object.assign(online, { status: 'PENDING', paymentStatus: 'UNPAID', channel: 'QR' });
    // Either field could send the order down an earlier branch: a future schedule ends in a
    // warning, and a converted order is handled as its sale.
    Object.assign(online, { scheduledAt: null, convertedToPosOrderId: null });
    act(() => scanned.current.handleScanOrderToken(online.pickupToken ?? ''));
    await waitFor(() => expect(scanned.current.prepayOrder?.id).toBe(online.id));

    // Neither lookup knows this token, so the failure of the second one reaches explainLookup.
    act(() => scanned.current.handleScanOrderToken('0b1c2d3e4f5061728394a5b6c7d8e9f0'));
    await waitFor(() => expect(toasts).toMatchObject([{ title: 'Orden no encontrada' }]));

    // Without this reset the order from the first scan would still be set, and the last check
    // could not show that the refused scan opened nothing.
    act(() => scanned.current.setPrepayOrder(null));
    online.branchId = BRANCHES.beach;
    act(() => scanned.current.handleScanOrderToken(online.pickupToken ?? ''));
    const title = expect.stringMatching(/^El pedido .* es de /);
    // Skips the toast of the unknown code, which is still first in the list.
    await waitFor(() => expect(toasts.slice(1)).toMatchObject([{ title }]));
    expect(scanned.current.prepayOrder).toBeNull();
  });
});
