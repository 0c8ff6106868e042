/*
 * Runs the pages of orders and sales against the demo service, mostly after an online order was
 * accepted: refunds, charges, couriers and the questions asked before closing a sale. Each test
 * starts a shift, brings the order to the state it needs by requests or by writing straight into
 * the demo's state, renders a page by its path and ends the shift. Where something is changed
 * after the page was rendered, that is deliberate: the page then holds older data than the
 * service, and has to cope when a button is pressed.
 */
import '#tests/rights/OnePage';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { courierId } from '#demo/seed/couriers';
import type { Demo } from '#demo/startDemo';
import { expectFailures } from '#tests/expectFailures';
import { payAsColleague } from '#tests/payAsColleague';
import { placeDelivery } from '#tests/placeDelivery';
import { renderPage } from '#tests/rights/renderPage';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { unfinishedOnScreens } from '@/domain/kitchen/screens/unfinishedOnScreens';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { setUnfinishedDishes } from '@/domain/orders/unfinishedDishes';
import { readHowPaid } from '@/printing/documents/readHowPaid';
import { showDialog } from '@/ui/dialog/showDialog';

// Answers no to each question unless a test says otherwise, so nothing that asks first goes
// through by accident.
jest.mock('@/ui/dialog/showDialog', () => ({ showDialog: jest.fn(async () => false) }));
// Clears the recorded calls, which the tests count, but not an answer set with mockResolvedValue.
// A test that depends on the answer after another has changed it must set its own.
beforeEach(() => jest.mocked(showDialog).mockClear());

it('offers no step before it has told what was given back, which would move the button', async () => {
  const shift = await startTestShift();
  const items = [{ product: 'Barros Luco' }];
  const { id } = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
  const sale = await apiClient.post(`online-orders/${id}/convert`).json<{ id: string }>();
  // The payment that came with the conversion is changed in place, so the service reports it as
  // partly given back.
  const [payment] = found(shift.demo.state.orders.get(sale.id), 'the sale').payments;
  Object.assign(payment ?? {}, { status: 'PARTIALLY_REFUNDED', refundedAmount: '1000.00' });
  // The payments arrive 700 ms late, which leaves time for a button to show up too early.
  shift.demo.switches.add({ method: 'GET', path: 'pos-orders/*/payments', delayMs: 700 });
  renderPage(`/pos-online-orders/${id}`, shift);
  await screen.findByRole('button', { name: 'Marcar listo' });
  // Read at once, without waiting: the note must already be there when the button is first found.
  // Had the button come first, this would fail.
  expect(screen.getByText('Se devolvieron $1.000 de este pedido')).toBeVisible();
  await shift.end();
});

/**
 * Shared by the tests below. One Barros Luco comes to 7900, the amount they expect.
 */
const items = [{ product: 'Barros Luco' }];

/** Sooner than a request is given up. */
const SOON = { timeout: 8000 };

// Each row names the request that stays silent, the button that must appear all the same and a
// text that goes with it. The first is about an accepted order, the second about one still
// pending.
it.each([
  ['pos-orders/*/payments', 'Marcar listo', /^No pudimos ver si se devolvió algo/],
  ['branches/*/settings', 'Cobrar $7.900', /^Aceptar sin cobrar$/],
])('lists the dishes and offers a step while %s is silent: “%s”', async (path, step, text) => {
  const shift = await startTestShift();
  const { id } = placeOnlineOrder(shift.demo, { items, channel: 'KIOSK' });
  // Only the first case is accepted beforehand; the other stays pending, so that charging is its
  // main step.
  if (step === 'Marcar listo') await apiClient.post(`online-orders/${id}/convert`).json();
  // Anything still cached could stand in for the silent request, so the cache is emptied before
  // the page asks.
  queryClient.clear();
  // Lost 99 times and not just once, so that a retry gets no answer either.
  shift.demo.switches.add({ method: 'GET', path, times: 99, lose: 'silence' });
  renderPage(`/pos-online-orders/${id}`, shift);
  await screen.findByRole('button', { name: step }, SOON);
  expect(screen.getByText(/Barros Luco/)).toBeVisible();
  expect(screen.getByText(text)).toBeVisible();
  await shift.end();
});

// Both ways of having no sale are covered, since a check against only one of them would let the
// other through.
it.each([null, undefined])(
  'says nothing of later changes while nobody has accepted the order, and its sale is %s',
  async (convertedToPosOrderId) => {
    const shift = await startTestShift();
    const order = placeOnlineOrder(shift.demo, { items });
    // Written into the demo's own order, so the page receives it through its usual request.
    Object.assign(order, { convertedToPosOrderId });
    renderPage(`/pos-online-orders/${order.id}`, shift);
    await screen.findByRole('button', { name: 'Aceptar pedido' });
    expect(screen.getByText(/Barros Luco/)).toBeVisible();
    // Asked last, when the button and the dishes are there: on a page that is still empty, the
    // absence of a text would prove nothing.
    expect(screen.queryByText(/No pudimos ver/)).toBeNull();
    await shift.end();
  },
);

it('what was paid on the web alone is not charged again, and goes back to whose order is cancelled', async () => {
  const shift = await startTestShift();
  // Turned off before the order is placed and converted, so that it holds for the whole test.
  shift.demo.settings.salesTellWebPayments = false;
  const { id } = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
  const sale = await apiClient.post(`online-orders/${id}/convert`).json<{ id: string }>();
  renderPage(`/pos-online-orders/${id}`, shift);
  await screen.findByRole('button', { name: 'Marcar listo' });
  expect(screen.getByText('Pago: Pagado')).toBeVisible();
  // Neither charging nor giving back is offered as a step of its own: the only way to the money
  // here is through cancelling.
  expect(screen.queryByText(/^Cobrar/)).toBeNull();
  expect(screen.queryByText('Devolver el pago')).toBeNull();
  // Nobody paid at the till, yet the documents must list one payment, for the whole 7900 and under
  // the name of the online method.
  const { payments } = await readHowPaid(queryClient, await fetchOrderById(sale.id));
  expect(payments).toEqual([{ method: 'Pago en línea', amount: '7900.00' }]);
  fireEvent.press(screen.getByText('Cancelar pedido'));
  // The amount to return is told before the reason is written and confirmed.
  expect(await screen.findByText(/^Hay que devolver \$[\d.]+ al cliente$/)).toBeVisible();
  fireEvent.changeText(screen.getByLabelText('Motivo de la cancelación'), 'Se cortó el gas');
  fireEvent.press(screen.getByRole('button', { name: 'Confirmar cancelación' }));
  // For whoever opens it afterwards, too.
  expect(await screen.findByText(/^El cliente ya había pagado/)).toBeVisible();
  // Checked in the service's state as well, so a page that merely looks cancelled is not enough.
  expect(shift.demo.state.orders.get(sale.id)?.status).toBe('CANCELLED');
  await shift.end();
});

// One espresso adds 1990 and five add 9950. The second amount is more than the 7900 of the web
// order, so it shows that money from the till must not be taken for the web payment that was given
// back. The last row does the same from the page of the sale.
it.each([
  { button: 'Entregar', page: 'pos-online-orders', quantity: 1 },
  { button: 'Entregar', page: 'pos-online-orders', quantity: 5 },
  { button: 'Completar venta', page: 'orders', quantity: 1 },
])(
  '“$button” asks before a guest leaves with what was paid on the web, and was paid back, though $quantity were added',
  async ({ button, page, quantity }) => {
    const shift = await startTestShift();
    const web = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
    const sale = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
    const sold = found(shift.demo.state.orders.get(sale.id), 'the sale');
    // What was paid at the till was only added.
    const path = `pos-orders/${sale.id}`;
    const espresso = { productId: productId('Espresso'), quantity, unitPrice: '1990' };
    await apiClient.post(`${path}/modify`, { json: { addItems: [espresso] } });
    // Exactly what was added, so the only thing still owed is the 7900 of the first dish.
    const amount = quantity * 1990;
    const json = { paymentMethodId: paymentMethodId('Débito'), amount, offlineId: 'espresso' };
    const { id } = await apiClient.post(`${path}/payments`, { json }).json<{ id: string }>();
    // A payment is made in two requests: the first creates it, and this one completes it.
    await apiClient.post(`${path}/payments/${id}/complete`, { json: {} });
    sold.status = 'READY';
    // Set after the payment at the till, and on the web order alone: the sale itself is not told
    // of the refund.
    Object.assign(web, { paymentStatus: 'REFUNDED' });
    renderPage(`/${page}/${page === 'orders' ? sale.id : web.id}`, shift);
    // Looks for an enabled button each time, because the second press has to wait until the first
    // has been dealt with.
    const press = async () =>
      fireEvent.press(await screen.findByRole('button', { name: button, disabled: false }));
    await press();
    await waitFor(() => expect(showDialog).toHaveBeenCalledTimes(1));
    expect(jest.mocked(showDialog).mock.calls[0]?.[0]).toMatchObject({
      title: '¿Entregar sin cobrar?',
      message: expect.stringMatching(/pagó en línea se le devolvieron/),
    });
    // The question was answered with no, so the sale must stay as it was.
    expect(sold.status).toBe('READY');
    // With five espressos the missing 7900 are paid, which makes 17850 in all, and then 1990 are
    // given back. The second press must go through without asking, since a refund at the till is
    // not a web payment owed again. With one espresso nothing is paid, and the question is
    // answered with yes.
    if (quantity > 1) {
      // Its guest pays that at the till, and brings one of the dishes back.
      payAsColleague(sold, 'Débito', 7900);
      const refund = { status: 'PARTIALLY_REFUNDED', refundedAmount: '1990.00' };
      Object.assign(sold.payments.at(-1) ?? {}, refund);
    } else {
      // Holds for one call only, so the default answer is back afterwards.
      jest.mocked(showDialog).mockResolvedValueOnce(true);
    }
    await press();
    await waitFor(() => expect(sold.status).not.toBe('READY'));
    // One question in all when the debt was paid in between; two when it was still open and the
    // second was accepted.
    expect(showDialog).toHaveBeenCalledTimes(quantity > 1 ? 1 : 2);
    await shift.end();
  },
);

// Crosses the kind of order with the account that is signed in, as the steps on offer may depend
// on both.
it.each([
  ['a web order', 'caja@boldo.test'],
  ['a phone order', 'caja@boldo.test'],
  ['a phone order', 'duena@boldo.test'],
])(
  '%s that a courier has delivered is completed by %s, and never sent again',
  async (kind, who) => {
    const shift = await startTestShift(who);
    const { settings, state } = shift.demo;
    // Off, so that the sale doesn't move by itself when its courier delivers; someone has to
    // complete it.
    Object.assign(settings, { ordersFollowCouriers: false, salesTellWebPayments: false });
    // Nobody asks whether its kitchen is ready.
    shift.setBranch({ posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
    const delivery = { diningMode: 'DELIVERY', paymentStatus: 'PAID' } as const;
    const web =
      kind === 'a web order' ? placeOnlineOrder(shift.demo, { items, ...delivery }) : null;
    const { id } = web
      ? await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>()
      : await placeDelivery();
    const sold = found(state.orders.get(id), 'the sale');
    // Any trip of the demo will do as a pattern for the fields that don't matter here.
    const [trip] = state.deliveries.values();
    const made = {
      id: 'made',
      posOrderId: id,
      status: 'DELIVERED',
      courierId: courierId('Pedro Catalán'),
    };
    // The new fields are spread last, so they replace the pattern's id, order, status and courier.
    state.deliveries.set('made', { ...found(trip, 'a trip'), ...(made as object) });
    // The web order was placed as paid; the phone order needs its 4490 before it can be completed.
    if (!web) payAsColleague(sold, 'Efectivo', 4490);
    renderPage(web ? `/pos-online-orders/${web.id}` : `/orders/${id}`, shift);
    const complete = await screen.findByRole('button', { name: 'Completar venta' });
    // The button may appear before it can be pressed, and a press on a disabled one would be lost.
    await waitFor(() => expect(complete).toBeEnabled());
    fireEvent.press(complete);
    await waitFor(() => expect(sold.status).toBe('COMPLETED'));
    // After completion no courier may be offered, or the same order could go out twice.
    expect(screen.queryByText('Asignar repartidor')).toBeNull();
    await shift.end();
  },
);

// In the first row the service asks for all 7900, though the customer paid on the web, and the
// page has to show doubt. In the second it asks for the 1990 of a new round, which is plainly
// owed, so no warning belongs there.
it.each([
  ['asks for its own payments only', 0, 7900, true],
  ['asks for a round that a colleague has just added', 1, 1990, false],
])(
  'a sale that was paid on the web can be charged where the service %s',
  async (_what, rounds, due, isInDoubt) => {
    const shift = await startTestShift();
    shift.demo.settings.salesTellWebPayments = false;
    shift.setBranch({ posOrderCompletionMode: 'MANUAL' });
    const web = placeOnlineOrder(shift.demo, { items, paymentStatus: 'PAID' });
    const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
    const sold = found(shift.demo.state.orders.get(id), 'the sale');
    sold.status = 'DELIVERED';
    renderPage(`/pos-online-orders/${web.id}`, shift);
    const complete = await screen.findByRole('button', { name: 'Completar venta' });
    await waitFor(() => expect(complete).toBeEnabled());
    // Changed only after the button is ready, so the page still believes that all is paid.
    // Pressing it is what brings out the difference.
    if (rounds > 0)
      sold.items.push({ ...found(sold.items[0], 'a dish'), id: 'round', lineTotal: '1990.00' });
    else delete sold.paidOnWeb;
    // The refusal that follows is part of the test, so failures are expected from just before the
    // press until the end.
    const stopExpecting = expectFailures();
    fireEvent.press(complete);
    fireEvent.press(await screen.findByRole('button', { name: `Cobrar ${formatCLP(due)}` }));
    // The way of paying appears once the charge is open; only then does a missing note mean that
    // there is none.
    await screen.findByRole('radio', { name: /^Efectivo/ });
    const note = screen.queryByText(/preguntale al cliente antes de cobrar/);
    expect(note !== null).toBe(isInDoubt);
    // Neither the refused completion nor opening the charge may close the sale.
    expect(sold.status).toBe('DELIVERED');
    stopExpecting();
    await shift.end();
  },
);

/**
 * Puts a trip for the given sale into the demo, patterned on the first one there. The id is fixed,
 * so a second call in the same demo replaces the first trip. It returns the very object that was
 * stored, so a test can compare its status afterwards.
 */
function giveToCourier({ state }: Demo, posOrderId: string, status: 'ASSIGNED' | 'EN_ROUTE') {
  const { deliveries } = state;
  const [sample] = deliveries.values();
  const order = { id: 'trip', posOrderId, status, courierId: courierId('Pedro Catalán') };
  const trip = { ...found(sample, 'a trip'), ...order };
  deliveries.set(trip.id, trip);
  return trip;
}

// Being paid must not be enough to close a delivery. The second row is paid while the page is
// open, so the page can't have known it when it drew the button.
it.each([
  ['paid on the web', 'PAID'],
  ['charged by a colleague a moment ago', 'UNPAID'],
] as const)(
  'asks before it closes a delivery that was %s and that its courier has not brought yet',
  async (_what, paymentStatus) => {
    const shift = await startTestShift('caja@boldo.test');
    const { state } = shift.demo;
    const delivery = { diningMode: 'DELIVERY', paymentStatus } as const;
    const web = placeOnlineOrder(shift.demo, { items, ...delivery });
    const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
    const sold = found(state.orders.get(id), 'the sale');
    sold.status = 'READY';
    const trip = giveToCourier(shift.demo, id, 'ASSIGNED');
    // Set again here because clearing the calls doesn't undo an answer that an earlier test may
    // have set.
    jest.mocked(showDialog).mockResolvedValue(false);
    renderPage(`/pos-online-orders/${web.id}`, shift);
    const handOver = await screen.findByRole('button', { name: 'Entregar' });
    // After the button was found and before it is pressed, which is the moment a colleague's
    // charge would be missed.
    if (paymentStatus === 'UNPAID') payAsColleague(sold, 'Débito', 7900);
    fireEvent.press(handOver);
    await waitFor(() => expect(showDialog).toHaveBeenCalledTimes(1));
    // The message has to name who has the order and say that the trip must be cancelled first.
    expect(jest.mocked(showDialog).mock.calls[0]?.[0]).toMatchObject({
      title: expect.stringMatching(/^¿El cliente ya recibió la orden/),
      message: expect.stringMatching(/^La tiene Pedro Catalán.*cancelá antes el viaje/),
    });
    // Declining leaves both the sale and the trip untouched.
    expect([sold.status, trip.status]).toEqual(['READY', 'ASSIGNED']);
    await shift.end();
  },
);

it('whoever closes a paid delivery that its courier has is asked one thing, though nobody has called it ready', async () => {
  const shift = await startTestShift();
  const { state } = shift.demo;
  shift.setBranch({ posOrderCompletionMode: 'MANUAL' });
  // Connects the kitchen's reader of unfinished dishes, so that a question about the kitchen could
  // come up as well.
  setUnfinishedDishes(unfinishedOnScreens);
  const { id } = await placeDelivery();
  const sold = found(state.orders.get(id), 'the sale');
  payAsColleague(sold, 'Efectivo', 4490);
  // Not called ready, with its courier already on the way: two possible reasons to ask at once.
  sold.status = 'PENDING';
  giveToCourier(shift.demo, id, 'EN_ROUTE');
  // Yes to everything, so a second question would not stop the sale but would be recorded.
  jest.mocked(showDialog).mockResolvedValue(true);
  renderPage(`/orders/${id}`, shift);
  fireEvent.press(await screen.findByRole('button', { name: /^Más/ }));
  fireEvent.press(await screen.findByRole('button', { name: /^Completar venta/ }));
  await waitFor(() => expect(sold.status).toBe('COMPLETED'));
  // Comparing the whole list of titles, and not just looking for one, is what proves that nothing
  // else was asked.
  const questions = jest.mocked(showDialog).mock.calls.map(([{ title }]) => title);
  expect(questions).toEqual([expect.stringMatching(/^¿El cliente ya recibió la orden/)]);
  await shift.end();
});
