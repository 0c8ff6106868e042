/*
 * Drives the order sheets in a phone frame, mostly by pressing what a cashier, waiter or owner
 * sees, and checks the screen, the cart store and the toasts. A test starts a shift for one user
 * and renders with its wrapper, so the shift has to come first. Each test begins with two soups at
 * 5.000, which is where the 10.000 in the expectations comes from. The stores live outside the
 * components, so what a test puts into them stays until something clears it.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { groupId, optionId, productId, variantId } from '#demo/seed/catalog';
import { customerId } from '#demo/seed/customers';
import { tableId } from '#demo/seed/floor';
import { qrPointId } from '#demo/seed/qrPoints';
import { put } from '#demo/state';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { branchKeys } from '@/core/cache/queryKeys';
import { runNavCommand } from '@/core/navigation/navCommands';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import { checkoutStore, enter, fail } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import { NOTHING_SENT } from '@/domain/sales/checkout/sale-record/types';
import { checkService, noteServiceDown } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { FormSheet } from '@/ui';
import { type OrderSheet, TerminalOrderSheets } from './TerminalOrderSheets';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

/**
 * Set by each test as it starts, and ended after it.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Filled in the order in which toasts are shown, so at(-1) is the latest.
 */
let toasts: AddToastOptions[];
/**
 * One mock serves the whole file. A test that gives it an implementation has to take it away
 * again.
 */
const setTip = jest.fn();

type TerminalProps = { isProcessing?: boolean; error?: string | null };

/**
 * Keeps the open sheet in real state, so that presses lead from cart to charge or save and back.
 * The charge and save sheets are bare frames with a title. onDone is taken out of the charge frame
 * because the rest is spread onto FormSheet.
 */
function Terminal({ isProcessing = false, error = null }: TerminalProps) {
  const [sheet, setSheet] = useState<OrderSheet>('cart');
  return (
    <TerminalOrderSheets
      orderSheet={sheet}
      setOrderSheet={setSheet}
      products={[]}
      checkout={{ isProcessing, error, setTip }}
      onConfirmRound={() => undefined}
      onCancelRound={() => undefined}
      warmPrinters={() => undefined}
      chargeSheet={({ onDone, ...frame }) => <FormSheet title="Cobrar" {...frame} />}
      saveSheet={({ onClose }) => <FormSheet title="Guardar cuenta" onClose={onClose} />}
    />
  );
}

/**
 * Gives the same tree each time, so a rerender changes isProcessing or error and keeps the sheet
 * that is open.
 */
const terminal = (isProcessing: boolean, error?: string) => (
  <PhoneFrame>
    <Terminal isProcessing={isProcessing} error={error} />
  </PhoneFrame>
);

/**
 * Starts the shift before rendering, because the wrapper comes from it. What a test puts into the
 * cart before this call is there when the sheet first appears.
 */
async function openCart(email: string) {
  shift = await startTestShift(email);
  render(terminal(false), { wrapper: shift.wrapper });
}

/**
 * Reads the store anew at each call, so an expectation after a press sees the cart as it is then.
 */
const cart = () => useActiveOrderStore.getState();

const PART_PAID = { isPartPaid: true };
/**
 * The payment is for 10.000, the whole sum of the two soups, and carries the same id in both
 * places.
 */
const UNANSWERED = {
  payment: { paymentMethodId: 'card', amount: 10_000, offlineId: 'sent' },
  paymentOfflineId: 'sent',
};

/**
 * What is passed in more comes last and replaces the defaults, so a test names just the fields it
 * is about.
 */
const addLine = (name: string, more: Partial<DraftItem> = {}) =>
  cart().addItem({
    productId: productId(name),
    variantId: null,
    name,
    quantity: 1,
    unitPrice: '5000.00',
    options: [],
    notes: null,
    modifierFreeQuota: {},
    ...more,
  });
/**
 * getByRole throws unless exactly one button matches, so a press also proves that the button is
 * there and is the sole one of that name.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const choose = (name: string | RegExp) => fireEvent.press(screen.getByRole('radio', { name }));

beforeEach(() => {
  // The tests of the waiter depend on this: what a role may not do has to be refused or hidden.
  setPermissionEnforcement(true);
  toasts = [];
  // push returns the new length, which makes a different id for each toast of a test.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  // The cart store outlives a test, so it is emptied before the soups go in.
  cart().clearOrder();
  addLine('Cazuela de vacuno', { quantity: 2 });
});
afterEach(() => shift.end());

it('charges once somebody has chosen the dining mode, for each cart anew', async () => {
  await openCart('caja@boldo.test');
  act(() => cart().setCustomer('c', 'Sofía'));
  press('Continuar');
  // Without a mode this button must not lead to the charge, which the missing title and the
  // unchecked modes confirm.
  press('Elegí el modo');
  expect(screen.queryByText('Cobrar')).toBeNull();
  for (const mode of screen.getAllByRole('radio')) expect(mode).not.toBeChecked();
  choose('Comer aquí');
  press('Cobrar · $10.000');
  press('Volver a los detalles');
  // Going back from the charge takes the tip off, as this cart is not a round for an open order.
  expect(setTip).toHaveBeenLastCalledWith(0);
  expect(screen.getByText('Detalles del pedido')).toBeVisible();

  act(() => runNavCommand('pos.clear'));
  expect(screen.getByText('La orden está vacía.')).toBeVisible();
  act(() => addLine('Ave palta'));
  // The first toast brings back the cart that was cleared, soups and customer included. The line
  // begun in between is swapped out for it and returns with the action of the second toast.
  act(() => toasts[0]?.action?.onPress());
  expect(cart()).toMatchObject({ items: [{ quantity: 2 }], customerLabel: 'Sofía' });
  // The dining mode does not come back with the cart, so the button asks for it once more.
  press('Continuar');
  expect(screen.getByRole('button', { name: 'Elegí el modo' })).toBeVisible();

  // What was begun meanwhile is not lost either.
  act(() => toasts[1]?.action?.onPress());
  expect(cart().items).toMatchObject([{ name: 'Ave palta' }]);
});

it('says that a promotion comes off at the charge for as long as it can, and asks nobody at each tap', async () => {
  shift = await startTestShift('caja@boldo.test');
  const { promotions } = shift.demo.state;
  const [withCode] = promotions.values();
  // Needs two soups, exactly what the cart has at the start. One less ends the promotion and one
  // more brings it back.
  const happyHour = {
    id: 'happy hour',
    name: 'Happy hour',
    type: 'ITEM_DISCOUNT' as const,
    conditions: { productIds: [productId('Cazuela de vacuno')], minQuantity: 2 },
  };
  // Has to be in the demo state before the screen is rendered and asks for promotions. The
  // remaining fields are borrowed from the first promotion there.
  put(promotions, { ...found(withCode, 'a promotion'), ...happyHour });
  render(terminal(false), { wrapper: shift.wrapper });
  const note = 'Al cobrar se descuenta: Happy hour';
  await screen.findByText(note);
  // Forgets the requests made while loading, so the empty list at the end speaks of the two taps
  // alone.
  shift.demo.switches.clear();

  press('Restar uno');
  expect(screen.queryByText(note)).toBeNull();
  press('Sumar uno');
  expect(screen.getByText(note)).toBeVisible();
  expect(shift.demo.switches.received).toEqual([]);
});

it('seats the order by the code of a table, and keeps what is in the cart', async () => {
  await openCart('caja@boldo.test');
  press('Continuar');
  choose('Comer aquí');
  // Goes through the scanner's field for typing a code, which needs no camera. Both scans start
  // from the table picker that was opened once, so a refused code must leave it open.
  const scan = async (code: string) => {
    press('Escanear QR para asignar una mesa');
    fireEvent.press(await screen.findByRole('button', { name: 'Escribir código' }));
    fireEvent.changeText(screen.getByPlaceholderText('Código de barras / SKU'), code);
    press('Buscar');
  };
  press('Buscar o escanear mesa');
  // This point is no table, so it is refused and the order stays without one.
  await scan(qrPointId('Barra'));
  await waitFor(() =>
    expect(toasts.at(-1)).toMatchObject({ title: 'QR no válido para asignar mesa' }),
  );
  expect(cart().place.tableId).toBeNull();
  // The code counts even inside a link of another host and in capitals.
  await scan(`https://otra.tienda.test/q/${qrPointId('T1').toUpperCase()}`);
  await waitFor(() => expect(toasts.at(-1)).toMatchObject({ title: 'Mesa T1 asignada' }));
  expect(cart()).toMatchObject({ place: { tableId: tableId('T1'), tableLabel: 'T1' } });

  press('Buscar o escanear mesa');
  expect(await screen.findByRole('radio', { name: /^Mesa T2,/ })).toBeVisible();
  // The table's own zone is the filter now, also while a text is searched.
  fireEvent.changeText(screen.getByLabelText('Buscar mesa por número o zona'), 'barra');
  expect(screen.getByText('No encontré una mesa con ese número o zona.')).toBeVisible();
  // Taking away has no table, so choosing it clears the place and leaves the lines alone.
  choose('Para llevar');
  expect(screen.queryByText('Mesa')).toBeNull();
  expect(cart()).toMatchObject({
    place: { tableId: null },
    diningMode: 'TAKEAWAY',
    items: [{ quantity: 2 }],
  });
});

it('asks a manager for a large discount, unless the sheet was closed meanwhile', async () => {
  await openCart('caja@boldo.test');
  // Goes from the discount form to the manager's approval. Spaces around the reason do not count:
  // the first one has two letters and keeps the button disabled, while the second has three and is
  // stored as abc.
  const authorize = async () => {
    press('Descuento');
    choose('Porcentaje %');
    fireEvent.changeText(screen.getByLabelText('Porcentaje (%)'), '60');
    fireEvent.changeText(screen.getByLabelText('Motivo (obligatorio)'), 'ab ');
    expect(screen.getByRole('button', { name: 'Autorizar y aplicar' })).toBeDisabled();
    fireEvent.changeText(screen.getByLabelText('Motivo (obligatorio)'), ' abc ');
    press('Autorizar y aplicar');
    fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
    expect(screen.getByText(/^Descuento de \$[\d.]+ \(60%\)$/)).toBeVisible();
    // forEach also passes an index, which press ignores as it takes one argument.
    [...'8642'].forEach(press);
    press('Autorizar');
  };
  await authorize();
  // Closes the sheets while the approval is under way. The service still records it, but the cart
  // must not get the discount.
  for (const button of screen.getAllByRole('button', { name: 'Cerrar' })) fireEvent.press(button);
  await waitFor(() => expect(shift.demo.state.approvals.size).toBe(1));
  // The answer is on its way still.
  await act(() => new Promise((resolve) => setTimeout(resolve, 100)));
  // Checked after the wait above, since right after closing it would be null even if the answer
  // were applied later.
  expect(cart().discount).toBeNull();

  await authorize();
  await waitFor(() =>
    expect(cart().discount).toEqual({
      mode: 'PERCENT',
      value: 60,
      reason: 'abc',
      approvalToken: expect.any(String),
    }),
  );
  // 60% of 10.000, shown with a minus by the totals.
  expect(screen.getByText('− $6.000')).toBeVisible();
});

it('lets who may not give them take out a discount and a customer that were there before', async () => {
  // Put in before the waiter opens the cart, as this role has no button to give a discount itself.
  act(() => {
    cart().setDiscount({ mode: 'FIXED', value: 1000, reason: null });
    cart().setCustomer('c', 'sofia@correo.test');
  });
  await openCart('garzon@boldo.test');
  press('Quitar descuento');
  // The first press asks and this one confirms, so the store is checked after a wait.
  press('Quitar');
  await waitFor(() => expect(cart().discount).toBeNull());
  // Matches both giving and removing a discount: once it is gone, the waiter has no way to add
  // another.
  expect(screen.queryByRole('button', { name: /descuento/i })).toBeNull();

  press('Continuar');
  // The address of a customer is none of a waiter's business.
  expect(screen.getAllByText('Cliente sin nombre')).not.toEqual([]);
  press('Quitar cliente');
  press('Quitar');
  await waitFor(() => expect(cart().customerId).toBeNull());
});

it('asks for taxes that come on top and for deposits', async () => {
  await openCart('caja@boldo.test');
  act(() => {
    useCurrentUserStore.setState({ taxRate: 19, taxMode: 'EXCLUSIVE', branchTaxModes: {} });
    addLine('Bebida retornable 1,25 L', { quantity: 2, depositAmount: '500.00' });
  });
  // Four items at 5.000 make 20.000, and 19% on top is 3.800. Two deposits of 500 add 1.000
  // without tax, which gives 24.800.
  const amounts = ['Subtotal', '$20.000', 'Impuestos', '$3.800', 'Depósito envases', '$24.800'];
  for (const text of amounts) expect(screen.getByText(text)).toBeVisible();
});

it('tells what the weight costs apart from the sauce that comes with it', async () => {
  const sauce = { groupId: 'g', optionId: 'o', name: 'Pebre', priceDelta: '500', quantity: 1 };
  // unitPrice is the price of the weighed piece and is not multiplied by 0.337 again. The line
  // shows 4.347 for it, and with the sauce of 500 the sum is 4.847.
  const weighed = { measureQuantity: 0.337, measureUnit: 'kg', unitPrice: '4347.30' };
  addLine('Queso de campo', { ...weighed, options: [sauce] });
  await openCart('caja@boldo.test');
  expect(screen.getByText('0,337 kg · $4.347')).toBeVisible();
  expect(screen.getByText('$4.847')).toBeVisible();
});

it('asks for what the options cost in the chosen dining mode', async () => {
  await openCart('caja@boldo.test');
  const sauces = groupId('Salsas');
  const pebre = { groupId: sauces, optionId: optionId('Salsas', 'Pebre'), name: 'Pebre' };
  // The quota makes one sauce free, so eating here costs 10.000 + 3.500 = 13.500. Delivery charges
  // the sauce too, which gives 14.000.
  act(() =>
    addLine('Papas fritas', {
      variantId: variantId('Papas fritas', 'Individual'),
      unitPrice: '3500.00',
      options: [{ ...pebre, priceDelta: '500.00', quantity: 1 }],
      modifierFreeQuota: { [sauces]: 1 },
    }),
  );
  press('Continuar');
  choose('Comer aquí');
  expect(screen.getByRole('button', { name: 'Cobrar · $13.500' })).toBeVisible();
  // Taken before the mode changes. Once the mode is back, commit() has to return the same id, so a
  // switch there and back does not make another cart of it.
  const id = cart().commit();
  choose('Delivery');
  expect(await screen.findByRole('button', { name: 'Cobrar · $14.000' })).toBeVisible();
  choose('Comer aquí');
  expect(await screen.findByRole('button', { name: 'Cobrar · $13.500' })).toBeVisible();
  expect(cart().commit()).toBe(id);
});

it('offers to save a delivery with its address for as long as that can be done', async () => {
  await openCart('caja@boldo.test');
  press('Continuar');
  choose('Delivery');
  // Asked anew at each call, since the offer comes and goes without the sheet being opened again.
  const isOffered = () => screen.queryByRole('button', { name: 'Guardar como delivery' }) !== null;
  expect(isOffered()).toBe(true);
  // Saving needs the service: the offer goes when it is noted as down and returns after a check
  // that finds it up.
  act(noteServiceDown);
  expect(isOffered()).toBe(false);
  await act(() => checkService());
  expect(isOffered()).toBe(true);
  const { tenantId, items, commit } = cart();
  // Made from the present cart's own id and lines, with part of it paid. That alone has to take
  // the offer away.
  const sale = { ...NOTHING_SENT, tenantId, cartId: commit(), lines: items, isPartPaid: true };
  act(() => useSentCarts.setState({ carts: [sale] }));
  expect(isOffered()).toBe(false);
  // Emptied again because the store outlives the test.
  act(() => useSentCarts.setState({ carts: [] }));
});

// The title shows the first two columns. The third is the button that is offered, or null where
// there is advice alone. The same part payment leads the cashier to charge the rest and the waiter
// to save the sale for somebody else.
it.each([
  ['caja@boldo.test', 'No cobres el total.', 'Cobrar lo que falta', PART_PAID],
  ['garzon@boldo.test', /guardala y avisale\.$/, 'Guardar la venta', PART_PAID],
  ['caja@boldo.test', /^Si el cliente ya pagó, no le pidas otro pago/, null, UNANSWERED],
])('a sale that somebody has begun to charge tells %s: %s', async (email, advice, way, money) => {
  const { tenantId, items, commit } = cart();
  // The record carries the id and lines of the cart on screen, so the money is told of this sale.
  const sale = { ...NOTHING_SENT, tenantId, cartId: commit(), lines: items, ...money };
  useSentCarts.setState({ carts: [sale] });
  // Shows that the note on a lost coupon appears beside the one on the money.
  checkoutStore.setState({ dropped: ['coupon'] });
  await openCart(email);
  expect(await screen.findByText(advice)).toBeVisible();
  if (way) expect(screen.getByRole('button', { name: way })).toBeVisible();
  expect(screen.getByText('El cupón no quedó en esta venta')).toBeVisible();
  // Neither store is reset in beforeEach, so both are put back here.
  act(() => {
    useSentCarts.setState({ carts: [] });
    checkoutStore.setState({ dropped: [] });
  });
});

it('leaves what guests with an account order after their meal to that account', async () => {
  await openCart('caja@boldo.test');
  const orders = [...shift.demo.state.orders.values()];
  const served = found(
    orders.find((order) => order.tableId && order.status === 'READY'),
    'the account',
  );
  // Changes the order inside the demo state itself: the meal is served, but the account is still
  // open.
  served.status = 'DELIVERED';
  press('Continuar');
  act(() => cart().openAtTable(served.tableId ?? '', null, served.id));
  expect(await screen.findByText('Se cobra con la cuenta de la mesa.')).toBeVisible();
  // The mode is not asked for, as the order goes to the table's account, and saving is possible at
  // once.
  expect(screen.queryByRole('button', { name: 'Elegí el modo' })).toBeNull();
  expect(screen.getByRole('button', { name: 'Guardar' })).toBeEnabled();
});

it('adds a round to an open order without charging', async () => {
  await openCart('caja@boldo.test');
  // The soups from before do not become part of the round: it begins empty, and so confirming is
  // disabled until a line is added. Without a number, the order goes by the first six characters
  // of its id in capitals.
  act(() => cart().attachToOrder({ id: 'ab12cd34', orderNumber: null }));
  expect(screen.getByText('A la cuenta #AB12CD')).toBeVisible();
  expect(screen.getByRole('button', { name: 'Confirmar ronda' })).toBeDisabled();
  act(() => addLine('Ave palta'));
  expect(screen.getByRole('button', { name: 'Confirmar ronda' })).toBeEnabled();
  // A round is charged with its account later, so it shows no total.
  expect(screen.queryByText('Total')).toBeNull();
});

it('tells why a round was not sent, also when that was tried where accounts are saved', async () => {
  // Passes the tip on to the checkout store, where the error is kept too. Going back to the cart
  // must not set a tip for a round, so that the reason is still there to read.
  setTip.mockImplementation((tip: number) => enter({ tip }));
  await openCart('caja@boldo.test');
  press('Guardar');
  act(() => {
    cart().attachToOrder({ id: 'ab12cd34', orderNumber: null });
    addLine('Ave palta');
    fail('Sin señal.');
  });
  // The save sheet lies on top of the cart, so its close button is the last one found.
  fireEvent.press(screen.getAllByRole('button', { name: 'Cerrar' }).at(-1) ?? screen.root);
  expect(screen.getByText('La ronda quedó sin confirmar')).toBeVisible();
  // Also drops the implementation, so that later tests do not write tips into the store.
  setTip.mockReset();
});

it('keeps what was sent as it is until the answer is here', async () => {
  await openCart('caja@boldo.test');
  const closeUpper = () =>
    fireEvent.press(screen.getAllByRole('button', { name: 'Cerrar' }).at(-1) ?? screen.root);
  press('Guardar');
  // While an order is being sent, closing does nothing and the save sheet stays. After the next
  // rerender the same press works.
  screen.rerender(terminal(true));
  closeUpper();
  expect(screen.getByText('Guardar cuenta')).toBeVisible();
  screen.rerender(terminal(false));
  closeUpper();

  act(() => {
    cart().attachToOrder({ id: 'ab12cd34', orderNumber: null });
    addLine('Ave palta');
  });
  screen.rerender(terminal(true));
  // The button is looked up even if hidden from assistive technology. A press on it must leave the
  // quantity at 1 while the round is being sent.
  fireEvent.press(screen.getByRole('button', { name: 'Sumar uno', hidden: true }));
  expect(cart().items).toMatchObject([{ quantity: 1 }]);
});

it('cuts nothing off a note that was said of the whole order', async () => {
  await openCart('caja@boldo.test');
  // Nearly 200 characters, with the allergy at the very end, where a cut would lose it first.
  // Opening and saving the note has to leave it unchanged.
  const notes = `${'Entregar todo junto, con las velas al final. '.repeat(4)}Alergia al maní`;
  act(() => cart().updateItemWishes(found(cart().items[0], 'the soup').localId, { notes }));
  press(`Editar nota: ${notes}`);
  press('Guardar nota');
  expect(cart().items).toMatchObject([{ notes }]);
});

it('stops at the stock that all lines of a product share with combos', async () => {
  await openCart('caja@boldo.test');
  const beer = 'Cerveza artesanal';
  // Answers the question about stock with three beers left, whatever the demo state has.
  shift.demo.switches.add({
    path: 'product-recipes/availability',
    answer: { status: 200, body: [{ productId: productId(beer), remaining: 3 }] },
  });
  // Two beers on their own and one in the combo use up all three, so neither line can grow,
  // although each alone is below the limit.
  act(() => {
    addLine(beer, { quantity: 2 });
    const inCombo = { productId: productId(beer), quantity: 1, productNameSnapshot: beer };
    addLine('Colación', { bundleParts: [{ ...inCombo, variantNameSnapshot: null }] });
  });
  const stopped = await screen.findAllByRole('button', { name: 'Sin stock para sumar más' });
  expect(stopped).toHaveLength(2);
  // The stopped buttons can still be pressed, but they bring a toast with the limit in place of
  // another item.
  for (const button of stopped) fireEvent.press(button);
  expect(toasts[0]?.title).toBe(`Sin stock: máximo 3 de ${beer}`);
  // Takes out the combo, the one line with a quantity of 1. One beer is free again, so both lines
  // that are left can grow, and their quantities are still 2.
  press('Quitar de la orden');
  expect(screen.getAllByRole('button', { name: 'Sumar uno' })).toHaveLength(2);
  expect(cart().items.map(({ quantity }) => quantity)).toEqual([2, 2]);
});

it('finds customers by their RUT in any spelling, and assigns the one who already has the e-mail', async () => {
  await openCart('duena@boldo.test');
  press('Continuar');
  press('Agregar cliente');
  // By both, people of one name are told apart.
  expect(await screen.findByText('diego.carrasco@correo.test · +56 9 8123 4502')).toBeVisible();
  // Her RUT is 17.345.678-9 there.
  fireEvent.changeText(screen.getByLabelText('Buscar cliente'), '17345678-9');
  // Diego has to disappear first, as the list from before the search would also contain Sofía.
  await waitFor(() => expect(screen.queryByText(/^diego/) === null).toBe(true));
  expect(screen.getByText(/^sofia\.henriquez@/)).toBeVisible();
  press('Crear cliente nuevo');
  // Capitals and the space in front do not make another customer: the existing one is assigned,
  // and the toast says that the phone number was not taken over.
  fireEvent.changeText(screen.getByLabelText('Email'), ' Oficina@aliwen.test ');
  fireEvent.changeText(screen.getByLabelText('Teléfono'), '9 8765 4321');
  press('Crear y asignar');
  const description =
    'oficina@aliwen.test ya tenía ficha: el teléfono 9 8765 4321 no se guardó en ella.';
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Cliente asignado', description }]));
  expect(cart()).toMatchObject({
    customerId: customerId('oficina@aliwen.test'),
    customerLabel: 'oficina@aliwen.test',
  });
});

it('closes when a charge finds that nothing is left to pay, and says why', async () => {
  await openCart('caja@boldo.test');
  press('Continuar');
  choose('Comer aquí');
  press('Cobrar · $10.000');
  // An empty cart alone does not close the charge. It takes the error of the next rerender, with
  // nothing being sent any more, and that text becomes the toast's description.
  act(() => cart().clearOrder());
  screen.rerender(terminal(false, 'Cobrá lo que le falta en Pedidos.'));
  expect(toasts.at(-1)?.description).toBe('Cobrá lo que le falta en Pedidos.');
  await waitFor(() =>
    expect(screen.queryByRole('heading', { name: 'Cobrar' }) === null).toBe(true),
  );
});

it('lets the owner discard what waits for a branch that was deleted', async () => {
  await openCart('duena@boldo.test');
  const left = { ...EMPTY_CART, branchId: BRANCHES.beach };
  const { user } = useCurrentUserStore.getState();
  const tenantId = user?.tenantId ?? null;
  // The tenant has to be that of the store, or the note would not be listed. sentAs names the one
  // sent record that belongs to this sale.
  const unfinished = { tenantId, cart: left, sentAs: ['sent there'] };
  const sent = { ...NOTHING_SENT, tenantId, lines: [] };
  const carts = ['sent there', 'sent here'].map((cartId) => ({ ...sent, cartId }));
  act(() => {
    useSentCarts.setState({ carts });
    useActiveOrderStore.setState({ tenantId, unfinished: [unfinished] });
  });
  expect(await screen.findByText(/^Una venta de .* quedó a medias$/)).toBeVisible();
  // While the branch exists, its sale can wait for it, so there is nothing to discard.
  expect(screen.queryByRole('button', { name: 'Descartar' }) === null).toBe(true);
  Object.assign(shift.demo.state.branches.get(BRANCHES.beach) ?? {}, { deletedAt: 'today' });
  // The list of branches is in the cache, so the deletion is noticed once it is fetched again.
  await act(() => queryClient.invalidateQueries({ queryKey: branchKeys.all }));
  fireEvent.press(await screen.findByRole('button', { name: 'Descartar' }));
  // The first press was on the note, and this one is on the confirmation, whose button comes last.
  fireEvent.press(screen.getAllByRole('button', { name: 'Descartar' }).at(-1) ?? screen.root);
  await waitFor(() => expect(cart().unfinished).toEqual([]));
  // By that record, the service knows the cart that is being sold here.
  expect(useSentCarts.getState().carts).toEqual([carts[1]]);
});
