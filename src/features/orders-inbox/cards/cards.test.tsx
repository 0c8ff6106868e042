/*
 * Runs the sale card and the online order card against the demo backend, and checks what they say
 * and what their preview does. Each test starts its own shift and collects toasts in an array. It
 * then takes an order from the demo state, changes it directly, renders it with show or
 * showOnline, and mostly goes on with a long press. The order is the backend's own record, so
 * order.status tells what the server has done, not what the screen shows.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { placeOnlineOrder } from '#demo/flows/guests';
import { onlineOrderView } from '#demo/flows/onlineOrders';
import { orderView } from '#demo/flows/orderBook';
import { totalsOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { receive } from '#demo/seed/staff';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { noteDishesLeft } from '@/domain/orders/dishesLeft';
import type { PosOrder } from '@/domain/orders/types';
import { onlineRowProps } from '../online/onlineRowProps';
import { InboxSaleCard } from './InboxSaleCard';
import { OnlineOrderRow } from './OnlineOrderRow';

// Failures are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
const onOpen = jest.fn();

beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  toasts = [];
  // push returns the new length, so the first toast gets "1" as the string that the adapter hands
  // back.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
});
afterEach(() => shift.end());

/**
 * Returns the live record: changing it changes what the demo backend answers next. Throwing here
 * names the missing status, where a test would otherwise fail later on undefined.
 */
const saleIn = (status: string) => {
  const order = [...shift.demo.state.orders.values()].find((one) => one.status === status);
  if (!order) throw new Error(`The lunch has no order in ${status}.`);
  return order;
};

type Lent = { lentChannel?: string; code?: string };

/**
 * The cast lets a case pass only the fields it is about instead of a whole order.
 */
const show = (order: object, lent: Lent = {}) =>
  render(
    <PhoneFrame>
      <InboxSaleCard order={order as PosOrder} waiting="hace 2 h" onOpen={onOpen} {...lent} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

// Each row has the expected spoken label, the fields laid over the base order, and what an online
// order lends. In the second, the lent "QR" beats the sale's own "POS" and turns "Abierto" into
// "Aceptado". In the third, status and channel have no label and are read as they stand.
it.each<[string, object, Lent]>([
  ['#7 · Ana, Abierto, Caja, hace 2 h, $8.900', { orderName: 'Ana' }, {}],
  [
    '#7, Aceptado, QR mesa, Pedido A1, hace 2 h, $8.900',
    { channel: 'POS' },
    { lentChannel: 'QR', code: 'A1' },
  ],
  ['#7, ON_HOLD, RAPPI, hace 2 h, $8.900', { status: 'ON_HOLD', channel: 'RAPPI' }, {}],
])('reads "%s"', (label, fields, lent) => {
  show({ id: 's1', orderNumber: 7, status: 'PENDING', total: '8900.00', ...fields }, lent);
  expect(screen.getByLabelText(label)).toBeOnTheScreen();
});

it('of dishes that are ready, it says which have reached their customers', async () => {
  const order = Object.assign(saleIn('READY'), { tableId: null, diningMode: 'DELIVERY' });
  // Ties the first delivery of the demo state to this order; the status it already has is what the
  // card words as "Entregado".
  const [trip] = shift.demo.state.deliveries.values();
  Object.assign(trip ?? {}, { posOrderId: order.id });
  show(orderView(order));
  expect(await screen.findByText('Entregado')).toBeVisible();
});

it('asks before the kitchen stops cooking what a colleague has just added', async () => {
  const order = saleIn('PREPARING');
  const [first, ...others] = order.items;
  // The round has reached the service, and its event not yet this device.
  order.items = others;
  show(orderView(order));
  fireEvent(screen.getByRole('button'), 'longPress');
  const ready = await screen.findByRole('button', { name: 'Marcar listo' });
  // Puts the dish back only after the preview was drawn without it, so the screen is behind the
  // backend when the button is pressed.
  if (first) order.items = [...others, first];
  fireEvent.press(ready);
  await screen.findByText(/^Recién se agregó 1× Lomo a lo pobre\./);
  fireEvent.press(screen.getByRole('button', { name: 'Volver' }));
  // Turning back leaves the sale where it was, and the preview now lists the dish that it lacked.
  await waitFor(() => expect(screen.getByText('1 × Lomo a lo pobre')).toBeOnTheScreen());
  expect(order.status).toBe('PREPARING');

  // One that appears a blink before the tap has been read by nobody, either.
  if (first) order.items.push({ ...first, id: newId(), productNameSnapshot: 'Cazuela' });
  // Brings the Cazuela onto the screen right before the press. This time the data is up to date,
  // and only the reader is late.
  await act(() => queryClient.refetchQueries());
  expect(await screen.findByText('1 × Cazuela')).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: 'Marcar listo' }));
  await screen.findByText(/^Recién se agregó 1× Cazuela\./);
  fireEvent.press(screen.getByRole('button', { name: 'Volver' }));
  // fireEvent does not press a disabled button, so the next press would be lost if it came before
  // this.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Marcar listo' })).toBeEnabled());
  expect(order.status).toBe('PREPARING');

  // Now they know of both.
  fireEvent.press(screen.getByRole('button', { name: 'Marcar listo' }));
  // Both dishes have been named in a question by now, so this press goes through without another
  // one.
  await screen.findByRole('button', { name: 'Entregar' });
  expect(order.status).toBe('READY');
});

/** In the list of online orders. */
function showOnline(order: Order) {
  const items = [{ product: 'Barros Luco' }];
  // The online order asks for a Barros Luco while the linked sale keeps its own dishes, which
  // shows which of the two the preview lists. Without a phone there is no chat button, and
  // getByRole("button") needs the card to be the only one.
  const online = placeOnlineOrder(shift.demo, { items, customerPhone: null });
  Object.assign(online, { status: 'PREPARING', convertedToPosOrderId: order.id });
  const row = onlineRowProps(onlineOrderView(shift.demo.state, online), Date.now(), {
    canAccept: true,
    accepting: false,
    onAccept: jest.fn(),
  });
  render(
    <PhoneFrame>
      <OnlineOrderRow {...row} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
}

it.each<[string, (order: Order) => void]>([
  ['a sale', (order) => show(orderView(order))],
  ['an accepted online order', showOnline],
])('%s holds what was added, and no dish that was given back', async (_what, showCard) => {
  const order = saleIn('PREPARING');
  // There has to be a payment before the next line can record a refund on it.
  receive(shift.demo, order, 'Efectivo');
  Object.assign(order.payments[0] ?? {}, { refundedAmount: '20000.00' });
  // Zero left of the first item, the Lomo a lo pobre, marks it as given back.
  noteDishesLeft(order.id, { [order.items[0]?.id ?? '']: 0 });
  showCard(order);
  fireEvent(screen.getByRole('button'), 'longPress');
  await screen.findByText('1 × Merluza frita');
  // Comes after the wait for the Merluza frita, because a preview that is still empty would pass
  // as well.
  expect(screen.queryByText('1 × Lomo a lo pobre') === null).toBe(true);
  // More than that was worth: it was somewhere else.
  await screen.findByText('Se devolvieron $20.000 de este pedido');
});

it('while the sale of an online order can not be read, its dishes are those that were ordered', async () => {
  const order = saleIn('PREPARING');
  const path = `pos-orders/${order.id}`;
  // Keeps requests for the sale unanswered, up to 99 of them, so that retries don't bring it in
  // after all.
  shift.demo.switches.add({ path, times: 99, lose: 'silence' });
  showOnline(order);
  fireEvent(screen.getByRole('button'), 'longPress');
  // Sooner than a request is given up.
  await screen.findByText('1 × Barros Luco', {}, { timeout: 8000 });
});

it('shows what an order holds, and moves it on once although the answer is lost', async () => {
  const order = saleIn('PREPARING');
  shift.demo.switches.add({ method: 'POST', path: 'pos-orders/*/ready', lose: 'answer' });
  show(orderView(order));
  fireEvent(screen.getByRole('button'), 'longPress');
  await screen.findByText('1 × Lomo a lo pobre');
  expect(screen.getByText('1 × Tres cuartos')).toBeOnTheScreen();
  // The look before the step finds nobody, and the step is taken all the same.
  shift.demo.switches.add({
    method: 'GET',
    path: `pos-orders/${order.id}`,
    answer: { status: 403 },
  });

  fireEvent.press(screen.getByRole('button', { name: 'Marcar listo' }));
  await screen.findByRole('button', { name: 'Entregar' });
  expect(order.status).toBe('READY');
  // Exactly one toast: the lost answer leads neither to an error nor to a second success.
  expect(toasts).toEqual([{ title: 'Estado actualizado', color: 'success' }]);

  fireEvent.press(screen.getByRole('button', { name: 'Abrir pedido completo' }));
  // The card lets the preview leave for 300 ms before it calls onPress, so nothing may have
  // happened yet.
  expect(onOpen).not.toHaveBeenCalled();
  await act(() => waitFor(() => expect(onOpen).toHaveBeenCalledWith(order.id)));
});

it('asks before somebody leaves with an order that is not paid, and not once a colleague has charged it', async () => {
  const order = saleIn('PREPARING');
  Object.assign(order, { status: 'READY', diningMode: 'TAKEAWAY' });
  const due = Number(totalsOf(order).total);
  show(orderView(order));
  fireEvent(screen.getByRole('button'), 'longPress');
  const deliver = await screen.findByRole('button', { name: 'Entregar' });
  fireEvent.press(deliver);
  // The formatted amount begins with "$", which a regular expression reads as the end of the text;
  // the backslash in front makes it a plain character.
  await screen.findByText(new RegExp(`^Faltan \\${formatCLP(due)} por pagar`));
  fireEvent.press(screen.getByRole('button', { name: 'Volver' }));
  // Waits until the attempt that was turned down has released the button, so that the later press
  // counts.
  await screen.findByRole('button', { name: 'Entregar', busy: false });
  expect(order.status).toBe('READY');

  // Nothing is fetched again between this payment and the press, so the question stays away only
  // if the step looks at the order afresh.
  payAsColleague(order, 'Efectivo', due);
  fireEvent.press(screen.getByRole('button', { name: 'Entregar' }));
  await waitFor(() => expect(order.status).toBe('COMPLETED'));
});
