/*
 * Renders the sheet that saves a cart as an account, a pickup or a delivery, and presses its
 * buttons as people would, against the demo service. Sheet shares one checkout between the screen
 * and the tests through engine, so a charge or a saved tab can come before the sheet is used.
 * Switches make the service lose answers, refuse or delay, after openSheet has started the shift
 * they belong to. Most cases then compare saved(), the orders made since the sheet opened, to show
 * that a cart ends in one valid order, whatever was pressed twice or got lost.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { useEffect } from 'react';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { courierId } from '#demo/seed/couriers';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { reservationId } from '#demo/seed/reservations';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { productNamed } from '#tests/productNamed';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { readBranchSettings } from '@/domain/branches/branchQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { canAddItems } from '@/domain/orders/orderActions';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { openPriceLine, productLine } from '@/domain/sales/cart/productLine';
import { cancelledWithCart } from '@/domain/sales/checkout/given-up/cancelledWithCart';
import { emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { setTicketHandOn } from '@/domain/sales/offline-queue/kitchen/handOnTicket';
import { useDeliveryConfig, useUpdateDeliveryConfig } from './deliveryConfigQueries';
import { OpenTabSheet } from './OpenTabSheet';
// Waits for nothing when the sheet opens.
import './SaveOrderFaces';

// Without a player no sound is loaded or played during the tests.
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

/**
 * openSheet sets the shift and the count, so saved() and the switches can be used just after it.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
let ordersBefore: number;
let toasts: AddToastOptions[];
const onClose = jest.fn();
const onDone = jest.fn();
const print = jest.fn(async () => undefined);

const cart = () => useActiveOrderStore.getState();
/**
 * A Map keeps the order of insertion, so cutting off the first ordersBefore entries leaves those
 * made by the test, oldest first. This holds as long as no order from before is deleted, and
 * whoever inserts one by hand has to raise the count.
 */
const saved = () => [...shift.demo.state.orders.values()].slice(ordersBefore);

let engine: PosCheckout;

/**
 * The effect copies the checkout to engine after each render that changed it. Tests so act on the
 * same checkout as the sheet; a second usePosCheckout would have its own local state.
 */
function Sheet() {
  const checkout = usePosCheckout();
  useEffect(() => {
    engine = checkout;
  }, [checkout]);
  return <OpenTabSheet checkout={checkout} print={print} onClose={onClose} onDone={onDone} />;
}

/**
 * The branch, its till and its delivery fee are put in place before the first render, so the sheet
 * doesn't read the older values. The fee of 1500.5 is not a whole peso on purpose, as a delivery
 * test checks its rounding. The radio waited for shows that the settings have been read; without
 * pickups there is no "Encargo", so "Delivery" is awaited instead.
 */
async function openSheet(email = 'duena@boldo.test', allowPickupOrders = true) {
  shift = await startTestShift(email);
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  Object.assign(branch?.settings ?? {}, { allowPickupOrders });
  ordersBefore = shift.demo.state.orders.size;
  const till = { id: SAMPLE_TILL, locationId: BRANCHES.center } as PosSession;
  useSessionStore.getState().setActiveSession(till);
  shift.demo.state.deliveryConfigs.set(BRANCHES.center, { id: BRANCHES.center, fee: 1500.5 });
  render(
    <PhoneFrame>
      <Sheet />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByRole('radio', { name: allowPickupOrders ? 'Encargo' : 'Delivery' });
}

/** The order is made, and for a while nobody can find out. */
function loseTrack(path = 'pos-orders/pickup') {
  // Two faults work together: the answer to the creation is lost, and the list in which the order
  // could be looked up answers 503. Tests clear the switches before the next attempt, so that it
  // can find the order.
  shift.demo.switches.add({ path, lose: 'answer' });
  shift.demo.switches.add({ method: 'GET', path: 'pos-orders', times: 9, answer: { status: 503 } });
}

/**
 * Waits for its radio, since choices appear as data is read.
 */
const choose = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('radio', { name }));
/**
 * Doesn't wait, unlike choose: the button has to be there already. Two presses in a row therefore
 * act like a double tap, with no time for an answer between them.
 */
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * The digits are buttons, pressed one by one. The wait makes sure that the keypad of the chosen
 * person is open.
 */
async function enterPin(pin: string) {
  await screen.findByText(/Autoriza: /);
  [...pin].forEach(press);
  press('Autorizar');
}

// Clearing the mocks forgets their calls but keeps what they do, so print still resolves. Each
// toast gets its position in the list as id. The cart starts with two Barros Luco for 7900 each,
// 15800 in all, from which the sums below follow.
beforeEach(() => {
  jest.clearAllMocks();
  toasts = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  cart().clearOrder();
  cart().addItem(
    productLine(productNamed('Barros Luco', { id: productId('Barros Luco') }), {
      unitPrice: '7900.00',
      quantity: 2,
    }),
  );
});
afterEach(() => shift.end());

// The first creation loses its answer, and a second press comes at once. One order, one ticket and
// one call of onDone show that neither of them made another.
it('a pickup is made once, whatever was pressed and lost, and shows its code', async () => {
  await openSheet();
  await choose('Encargo');
  type('Nombre del cliente (opcional)', 'Juan');
  shift.demo.switches.add({ path: 'pos-orders/pickup', lose: 'answer' });
  press('Crear encargo');
  press('Crear encargo');
  expect(await screen.findByRole('img', { name: /^Código QR del encargo #/ })).toBeVisible();
  expect(saved()).toMatchObject([{ status: 'AWAITING_PICKUP', orderName: 'Juan', payments: [] }]);
  expect(cart().items).toEqual([]);
  const orderId = saved()[0]?.id;
  // Comparing all the calls, and not just the last, also rules out a second ticket for the
  // kitchen.
  expect(print.mock.calls).toEqual([[orderId, { kind: 'first-ticket', savedAs: 'encargo' }]]);
  press('Listo');
  expect(onDone).toHaveBeenCalledTimes(1);
});

it('a pickup takes the place of what the service makes late of its cart as it was before', async () => {
  await openSheet();
  // Holds the resolver of the promise, so the test decides when the delayed order reaches the
  // service.
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const order = { method: 'POST', path: 'pos-orders' };
  // The first creation is held back until arrive is called, and the next one is answered with 429.
  // So openTab fails while an order of this cart can still turn up.
  shift.demo.switches.add({ ...order, arrives });
  shift.demo.switches.add({ ...order, answer: { status: 429 } });
  expect(await act(() => engine.openTab())).toBe(false);
  // The cart changes from two dishes to one, so the late order no longer matches what is to be
  // picked up.
  act(() => cart().updateQuantity(cart().items[0]?.localId ?? '', 1));
  await choose('Encargo');
  // Used for its side effect: when the pickup request comes in, the late order is let go. The
  // delay of 100 ms gives it time to arrive during that request, which is the hardest moment to
  // notice it.
  const when = () => {
    arrive();
    return true;
  };
  shift.demo.switches.add({ path: 'pos-orders/pickup', delayMs: 100, when });
  press('Crear encargo');
  await screen.findByRole('img', { name: /^Código QR del encargo #/ });
  // Both orders exist, but the late one is cancelled, so its dishes are not made or charged beside
  // the pickup.
  expect(saved()).toMatchObject([{ status: 'CANCELLED' }, { status: 'AWAITING_PICKUP' }]);
});

// The first press has to wait for the service to find out. The second knows already and says at
// once that a connection is needed, without sending another pickup: one request has been received.
// After the switches are cleared, a further press works as usual.
it('a pickup waits only once for a service that is silent', async () => {
  await openSheet();
  await choose('Encargo');
  const { switches } = shift.demo;
  switches.add({ path: '**', times: Number.POSITIVE_INFINITY, answer: { status: 504 } });
  press('Crear encargo');
  await screen.findByText('No llegó la respuesta');
  press('Crear encargo');
  await screen.findByText('Necesitás conexión para crear un encargo o delivery.');
  expect(switches.received.filter(({ path }) => path === 'pos-orders/pickup')).toHaveLength(1);
  switches.clear();
  press('Crear encargo');
  expect(await screen.findByRole('img', { name: /^Código QR del encargo #/ })).toBeVisible();
});

it('a pickup is refused in words where the branch has stopped taking any meanwhile', async () => {
  await openSheet();
  await choose('Encargo');
  // Just the service knows of the change; the sheet still offers the pickup it read of earlier. So
  // the refusal has to come from the service, be put in words, and leave the cart as it was.
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  Object.assign(branch?.settings ?? {}, { allowPickupOrders: false });
  press('Crear encargo');
  expect(await screen.findByText(/ya no acepta encargos\. Guardalo como cuenta/)).toBeVisible();
  expect(saved()).toEqual([]);
  expect(cart().items).toHaveLength(1);
});

// Without pickups the account is selected from the start, so a single press saves it.
it('an account can also be saved where no pickups are taken', async () => {
  await openSheet('caja@boldo.test', false);
  expect(screen.getByRole('radio', { name: 'Cuenta' })).toBeChecked();
  expect(screen.queryByRole('radio', { name: 'Encargo' })).toBeNull();
  press('Guardar');
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(saved()).toMatchObject([{ status: 'PENDING', payments: [] }]);
});

it('whoever chooses the table here reads the allergy of its guests before the kitchen has the order', async () => {
  await openSheet();
  const { clock, state } = shift.demo;
  // The reservation is moved to this table and to a span from now until 90 minutes later, measured
  // by the clock of the demo, so the party counts as sitting there.
  const party = found(state.reservations.get(reservationId('Ricardo Bustos')), 'the party');
  const now = clock.now().getTime();
  Object.assign(party, {
    ...{ notes: 'ALERGIA a mariscos', tableId: tableId('3'), status: 'CONFIRMED' },
    ...{ startAt: new Date(now).toISOString(), endAt: new Date(now + 90 * 60_000).toISOString() },
  });
  // The demo state was changed behind the cache. Without this the sheet would go on with the
  // reservations it had read.
  await act(() => queryClient.invalidateQueries());
  await choose(/^Mesa 3,/);
  expect(await screen.findByText('ALERGIA a mariscos')).toBeVisible();
  // A pickup has no table, so the warning has to go with it.
  await choose('Encargo');
  expect(screen.queryByText('ALERGIA a mariscos')).toBeNull();
});

it('a pickup waits for a manager where the branch wants that', async () => {
  await openSheet('garzon@boldo.test');
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  // The branch asks for a manager, and a waiter is signed in. Closing the question must leave the
  // button usable and the cart full, because nothing has been made yet.
  Object.assign(branch?.settings ?? {}, { onlineOrderConfirmMode: 'MANUAL_MANAGER' });
  await choose('Encargo');
  press('Crear encargo');
  fireEvent.press(await screen.findByRole('button', { name: 'Cancelar' }));
  expect(screen.getByRole('button', { name: 'Crear encargo' })).toBeEnabled();
  expect(cart().items).toHaveLength(1);

  press('Crear encargo');
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  await enterPin('0000');
  expect(await screen.findByText(/^PIN inválido/)).toBeVisible();
  // The four wrong digits are still in the field and have to be deleted, or the right ones would
  // be typed after them.
  for (let digit = 0; digit < 4; digit++) press('Borrar');
  await enterPin('8642');
  expect(await screen.findByText('Encargo creado')).toBeVisible();
  expect(saved()).toHaveLength(1);
});

// Two things need approval here, the pickup and the price typed by hand, and both are put into one
// question. The first manager's PIN is valid but doesn't cover both, so another person has to be
// chosen; that PIN then settles everything, and one order is made.
it('one PIN is enough for a pickup with a typed price, from who may approve both', async () => {
  // Enforcement is a switch of the whole module and off in the other tests, hence the finally:
  // without it a failure here would carry over to those after it.
  setPermissionEnforcement(true);
  try {
    await openSheet('garzon@boldo.test');
    const settings = shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {};
    Object.assign(settings, { onlineOrderConfirmMode: 'MANUAL_MANAGER' });
    // The settings were changed in the demo, so they are read into the cache again before the
    // pickup is made.
    await act(() => readBranchSettings(queryClient, BRANCHES.center));
    const varios = productNamed('Varios', { id: productId('Varios') });
    act(() => cart().addItem(openPriceLine(varios, 2500)));
    await choose('Encargo');
    press('Crear encargo');
    fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
    expect(screen.getByText(/Este tiene un precio ingresado a mano/)).toBeVisible();
    expect(screen.getByText(/^Encargo de \$[\d.]+ · Varios a \$2\.500$/)).toBeVisible();
    await enterPin('8642');
    expect(await screen.findByText(/^Ese PIN no puede autorizar/)).toBeVisible();
    press('Elegir a otra persona');
    press('Autoriza Camila Rojas');
    await enterPin('2468');
    expect(await screen.findByText('Encargo creado')).toBeVisible();
    expect(saved()).toHaveLength(1);
  } finally {
    setPermissionEnforcement(false);
  }
});

it.each([
  ['the pool', 'A la bolsa', 'Publicado a la bolsa', { status: 'PENDING', courierId: null }],
  [
    'a courier',
    'Asignar',
    'Repartidor asignado',
    { status: 'ASSIGNED', courierId: courierId('Pedro Catalán') },
  ],
])('a delivery goes to %s', async (_to, mode, title, delivery) => {
  await openSheet();
  // 60% of 15800 is 9480. The order below carries that as a fixed sum, not as a percentage.
  act(() => cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' }));
  await choose('Delivery');
  // Blanks alone are no address, so the button stays disabled. The address that follows is saved
  // without the blanks around it.
  type('Dirección de entrega', '  ');
  expect(screen.getByRole('button', { name: 'Crear delivery' })).toBeDisabled();
  type('Dirección de entrega', ' Lastarria 70, depto 12 ');
  // The usual fee arrives after the sheet is open. 1500.5 is rounded to 1501 in the field, and the
  // order gets the same sum, so people are charged what they read.
  await waitFor(() =>
    expect(screen.getByLabelText('Cargo de envío (opcional)').props.value).toBe('1.501'),
  );
  await choose(mode);
  if (mode === 'Asignar') {
    // Assigning needs somebody to assign to, so the complete address isn't enough until a courier
    // is chosen.
    expect(screen.getByRole('button', { name: 'Crear delivery' })).toBeDisabled();
    await choose('Pedro Catalán, disponible');
  }
  // A double tap. One toast and one order below show that the second press was ignored.
  press('Crear delivery');
  press('Crear delivery');
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(toasts).toMatchObject([{ title }]);
  expect(saved()).toMatchObject([
    {
      status: 'AWAITING_DELIVERY',
      deliveryAddress: 'Lastarria 70, depto 12',
      deliveryFee: '1501.00',
      adjustments: [{ mode: 'FIXED', value: '9480' }],
    },
  ]);
  // The courier is settled in a record of its own, tied to the order by its id. It is checked
  // apart from the order, as one could exist without the other.
  expect([...shift.demo.state.deliveries.values()].at(-1)).toMatchObject({
    posOrderId: saved()[0]?.id,
    ...delivery,
  });
});

// A discount of this size needs a manager. The first question is cancelled to show that the cart
// stays; the second is approved with one PIN for the order and its discount.
it('takes the discount, the note for the kitchen and its guest along, and waits for a manager', async () => {
  await openSheet('caja@boldo.test');
  act(() => {
    cart().updateNotes('Alérgica al maní');
    cart().setDiscount({ mode: 'PERCENT', value: 60, reason: 'Atraso' });
    // The guest is entered at the checkout and not in the sheet, so it has to be taken along from
    // there.
    engine.setLoyaltyIdentifier(SAMPLE_MEMBER);
  });
  await choose('Encargo');
  press('Crear encargo');
  fireEvent.press(await screen.findByRole('button', { name: 'Cancelar' }));
  expect(cart().items).toHaveLength(1);
  press('Crear encargo');
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  expect(screen.getByText(/PIN de un gerente para crear el encargo\./)).toBeVisible();
  expect(screen.getByText('Descuento de $9.480 (60%)')).toBeVisible();
  await enterPin('8642');
  // Two for $7.900 each.
  await screen.findByText('$6.320');
  // 15800 less 9480 leaves the 6320 shown on the screen. The order must carry the same discount,
  // or the guest would be told one price and asked for another.
  expect(saved()).toMatchObject([
    {
      status: 'AWAITING_PICKUP',
      notes: 'Alérgica al maní',
      adjustments: [{ mode: 'FIXED', value: '9480' }],
      loyaltyIdentifier: SAMPLE_MEMBER,
    },
  ]);
  expect(cart().items).toEqual([]);
});

// The pickup takes two requests, first the order and then its discount, and the second one gets no
// answer. The next press has to go on with the order that is there. Both halves are checked: one
// order, and one adjustment of 1000 on it, not two.
it('a pickup over whose discount the service stumbles may be there, and is saved once', async () => {
  await openSheet();
  act(() => cart().setDiscount({ mode: 'FIXED', value: 1000, reason: null }));
  await choose('Encargo');
  shift.demo.switches.add({
    path: 'pos-orders/*/adjustments',
    lose: 'answer',
    answer: { status: 500 },
  });
  press('Crear encargo');
  expect(await screen.findByText('No llegó la respuesta')).toBeVisible();
  press('Crear encargo');
  await screen.findByRole('img', { name: /^Código QR del encargo #/ });
  expect(saved()).toMatchObject([{ status: 'AWAITING_PICKUP', adjustments: [{ value: '1000' }] }]);
});

it('promises no courier where there are none', async () => {
  await openSheet();
  // Emptied before "Delivery" is chosen. The pool can still be selected, but the sheet warns
  // instead of saying that the first courier will take it.
  shift.demo.state.couriers.clear();
  await choose('Delivery');
  await choose('A la bolsa');
  expect(await screen.findByText(/^No hay repartidores dados de alta/)).toBeVisible();
  expect(screen.queryByText(/^La toma el primer repartidor/)).toBeNull();
});

// The order is made before it is published, and a failure of the second step doesn't undo the
// first. The sheet closes with a warning, so that nobody saves the same delivery again.
it('a delivery without courier is still a delivery', async () => {
  await openSheet();
  await choose('Delivery');
  type('Dirección de entrega', 'Lastarria 70');
  await choose('A la bolsa');
  shift.demo.switches.add({ path: 'delivery-assignments/publish', answer: { status: 500 } });
  press('Crear delivery');
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  expect(toasts).toMatchObject([{ title: /no se pudo publicar a la bolsa/, color: 'warning' }]);
  expect(saved()).toHaveLength(1);
});

// The pickup was made without the sheet hearing of it, and then the guest wants a delivery. The
// first press just tells of the order that was found. The second counts as consent: the pickup is
// cancelled and the delivery takes its place.
it('says so when an attempt that got lost has made another kind of order', async () => {
  await openSheet();
  await choose('Encargo');
  loseTrack();
  press('Crear encargo');
  await screen.findByText('No se pudo guardar');
  shift.demo.switches.clear();
  await choose('Delivery');
  type('Dirección de entrega', 'Lastarria 70');
  press('Crear delivery');
  expect(await screen.findByText(/^Este pedido ya está guardado como #/)).toBeVisible();
  expect(saved()).toHaveLength(1);
  press('Crear delivery');
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  expect(saved()).toMatchObject([{ status: 'CANCELLED' }, { status: 'AWAITING_DELIVERY' }]);
});

describe('a delivery that was saved without an answer', () => {
  const isSaved = () => waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));

  // Leaves an order at Merced 480 with a fee of 2000 that the sheet knows nothing of. The switches
  // are cleared at the end, so the next press can look it up.
  async function saveUnheard() {
    await openSheet();
    await choose('Delivery');
    type('Dirección de entrega', 'Merced 480');
    type('Cargo de envío (opcional)', '2000');
    loseTrack('pos-orders/delivery');
    press('Crear delivery');
    await screen.findByText('No se pudo guardar');
    shift.demo.switches.clear();
  }

  it('is the same order at the second try, however the service writes it', async () => {
    await saveUnheard();
    // The service now writes amounts in a shorter form and leaves out empty fields. The order must
    // still be recognised as the same one; compared as plain text it would look changed, and a
    // second would be made.
    Object.assign(shift.demo.settings, { writesShortAmounts: true, leavesOutNulls: true });
    press('Crear delivery');
    await isSaved();
    expect(saved()).toMatchObject([{ status: 'AWAITING_DELIVERY' }]);
    expect(print).toHaveBeenCalledTimes(1);
  });

  it('is made anew where it was cancelled meanwhile', async () => {
    await saveUnheard();
    // Changed in the demo state, as if somebody had cancelled it elsewhere. The first press tells
    // of that, and a new order is made just at the second.
    for (const order of saved()) order.status = 'CANCELLED';
    press('Crear delivery');
    await screen.findByText(/se anuló. Guardá de nuevo/);
    press('Crear delivery');
    await isSaved();
    expect(saved()).toMatchObject([{ status: 'CANCELLED' }, { status: 'AWAITING_DELIVERY' }]);
  });

  // The table changes one field at a time, as either is enough to make the saved order wrong. In
  // the row for the address the fee stays 2000, which shows that the rest is carried over.
  it.each([
    ['address', 'Dirección de entrega', 'Merced 480, depto 3', '2000.00'],
    ['fee', 'Cargo de envío (opcional)', '4500', '4500.00'],
  ])('gives way to another %s, once people have read of it', async (_what, field, text, fee) => {
    await saveUnheard();
    type(field, text);
    press('Crear delivery');
    await screen.findByText(/^Este pedido ya está guardado .* \(Merced 480, envío \$2\.000\)\./);
    expect(saved()).toHaveLength(1);
    // While that order is there, emptying the cart would cancel it too, and the words shown for
    // that have to say so.
    expect(cancelledWithCart('')).toMatch(/al vaciar el carrito se anula/);
    press('Crear delivery');
    await isSaved();
    const [first, second] = saved();
    expect([first, second]).toMatchObject([
      { status: 'CANCELLED' },
      { status: 'AWAITING_DELIVERY', deliveryFee: fee },
    ]);
    // The kitchen gets a ticket for the new order. The one that was replaced had none from this
    // sheet, because its answer was lost.
    expect(print.mock.calls).toEqual([[second?.id, { kind: 'first-ticket', savedAs: 'delivery' }]]);
  });

  // Assigns a courier by a request of its own, past the sheet. The sheet therefore learns of it
  // from the service at the next press.
  async function sendOut() {
    await saveUnheard();
    const order = found(saved()[0], 'the order');
    const trip = { posOrderId: order.id, courierId: courierId('Pedro Catalán') };
    await apiClient.post('delivery-assignments', { json: trip });
    return order;
  }

  it('is left to people once a courier has it', async () => {
    await sendOut();
    type('Dirección de entrega', 'Lastarria 70');
    // A second press counts as consent elsewhere. Here it must not, since the food may be on its
    // way: both presses give the same words, and the order stays as it is.
    for (const _press of ['first', 'second']) {
      press('Crear delivery');
      await screen.findByText(/Ya lo tiene un repartidor: revisalo en Tickets/);
    }
    expect(saved()).toMatchObject([{ status: 'AWAITING_DELIVERY' }]);
  });

  it('that a courier has gives way to a changed cart only once somebody has cancelled it', async () => {
    const order = await sendOut();
    // This time the cart differs and not the address, which leads to another message: the order
    // has to be cancelled by hand first.
    act(() => cart().updateNotes('Sin cebolla'));
    for (const _press of ['first', 'second']) {
      press('Crear delivery');
      await screen.findByText(
        `La orden #${order.orderNumber} ya la tiene un repartidor: revisala en Pedidos. Si no sirve, anulala ahí y tocá de nuevo.`,
      );
    }
    expect(saved()).toMatchObject([{ status: 'AWAITING_DELIVERY' }]);
    // Somebody has cancelled it by hand. Nothing stands in the way any more, so one press makes
    // the new order with the changed note.
    order.status = 'CANCELLED';
    press('Crear delivery');
    await isSaved();
    expect(saved()).toMatchObject([{ status: 'CANCELLED' }, { notes: 'Sin cebolla' }]);
  });

  // Two ways to leave behind an order that can't be cancelled. The count is the number of orders
  // afterwards: one when the cart is just emptied, two when the next order had already been made.
  it.each([
    ['its cart is emptied', () => act(emptyCart), 1],
    [
      'it was found after the next one was made',
      () => {
        act(() => cart().updateNotes('Sin cebolla'));
        // An empty list hides the earlier order at the moment of the press, so a new one is made.
        // The earlier order is found just after that.
        const answer = { status: 200, body: { items: [], meta: {} } };
        shift.demo.switches.add({ method: 'GET', path: 'pos-orders', answer });
        press('Crear delivery');
      },
      2,
    ],
  ])('that a courier has stays open where %s, and people hear of it', async (_when, go, count) => {
    const order = await sendOut();
    const handOn = jest.fn(async () => {});
    // Set after the order was sent out, so the calls counted at the end come from what go() does.
    setTicketHandOn(handOn);
    go();
    const title = `La orden #${order.orderNumber} sigue abierta`;
    const description = expect.stringMatching(/^Ya la tiene un repartidor/);
    const notice = expect.objectContaining({ title, description });
    await waitFor(() => expect(toasts).toContainEqual(notice));
    expect(order.status).toBe('AWAITING_DELIVERY');
    expect(saved()).toHaveLength(count);
    // The next one has its dishes, and their ticket.
    expect(handOn).toHaveBeenCalledTimes(count === 1 ? 1 : 0);
  });

  it('stays the only one where a colleague has added a dish', async () => {
    await saveUnheard();
    type('Dirección de entrega', 'Lastarria 70');
    press('Crear delivery');
    await screen.findByText(/^Este pedido ya está guardado como #/);
    const { items } = found(saved()[0], 'the order');
    // Doubles the lines, as if a colleague had added the same again. The spread is read in full
    // before anything is pushed, so this ends.
    items.push(...items);
    // The second press would replace the order, but it now holds a colleague's work. It is kept
    // with its old address, people are told of it, and the cart is emptied because its dishes are
    // in that order.
    press('Crear delivery');
    await screen.findByText(/^Otra persona siguió con la orden #.* Se entrega en Merced 480\.$/);
    expect(saved()).toMatchObject([{ status: 'AWAITING_DELIVERY' }]);
    expect(cart().items).toEqual([]);
  });
});

// Unlike a changed address, a changed name needs no second press. The order for the first name is
// cancelled, so that just one is waiting to be picked up.
it('a pickup whose answer got lost is made anew for another name', async () => {
  await openSheet();
  await choose('Encargo');
  type('Nombre del cliente (opcional)', 'Juan');
  loseTrack();
  press('Crear encargo');
  await screen.findByText('No se pudo guardar');
  shift.demo.switches.clear();
  type('Nombre del cliente (opcional)', 'Pedro');
  press('Crear encargo');
  await screen.findByText('Encargo creado');
  expect(saved()).toMatchObject([
    { orderName: 'Juan', status: 'CANCELLED' },
    { orderName: 'Pedro', status: 'AWAITING_PICKUP' },
  ]);
});

it('a sale whose charge was refused can still wait for its pickup, as one order', async () => {
  await openSheet();
  await choose('Encargo');
  // The methods are read after the sheet opens, and a charge needs one of them to be selected.
  await waitFor(() => expect(engine.methods).not.toEqual([]));
  act(() => engine.selectMethod(paymentMethodId('Débito')));
  shift.demo.switches.add({ path: 'pos-orders/*/payments', answer: { status: 422 } });
  // The amount is the whole cart, two times 7900. Its payment is refused, so an unpaid order stays
  // behind, and the pickup replaces it instead of standing beside it.
  await act(() => engine.checkout({ amount: 15800, surcharge: 0, cash: 0 }));
  expect(saved()).toMatchObject([{ status: 'PENDING' }]);
  press('Crear encargo');
  await screen.findByText('Encargo creado');
  expect(saved()).toMatchObject([{ status: 'CANCELLED' }, { status: 'AWAITING_PICKUP' }]);
});

it('a sale that guests have begun to pay elsewhere does not give way to a pickup', async () => {
  await openSheet();
  // The first switch lets the order be made and loses its answer. The second then answers
  // everything with 503, so the checkout can't find out that the order exists.
  shift.demo.switches.add({ method: 'POST', path: 'pos-orders', lose: 'answer' });
  shift.demo.switches.add({ path: '**', times: 9, answer: { status: 503 } });
  expect(await act(() => engine.openTab())).toBe(false);
  shift.demo.switches.clear();
  // The payment is put on the order from elsewhere, while this tablet still takes it for unknown.
  payAsColleague(found(saved()[0], 'the order'), 'Débito', 5000);
  await choose('Encargo');
  press('Crear encargo');
  expect(await screen.findByText(/^De esta venta ya se pagaron \$5\.000/)).toBeVisible();
  // An order with money on it must not be cancelled for a pickup, or the 5000 would belong to
  // nothing. So it stays, and no pickup is made.
  expect(saved()).toMatchObject([{ status: 'PENDING' }]);
});

// The first two rows differ in whether the food has been served. The third has a note of 201
// characters, one more than fits.
it.each([
  ['what its guests have had', 'DELIVERED', 'Alergia al maní'],
  ['what its guests wait for', 'PREPARING', 'Alergia al maní'],
  ['several orders, longer than a note may be', 'PREPARING', 'Alergia al maní'.padEnd(201, '.')],
])('a round tells its cooks the allergy that stands on %s', async (_what, status, notes) => {
  await openSheet();
  const table = tableId('3');
  // Takes the first order of the demo as the lunch at this table. It was there before, so saved()
  // leaves it out and shows just the new round.
  const [lunch] = shift.demo.state.orders.values();
  const orderName = 'Hab. 12';
  Object.assign(found(lunch, 'the lunch'), { tableId: table, status, notes, orderName });
  await act(() => queryClient.invalidateQueries());
  await choose(/^Mesa 3,/);
  press('Guardar');
  await screen.findByText('La mesa ya tiene una cuenta abierta');
  // The next guests there would pay for it.
  await screen.findByText(/^#\d+ · Hab\. 12 · ya pagada, desde las/);
  press('Sumar a la cuenta');
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  // Whatever is added to this order reads it there.
  const own = notes.length > 200 ? null : notes;
  // The allergy is written on the dish in each case, as that is what the cooks read. The order has
  // it too, unless it is too long: then its notes stay null, and no shortened warning is saved.
  expect(saved()).toMatchObject([{ tableId: table, notes: own, items: [{ notes }] }]);
});

it.each([
  ['to another table', /^Mesa 5,/, 'Guardar'],
  ['to be picked up', 'Encargo', 'Crear encargo'],
])(
  'an allergy stays with its table where a cart that was refused there goes %s',
  async (_where, choice, save) => {
    await openSheet();
    // This note belongs to the guest and has to survive, while the allergy comes from the table.
    // Keeping the two apart is what is tested.
    act(() => cart().updateNotes('Sin sal'));
    const [lunch] = shift.demo.state.orders.values();
    const table = { tableId: tableId('3'), status: 'PREPARING' as const };
    Object.assign(found(lunch, 'the lunch'), table, { notes: 'Alergia al maní' });
    await act(() => queryClient.invalidateQueries());
    await choose(/^Mesa 3,/);
    press('Guardar');
    await screen.findByText('La mesa ya tiene una cuenta abierta');
    // The refusal comes after the allergy has been joined to the cart's own note, so the cart is
    // left with both.
    shift.demo.switches.add({ path: 'pos-orders', answer: { status: 422 } });
    press('Sumar a la cuenta');
    expect(await screen.findByText('No se pudo guardar')).toBeVisible();
    expect(cart().notes).toBe('Alergia al maní · Sin sal');
    await choose(choice);
    press(save);
    // Away from that table the allergy of its guests is taken out again, and the guest's own words
    // remain.
    await waitFor(() => expect(saved()).toMatchObject([{ notes: 'Sin sal' }]));
  },
);

it('an open account joins that of its table, and asks for a PIN by itself', async () => {
  await openSheet('caja@boldo.test');
  const notes = 'Alergia al maní';
  // Each order gets the note, so the test doesn't depend on which of them stands at the table.
  for (const order of shift.demo.state.orders.values()) order.notes = notes;
  await act(() => queryClient.invalidateQueries());
  // Going through the other two kinds and back shows that the chosen zone is kept, although a
  // pickup or delivery has no use for it.
  await choose('Zona Terraza');
  await choose('Delivery');
  await choose('Cuenta');
  expect(screen.getByRole('radio', { name: 'Zona Terraza' })).toBeChecked();
  await choose(/^Mesa T1,/);
  // A double tap takes nothing back.
  await choose(/^Mesa T1,/);
  press('Guardar');
  await screen.findByText('La mesa ya tiene una cuenta abierta');
  // The first attempt to join is refused. Saving again has to ask the question again, rather than
  // remember the earlier yes or open a separate account.
  shift.demo.switches.add({ path: 'pos-orders', answer: { status: 422 } });
  press('Sumar a la cuenta');
  expect(await screen.findByText('No se pudo guardar')).toBeVisible();
  press('Guardar');
  await screen.findByText('La mesa ya tiene una cuenta abierta');
  // Half off is more than this cashier may give, so joining stops at the PIN. After it the sheet
  // goes on by itself, without another press on the account.
  act(() => cart().setDiscount({ mode: 'PERCENT', value: 50, reason: 'Atraso' }));
  press('Sumar a la cuenta');
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  await enterPin('8642');
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(saved()).toMatchObject([
    { tableId: tableId('T1'), status: 'PENDING', payments: [], items: [{ notes }] },
  ]);
  expect(cart().items).toEqual([]);
});

it('a typed price opens an account at a table whose guests have paid just now', async () => {
  await openSheet();
  const varios = productNamed('Varios', { id: productId('Varios') });
  act(() => cart().addItem(openPriceLine(varios, 500)));
  // The price counts as approved already, so no PIN comes between the press and the table, which
  // is what the test is about.
  act(() => cart().setOverridePriceApprovalToken('approved'));
  const lunch = found([...shift.demo.state.orders.values()][0], 'the lunch');
  Object.assign(lunch, { tableId: tableId('3'), status: 'PREPARING' });
  await act(() => queryClient.invalidateQueries());
  await choose(/^Mesa 3,/);
  // The lunch is paid after the sheet has read it as open, and nothing is invalidated. The press
  // must go by what the service says now: no question is asked, and a new account is opened.
  lunch.status = 'COMPLETED';
  press('Guardar');
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(saved()).toMatchObject([{ tableId: tableId('3') }]);
});

it.each([
  ['joins it without a question while its guests are there', 'DELIVERED', null],
  ['is asked about once others sit there', 'COMPLETED', 'La mesa ya tiene una cuenta abierta'],
] as const)('a dessert for an account that was handed over %s', async (_case, status, question) => {
  await openSheet('garzon@boldo.test');
  // What is being read for the first time isn't read anew.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  const accounts = [...shift.demo.state.orders.values()].filter(
    (order) => order.tableId === tableId('T1'),
  );
  const [mains] = accounts;
  if (!mains) throw new Error('Nobody sits there.');
  // A second account at the same table, without payments, so there is something that the dessert
  // could join.
  shift.demo.state.orders.set('next', { ...mains, id: 'next', payments: [] });
  mains.status = status;
  // The copy was put in by the test, not saved by the sheet. Without this step saved() would count
  // it.
  ordersBefore++;
  // The cart remembers the account for which it was opened, the mains. Whether that one is still
  // served or completed decides if its guests are taken to be there.
  act(() => cart().openAtTable(tableId('T1'), 'T1', mains.id));
  await act(() => queryClient.refetchQueries());
  press('Guardar');
  if (question) {
    expect(await screen.findByText(question)).toBeVisible();
    expect(saved()).toEqual([]);
    return;
  }
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect(saved()).toMatchObject([{ tableId: tableId('T1'), status: 'PENDING' }]);
});

describe('whoever saves under the name of an account that is open here', () => {
  // Adds up the quantities of each order, so a dish that was added twice shows in the sum, whether
  // as a new line or as a higher count.
  const barros = productNamed('Barros Luco', { id: productId('Barros Luco') });
  const countsOf = () =>
    saved().map(({ items }) => items.reduce((count, { quantity }) => count + quantity, 0));
  const question = () => screen.findByText('Ya hay una cuenta abierta de Pancho 2');
  // Lets half a second of real time pass, because a tap right after the question appears is taken
  // for the end of a double tap and ignored.
  const settle = () => act(() => new Promise((done) => setTimeout(done, 500)));

  // Saves two dishes as "Pancho 2" and puts one more in the cart, with the given name. Each case
  // starts from one open account of two and a cart of one.
  async function saveAgain(name: string) {
    await openSheet();
    type('Nombre de la cuenta (opcional)', 'Pancho 2');
    press('Guardar');
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
    act(() => cart().addItem(productLine(barros, { unitPrice: '7900.00', quantity: 1 })));
    type('Nombre de la cuenta (opcional)', name);
  }

  it('adds to it, once, or goes on with it in the cart', async () => {
    // Written in lower case, with a blank in front and none before the number, and still taken for
    // the same guest.
    await saveAgain(' pancho2');
    press('Guardar');
    await question();
    // The second of two quick taps on "Guardar".
    press('Sumar a la cuenta');
    expect(countsOf()).toEqual([2]);
    await settle();
    // The addition arrives, but no answer comes back however often it is tried. The sheet then
    // closes and leaves the dish in the cart, attached to the account, so that it isn't forgotten.
    shift.demo.switches.add({ path: 'pos-orders/*/modify', lose: 'answer', times: 99 });
    press('Sumar a la cuenta');
    press('Sumar a la cuenta');
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    expect(cart()).toMatchObject({ attachedOrder: { id: saved()[0]?.id }, items: [{}] });
    shift.demo.switches.clear();
    expect(await act(() => engine.confirmRound())).toBe(true);
    // Two and one are three. Had a tap or the later attempt added the dish again, it would be
    // more.
    expect(countsOf()).toEqual([3]);
  });

  it('or makes another one for another guest, also at the second attempt', async () => {
    await saveAgain('Pancho 2');
    press('Guardar');
    await question();
    await settle();
    // The other account is refused once. "Guardar" then goes on with the decision already made,
    // without asking again, and two and one dishes stay apart.
    shift.demo.switches.add({ method: 'POST', path: 'pos-orders', answer: { status: 422 } });
    press('Guardar otra cuenta');
    await screen.findByText('No se pudo guardar');
    press('Guardar');
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2));
    expect(countsOf()).toEqual([2, 1]);
  });

  it('adds to the one at the table that was chosen, whoever else sits there', async () => {
    shift.demo.settings.joinsOpenOrders = true;
    await saveAgain('Pancho 2');
    const table = tableId('3');
    // Two orders of the demo that still take dishes and have no payments are moved to one table,
    // one of them under the guest's name. The other must not get the dish.
    const [other, guest] = [...shift.demo.state.orders.values()].filter(
      ({ status, payments }) => canAddItems(status) && payments.length === 0,
    );
    Object.assign(found(other, 'another guest'), { tableId: table, orderName: 'Maca' });
    Object.assign(found(guest, 'their friend'), { tableId: table, orderName: 'Pancho 2' });
    await act(() => queryClient.invalidateQueries());
    await choose(/^Mesa 3,/);
    press('Guardar');
    await question();
    expect(screen.getByText(new RegExp(`^Es la #${guest?.orderNumber} · Mesa 3`))).toBeVisible();
    // Counted before joining, as the order is changed in place. The question above names the order
    // at the chosen table, not the first "Pancho 2" that was saved.
    const before = guest?.items.length ?? 0;
    await settle();
    press('Sumar a la cuenta');
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2));
    expect(guest?.items).toHaveLength(before + 1);
  });

  it('hears of one that takes no more', async () => {
    await saveAgain('Pancho 2');
    // A delivered order takes no more dishes, so there is nothing to ask. The new account is made,
    // and the toast tells that the guest has another one to pay.
    for (const order of saved()) order.status = 'DELIVERED';
    await act(() => queryClient.invalidateQueries());
    press('Guardar');
    await waitFor(() => expect(onDone).toHaveBeenCalledTimes(2));
    expect(toasts.at(-1)).toMatchObject({ title: 'Pancho 2 tiene otra cuenta sin pagar' });
  });
});

it('a new usual fee counts at once', async () => {
  await openSheet();
  // Reads and changes the fee in one hook, with the same cache. The new value has to show without
  // the test invalidating anything.
  const { result } = renderHook(
    () => ({
      config: useDeliveryConfig(BRANCHES.center).data,
      update: useUpdateDeliveryConfig(BRANCHES.center),
    }),
    { wrapper: shift.wrapper },
  );
  await act(() => result.current.update.mutateAsync({ fee: 2000 }));
  expect(result.current.config).toEqual({ fee: 2000 });
});
