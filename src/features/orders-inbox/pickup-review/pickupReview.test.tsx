/*
 * Runs the pickup counter against the demo server of a test shift, from a table of which button an
 * order gets to the sheets a cashier presses through. Orders and sales are changed directly in the
 * demo's state, then fetched and opened through the hook, so what is asserted went through the
 * same requests as in use. A small component publishes the hook's latest result for the tests to
 * drive, while switches on the demo make chosen requests fail or lose their answers. Toasts gather
 * in a list that is renewed before each test, together with the shift.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { found } from '#demo/engine/refusal';
import { addException } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { apiClient } from '@/core/api/apiClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { noteDishesLeft } from '@/domain/orders/dishesLeft';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { orderPrintQr } from '@/printing/documents/orderCode';
import { findPickup } from './findPickup';
import { PickupReviewSheets } from './PickupReviewSheets';
import { pickupPrimaryAction } from './pickupPrimaryAction';
import { usePickupReview } from './usePickupReview';

jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// Holds for the whole file: an error that React logs during these tests doesn't show in the
// output.
jest.spyOn(console, 'error').mockImplementation();

/**
 * The base that each case below overrides. With nothing overridden it is an unpaid kiosk order
 * without a sale, the one case here that is collected beforehand.
 */
const waiting = { status: 'PENDING', paymentStatus: 'UNPAID', channel: 'KIOSK' };

test.each([
  [{ paymentStatus: 'PAID' }, 'deliver'],
  [{ paymentStatus: 'PAID', scheduledAt: '2100-01-01T12:00:00Z' }, 'go-to-detail'],
  [{ paymentStatus: 'PAID', status: 'CANCELLED' }, 'go-to-detail'],
  [{}, 'collect-prepay'],
  [{ channel: 'ONLINE' }, 'go-to-detail'],
  [{ convertedToPosOrderId: '7' }, 'go-to-detail'],
])('whoever collects %j: %s', (fields, action) => {
  expect(pickupPrimaryAction({ ...waiting, ...fields } as OnlineOrder)).toBe(action);
});

/**
 * Replaced on every render of Counter. Read it afresh after each act, since a destructured copy
 * would keep the state and callbacks of an earlier render.
 */
let review: ReturnType<typeof usePickupReview>;
const onDelivered = jest.fn();

function Counter() {
  review = usePickupReview(onDelivered);
  return <PickupReviewSheets review={review} onCollected={() => {}} />;
}

describe('at the counter', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  let toasts: AddToastOptions[];
  // onDelivered outlives a single test, so its calls are cleared here; otherwise
  // toHaveBeenCalledTimes(1) would count those of earlier tests. The toast's id is the new length
  // of the list, as push returns it.
  beforeEach(async () => {
    shift = await startTestShift('caja@boldo.test');
    toasts = [];
    onDelivered.mockClear();
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  });
  afterEach(async () => {
    // Or what the kitchen still has to get would be sent again and again.
    useCurrentUserStore.getState().clearUser();
    await shift.end();
  });

  // Gives the object held in the demo's state, not an answer of the API: assigning to its fields
  // changes what the server says next.
  const orderOf = () => {
    const [order] = shift.demo.state.onlineOrders.values();
    if (!order) throw new Error('Nobody ordered from outside.');
    return order;
  };
  // Looked up anew on each call, because the sale exists only once the order was converted. Until
  // then this is undefined, which the manager test relies on.
  const saleOf = () => shift.demo.state.orders.get(orderOf().convertedToPosOrderId ?? '');
  const titles = () => toasts.map(({ title }) => title);

  const showCounter = () =>
    render(
      <PhoneFrame>
        <Counter />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );

  /** The customer of a paid order shows its code. */
  async function reviewPaidOrder() {
    // Must come before the fetch: review.open chooses the action from the fetched order, and an
    // unpaid one would not offer "Entregar".
    orderOf().paymentStatus = 'PAID';
    showCounter();
    const order = await fetchOnlineOrder(orderOf().id);
    act(() => review.open(order));
  }
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

  it('accepts a paid order once, although the answer was lost, and hands it over once', async () => {
    await reviewPaidOrder();
    // The server accepts the order but its answer never arrives. The hook then has to read the
    // order again and go on with the sale it finds there.
    shift.demo.switches.add({ path: 'online-orders/batch-accept', lose: 'answer' });
    press('Entregar');
    // Pressed again while the first press is still at work; the second must not start another
    // delivery.
    press('Entregar');
    await waitFor(() => expect(onDelivered).toHaveBeenCalledTimes(1));
    expect(titles()).toEqual([expect.stringMatching(/ya está pagada ✓$/)]);
    expect(review.order).toBeNull();

    // Moved on by hand, as if the kitchen had finished, so that the sale can now be handed over.
    Object.assign(saleOf() ?? {}, { status: 'READY' });
    // This copy already names its sale, so the deliveries below skip the acceptance.
    const order = await fetchOnlineOrder(orderOf().id);
    shift.demo.switches.add({ path: 'pos-orders/*/deliver', lose: 'answer' });
    // The same copy is opened twice. The first round delivers although the answer is lost; the
    // second meets a sale that is already COMPLETED and must say so instead of delivering again.
    for (const outcome of [/ entregada ✓$/, / ya cobrada ✓$/]) {
      act(() => review.open(order));
      await act(() => review.primaryAction());
      expect(titles().at(-1)).toMatch(outcome);
      expect(saleOf()?.status).toBe('COMPLETED');
    }
    expect(toasts.at(-1)?.description).toBe('Preguntale al cliente si ya la retiró.');
    // Read again, because the copy used above dates from before the delivery and would still offer
    // the button.
    const closed = await fetchOnlineOrder(orderOf().id);
    act(() => review.open(closed));
    expect(screen.getByText('Este pedido ya está cerrado')).toBeVisible();
    expect(screen.queryByRole('button', { name: 'Entregar' }) === null).toBe(true);
    // Accepted again, its dishes would be printed again.
    const isAcceptance = ({ path }: { path: string }) => path.endsWith('batch-accept');
    // Counts requests that reached the server, including the one whose answer was lost. Two
    // presses and three openings must add up to one acceptance.
    expect(shift.demo.switches.received.filter(isAcceptance)).toHaveLength(1);
  });

  /** Two sandwiches and chips, already paid. */
  async function acceptPaidOrder() {
    orderOf().paymentStatus = 'PAID';
    // Converts through the API without the review, so these tests start from a sale that already
    // exists.
    await apiClient.post(`online-orders/${orderOf().id}/convert`);
    return found(saleOf(), 'the sale');
  }

  const NOTES: Record<string, string[]> = {
    here: ['Se devolvieron $11.900 de este pedido.'],
    elsewhere: ['Se devolvieron $11.900 de este pedido'],
    'while nobody could look': ['No pudimos ver si se devolvió algo de este pedido.'],
  };

  it.each(['here', 'elsewhere', 'while nobody could look'])(
    'lists what is handed over by now: given back %s',
    async (place) => {
      // Taken before the espresso is added, so the first two items are the sandwiches and the
      // chips.
      const { id, items, payments } = await acceptPaidOrder();
      const espresso = { productId: productId('Espresso'), quantity: 1, unitPrice: '1990' };
      // Added after the payment, so the list has to come from the sale as it is now and not from
      // what was ordered online.
      await apiClient.post(`pos-orders/${id}/modify`, { json: { addItems: [espresso] } });
      const [sandwiches, chips] = items.map((item) => item.id);
      // With the container that came back.
      Object.assign(items[1] ?? {}, { depositTotal: '500.00' });
      // One sandwich at 7900 leaves 4000 of the 11900 for the chips, including the 500 deposit set
      // above.
      const refunded = { status: 'PARTIALLY_REFUNDED', refundedAmount: '11900.00' };
      Object.assign(payments[0] ?? {}, refunded);
      // Notes what remains after the refund: one of the two sandwiches and none of the chips. In
      // the other cases only the amount can be known, not the dishes.
      if (place === 'here') noteDishesLeft(id, { [sandwiches ?? '']: 1, [chips ?? '']: 0 });
      if (place === 'while nobody could look') {
        const path = 'pos-orders/*/payments';
        // Repeated 99 times so that a second read of the payments doesn't succeed and reveal the
        // refund.
        shift.demo.switches.add({ method: 'GET', path, times: 99, answer: { status: 403 } });
      }
      showCounter();
      const order = await fetchOnlineOrder(orderOf().id);
      act(() => review.open(order));
      // The espresso exists only in the sale, so once it shows, the sale has been read and the
      // immediate queries below are meaningful.
      await screen.findByText('1× Espresso');
      const lists = (text: RegExp) => screen.queryByText(text) !== null;
      const isHere = place === 'here';
      // With the note, one sandwich is listed and the chips are gone: [true, false]. Without it
      // the chips stay and the sandwiches are not reduced to one: [false, true].
      expect([lists(/^1× Barros Luco/), lists(/^1× Papas fritas/)]).toEqual([isHere, !isHere]);
      if (isHere) expect(lists(/^\$7\.900$/)).toBe(true);
      // The stem matches both "devolvieron" and "devolvió". A sentence may be rendered as several
      // children, hence the join.
      const notes = screen.queryAllByText(/devolv/).map(({ children }) => children.join(''));
      expect(notes).toEqual(NOTES[place]);
    },
  );

  it('is found by the code on the slip and by the number on the display', async () => {
    const sale = await acceptPaidOrder();
    sale.orderNumber = 1024;
    const { id, shortCode } = orderOf();
    // Lower case, with blanks around and inside it: a code typed carelessly must still match.
    const spaced = ` ${shortCode.slice(0, 2).toLowerCase()} ${shortCode.slice(2)} `;
    for (const typed of [spaced, '#1024', '01024', '1.024']) {
      expect(await findPickup(typed, BRANCHES.center)).toMatchObject({ order: { id } });
    }
    // A sale at a table is not a pickup, so its number finds nothing, just like a number, a word
    // or a printed id that nobody has.
    const atTable = [...shift.demo.state.orders.values()].find(({ tableId }) => tableId);
    for (const typed of [`${atTable?.orderNumber}`, '9999', 'NADA', `KOVA:ORDER:${newId()}`]) {
      expect(await findPickup(typed, BRANCHES.center)).toBeNull();
    }
    // The code on its tickets names it.
    const printed = orderPrintQr({ id: atTable?.id ?? '', qrToken: null });
    // Unlike its number, the scanned code does find the sale at the table, and answers it as a
    // sale and not as an online order.
    expect(await findPickup(printed, BRANCHES.center)).toMatchObject({ sale: { id: atTable?.id } });
  });

  it.each(['UNPAID', 'PENDING', 'FAILED'] as const)(
    'is handed over, not looked at, once the till has charged it (%s on the web)',
    async (paymentStatus) => {
      const sale = await acceptPaidOrder();
      // The web's status now contradicts the sale, whose payments still cover it. The sale has to
      // win.
      Object.assign(orderOf(), { paymentStatus });
      const findOrder = async () => {
        const { order } = (await findPickup(orderOf().shortCode, BRANCHES.center)) ?? {};
        return found(order, 'the order');
      };
      expect(pickupPrimaryAction(await findOrder())).toBe('deliver');
      showCounter();
      const order = await fetchOnlineOrder(orderOf().id);
      act(() => review.open(order));
      await screen.findByText('Pagado');
      // Without payments on the sale nothing says it is paid any more, so the same order goes to
      // its detail.
      sale.payments = [];
      expect(pickupPrimaryAction(await findOrder())).toBe('go-to-detail');
    },
  );

  it('hands over a sale that was divided once all of its parts are paid', async () => {
    const sale = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING');
    if (!sale) throw new Error('Nobody has an open account.');
    // Turns an open account into a takeaway that waits at the counter, since the seed's sale is
    // still in preparation.
    Object.assign(sale, { status: 'AWAITING_PICKUP', tableId: null, diningMode: 'TAKEAWAY' });
    // The first item goes to one person and the rest to the other, so the sale needs at least two
    // items for both parts to have something to pay.
    const [first = '', ...others] = sale.items.map(({ id }) => id);
    const splits = [
      { label: 'Persona 1', itemIds: [first] },
      { label: 'Persona 2', itemIds: others },
    ];
    await apiClient.post(`pos-orders/${sale.id}/splits`, { json: { splits } });
    showCounter();
    const found = await fetchOrderById(sale.id);
    // Goes straight to the sale, without an online order under review.
    act(() => review.handOverSale(found));
    for (const person of ['Persona 1', 'Persona 2']) {
      const name = new RegExp(`^Cobrar \\$.*${person}$`);
      fireEvent.press(await screen.findByRole('button', { name }));
      fireEvent.press(await screen.findByRole('radio', { name: /^Débito/ }));
      // A press on a disabled button does nothing in this library, so the charge has to be ready
      // first.
      await waitFor(() => expect(screen.getByRole('button', { name: /^Cobrar · / })).toBeEnabled());
      fireEvent.press(screen.getByRole('button', { name: /^Cobrar · / }));
    }
    // Both parts are paid now, but the handover is only announced after the sheet is closed.
    await screen.findByLabelText('Falta $0');
    press('Cerrar');
    await waitFor(() => expect(titles().at(-1)).toMatch(/ entregada ✓$/));
    expect(sale.status).toBe('COMPLETED');
  });

  it('says why the server did not accept it, and stays open', async () => {
    // Long past, so the server refuses the order although it is paid.
    orderOf().expiresAt = '2020-01-01T00:00:00Z';
    await reviewPaidOrder();
    await act(() => review.primaryAction());
    expect(toasts).toMatchObject([
      { title: 'No se pudo aceptar', description: 'El pedido venció.' },
    ]);
    // The review closes only after the sale was dealt with, so a refusal before that leaves the
    // order in front of the cashier.
    expect(review.order).not.toBeNull();
    expect(onDelivered).not.toHaveBeenCalled();
  });

  it('asks for a manager where accepting an order does', async () => {
    const { branches, members } = shift.demo.state;
    const settings = branches.get(BRANCHES.center)?.settings ?? {};
    Object.assign(settings, { onlineOrderConfirmMode: 'MANUAL_MANAGER' });
    const cashier = found(members.get(memberId('caja@boldo.test')), 'the cashier');
    // The branch asks for a manager, and the cashier loses the permission that would let them
    // approve it themselves.
    addException(shift.demo.state, cashier, { permission: 'ONLINE_ORDER_APPROVE', granted: false });

    await reviewPaidOrder();
    press('Entregar');
    fireEvent.press(await screen.findByRole('button', { name: 'Cancelar' }));
    // The refusal is handled after the sheet closes; checking earlier would pass before a wrong
    // toast could appear.
    await waitFor(() => expect(review.isProcessing).toBe(false));
    expect(saleOf()).toBeUndefined();
    expect(review.order).not.toBeNull();
    // Giving up the approval is the cashier's own choice, so pickupRefusal returns null and
    // nothing is told.
    expect(titles()).toEqual([]);

    press('Entregar');
    fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
    for (const digit of '8642') press(digit);
    stumbleAfter(shift.demo.switches, { path: 'online-orders/*/convert' });
    press('Autorizar');
    await waitFor(() => expect(titles()).toEqual(['No llegó la respuesta']));
    await waitFor(() => expect(review.isProcessing).toBe(false));
    // Checked once processing has ended: the approval has already told of the lost answer, and the
    // review must not add a second toast for it.
    expect(titles()).toHaveLength(1);

    shift.demo.switches.clear();
    press('Entregar');
    await waitFor(() => expect(onDelivered).toHaveBeenCalled());
    // Matched in any order and among other toasts, as the earlier one about the lost answer is
    // still in the list.
    const told = ['Pedido aceptado', expect.stringMatching(/ya está pagada ✓$/)];
    expect(titles()).toEqual(expect.arrayContaining(told));
  });
});
