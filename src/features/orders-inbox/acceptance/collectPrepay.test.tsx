/*
 * Charges the order of a table through the prepay sheet against the demo server, and checks that
 * money is booked once and that the cashier is told what is known of it. Switches lose, replace or
 * merely watch requests to a path. Changes to the server's rows play the guests who order more,
 * and a direct request plays the colleague. Where an outcome stays unknown, unheardPaymentOf shows
 * what the device has kept of it.
 */
import { stumbleAfter } from '#tests/stumbleAfter';
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { paymentMethodId } from '#demo/seed/catalog';
import { reservationId } from '#demo/seed/reservations';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchOnlineOrder, ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { findBegunPayment } from '@/domain/sales/checkout/account/findBegunPayment';
import { takerHere } from '@/domain/sales/checkout/payment/whoTookIt';
import { unheardPaymentOf } from '@/domain/sales/payments/unheardPayments';
import { useOnlineOrdersPageState } from '../online/useOnlineOrdersPageState';
import { MoneyToReturn } from '../online-detail/MoneyToReturn';
import { CollectPrepaySheet } from './CollectPrepaySheet';
import './CollectPrepaySteps';
import { useOnlineOrderAcceptance } from './useOnlineOrderAcceptance';

jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  // They come out by themselves, also after the last test, and would keep it from ending.
  shift.setBranch({ autoprintReceiptOnPayment: false });
});
afterEach(async () => {
  // Or what the kitchen still has to get would be sent again and again.
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

/**
 * Fetched through the app's own query, so it is the order as the cashier opened it. Tests change
 * the server's row later, while this one keeps the total from before.
 */
async function orderFromTable(): Promise<OnlineOrder> {
  const row = [...shift.demo.state.onlineOrders.values()].find(({ channel }) => channel === 'QR');
  return fetchOnlineOrder(row?.id ?? '');
}

const sheet = (order: OnlineOrder | null) => (
  <PhoneFrame>
    <CollectPrepaySheet order={order} onClose={() => undefined} />
  </PhoneFrame>
);

const chargeButton = () => screen.getByRole('button', { name: /^Cobrar \$/ });
/**
 * Counts sales from the QR channel, not payments as such. An order that is still open has no sale
 * and counts as nothing, so 0 means not charged and 2 would mean charged twice.
 */
const payments = () =>
  [...shift.demo.state.orders.values()].filter(({ channel }) => channel === 'QR').length;

it('charges an order once, and starts anew with the next', async () => {
  const order = await orderFromTable();
  const view = render(sheet(order), { wrapper: shift.wrapper });
  const method = await screen.findByRole('radio', { name: /^Efectivo/ });
  expect(screen.queryByRole('radio', { name: /^Gift card/ })).toBeNull();
  expect(chargeButton()).toBeDisabled();
  fireEvent.press(method);
  shift.demo.switches.add({ path: 'online-orders/*/collect-prepay', lose: 'answer' });
  // Looked up once and pressed twice within one act, so no render comes between the presses. The
  // second meets a button that is not yet disabled, and the flow itself has to stop it.
  const button = chargeButton();
  act(() => {
    fireEvent.press(button);
    fireEvent.press(button);
  });
  await screen.findByText(/^Cobrado \$/);
  // It may have been a colleague.
  expect(screen.getByText(/no recibas otro pago/)).toBeVisible();
  expect(payments()).toBe(1);

  // Another id is another key, so the steps are mounted anew and the method chosen before is gone.
  // Without a short code the title falls back to "Cobrar pedido".
  view.rerender(sheet({ ...order, id: 'next', shortCode: null }));
  expect(await screen.findByText('Cobrar pedido')).toBeTruthy();
  expect(chargeButton()).toBeDisabled();
});

it('tells whoever charges what the guests have paid when they reserved', async () => {
  const order = await orderFromTable();
  const { onlineOrders, reservations } = shift.demo.state;
  // The deposit has to belong to this order: same table, guests seated, and a reservation that
  // begins as the order is placed and ends an hour later.
  Object.assign(reservations.get(reservationId('Ricardo Bustos')) ?? {}, {
    status: 'SEATED',
    tableId: onlineOrders.get(order.id)?.tableId,
    startAt: order.createdAt,
    endAt: new Date(Date.parse(order.createdAt) + 60 * 60_000).toISOString(),
    depositAmount: '15000.00',
    depositChargedAt: order.createdAt,
  });
  render(sheet(order), { wrapper: shift.wrapper });
  await screen.findByText(/^Abono pagado \$15\.000.* Ricardo Bustos.* recibí solo el resto/);
});

it('charges no other sum than the one on the screen', async () => {
  const order = await orderFromTable();
  const shown = formatCLP(order.total);
  const doubled = formatCLP(Number(order.total) * 2);
  render(sheet(order), { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
  // The table orders the same again.
  const row = shift.demo.state.onlineOrders.get(order.id);
  // The items are spread before the push, so the row gets each of them exactly once more and the
  // total doubles.
  row?.items.push(...row.items);

  fireEvent.press(screen.getByRole('button', { name: `Cobrar ${shown}` }));
  await screen.findByText(`El pedido cambió: ahora son ${doubled}`, { exact: false });
  // A second tap was meant for the sum before, too.
  fireEvent.press(chargeButton());
  // The button comes back to life with nothing booked, so neither the press on the old sum nor the
  // quick second one has charged.
  await waitFor(() => expect(chargeButton()).toBeEnabled());
  expect(payments()).toBe(0);
  /** What the device would still have after a crash. */
  let kept: number | undefined;
  shift.demo.switches.add({
    path: 'online-orders/*/collect-prepay',
    // Runs as the request arrives, before any answer. Returning false keeps the switch from
    // acting, so it only looks at what the device has stored by then.
    when() {
      kept = unheardPaymentOf(order.id)?.amount;
      return false;
    },
  });
  fireEvent.press(screen.getByRole('button', { name: `Cobrar ${doubled}` }));
  await screen.findByText(`Cobrado ${doubled}`, { exact: false });
  expect(payments()).toBe(1);
  // The stored amount must be the doubled one that was on the button, not the sum the sheet was
  // opened with.
  expect(kept).toBe(Number(order.total) * 2);
});

it.each([
  ['charges an order together with a colleague', () => fireEvent.press(chargeButton())],
  // As the live link does.
  [
    'has it in front of them as a colleague charges it',
    () => queryClient.invalidateQueries({ queryKey: ooKeys.all }),
  ],
])('tells whoever %s to give their money back', async (_who, hear) => {
  const order = await orderFromTable();
  render(sheet(order), { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
  const path = `online-orders/${order.id}/collect-prepay`;
  const json = { paymentMethodId: paymentMethodId('Efectivo') };
  // Goes past the sheet, straight to the server, so the flow on screen knows nothing of this
  // payment until it hears of it in one of the two ways above.
  await apiClient.post(path, { json });
  void hear();
  expect(await screen.findByText(/^Si otra persona lo cobró a la vez, devolvé/)).toBeVisible();
  expect(payments()).toBe(1);
});

it('tells of what was ordered while the payment was on its way', async () => {
  const order = await orderFromTable();
  const row = shift.demo.state.onlineOrders.get(order.id);
  render(sheet(order), { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
  shift.demo.switches.add({
    path: 'online-orders/*/collect-prepay',
    // push returns the new length, which is above zero, so the switch applies. It neither loses
    // nor answers anything: the items double just as the charge arrives, too late for the app to
    // notice beforehand.
    when: () => Boolean(row?.items.push(...row.items)),
  });
  fireEvent.press(chargeButton());
  await screen.findByText(`Quedaron registrados ${formatCLP(Number(order.total) * 2)}`);
});

it.each([
  ['got no answer', undefined],
  ['was refused once it was repeated', 409],
])('never calls a payment failed that %s, while nobody can look', async (_what, status) => {
  const order = await orderFromTable();
  render(sheet(order), { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
  const body = { errorCode: 'ONLINE_ORDER_ALREADY_PAID' };
  shift.demo.switches.add({
    path: 'online-orders/*/collect-prepay',
    lose: 'answer',
    ...(status && { answer: { status, body } }),
  });
  // Reading the order fails only once the sale exists. Reads before the press still work, and it
  // is the look after the payment that gets lost.
  const isCollected = () => payments() > 0;
  shift.demo.switches.add({
    method: 'GET',
    path: 'online-orders/*',
    lose: 'request',
    when: isCollected,
  });
  fireEvent.press(chargeButton());
  // The sheet finds out by itself.
  await screen.findByText(/^Cobrado \$/);
  expect(screen.getByText(/no recibas otro pago/)).toBeVisible();
  expect(payments()).toBe(1);
});

it('asks for no other money after a stumble of the service, and says with what it is paid', async () => {
  const order = await orderFromTable();
  const path = 'online-orders/*/collect-prepay';
  stumbleAfter(shift.demo.switches, { path });
  const view = render(sheet(order), { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByRole('radio', { name: /^Débito/ }));
  fireEvent.press(chargeButton());
  await screen.findByText(
    /^No se sabe si el cobro entró\. Si el cliente ya pagó, no le pidas otro/,
  );

  // Somebody closes the sheet, thinks of rejecting the order, and opens it again.
  const sum = formatCLP(order.total);
  // Takes the sheet off the screen, and its state with it. Both this note and the one in the
  // reopened sheet must therefore come from what the device has kept of the attempt.
  view.rerender(<MoneyToReturn order={order} />);
  expect(screen.getByText(`Si el cliente ya pagó, hay que devolverle ${sum}`)).toBeVisible();
  view.rerender(sheet(order));
  expect(
    await screen.findByText(`Hay un cobro de ${sum} en Débito que quedó a medias`),
  ).toBeVisible();
  shift.demo.switches.clear();
  fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
  // All who have waited come back at once, and it wants to be left alone.
  let isBusy = false;
  // So many times that repeating the request does not simply outlast the refusals.
  const busy = { times: 99, answer: { status: 429 } };
  // The assignment is also the result: the first charge sets isBusy and is refused. From then on
  // the switch below refuses to read the order as well.
  shift.demo.switches.add({ ...busy, path, when: () => (isBusy = true) });
  shift.demo.switches.add({ ...busy, path: 'online-orders/*', when: () => isBusy });
  fireEvent.press(chargeButton());
  // Débito was booked by the first attempt and stays, although Efectivo was chosen for the second.
  // The two names differ, which brings the advice for closing the till.
  await screen.findByText('Ya figura pagado en Débito: no recibas otro pago.');
  expect(screen.getByText(/^Si solo te pagaron en Efectivo, avisalo/)).toBeVisible();
  expect(payments()).toBe(1);
});

it('passes the money that nobody has heard of on to whoever charges the order once it is accepted', async () => {
  const order = await orderFromTable();
  const path = 'online-orders/*/collect-prepay';
  // An answer of 500 does not tell whether the payment was booked, so the device has to keep it as
  // unheard.
  shift.demo.switches.add({ path, answer: { status: 500 } });
  render(sheet(order), { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByRole('radio', { name: /^Efectivo/ }));
  // Whoever takes the payment is stored with it and compared at the end, so they must be known
  // before the press.
  await waitFor(() => expect(takerHere()).not.toBeNull());
  fireEvent.press(chargeButton());
  await screen.findByText(/^No se sabe si el cobro entró/);

  const { result } = renderHook(
    () => ({ list: useOnlineOrdersPageState(), acceptance: useOnlineOrderAcceptance() }),
    { wrapper: shift.wrapper },
  );
  await act(() => result.current.acceptance.accept(order.id));
  // Accepting makes the sale without charging it. Its id is a new one, and the payment that nobody
  // has heard of has to be found under it from now on.
  const saleId = shift.demo.state.onlineOrders.get(order.id)?.convertedToPosOrderId ?? '';
  await waitFor(async () =>
    expect(await findBegunPayment(saleId)).toMatchObject({
      payment: {
        amount: String(Number(order.total)),
        paymentMethodId: paymentMethodId('Efectivo'),
      },
    }),
  );
  // Whoever charges it next may have another till.
  expect(unheardPaymentOf(saleId)?.takenBy).toEqual(takerHere());
  // Moved, not copied: left under the online order's id as well, the same money would be told of
  // twice.
  expect(unheardPaymentOf(order.id)).toBeUndefined();
});

it('says that nothing can be charged where only gift cards are active', async () => {
  // Gift cards are not offered in this sheet, so the list is empty although the branch does have
  // an active method.
  for (const method of shift.demo.state.paymentMethods.values()) {
    method.isActive = method.type === 'GIFT_CARD';
  }
  render(sheet(await orderFromTable()), { wrapper: shift.wrapper });
  await screen.findByText(/^No hay métodos de pago activos en esta sucursal/);
  // Nothing can be selected, and without a selection the button stays disabled.
  expect(chargeButton()).toBeDisabled();
});
