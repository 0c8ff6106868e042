/*
 * Opens the sheet that closes a till against the demo service, and checks both what it tells the
 * cashier and what ends up in the till's record: status, counted cash, difference and closing
 * notes. Helpers change the service's records behind the sheet's back, as colleagues or couriers
 * would. Where the till is meant to close, other orders are completed or belong to another till,
 * because open accounts hold it back. Presses made just after the figures have moved are ignored,
 * which is why many tests wait half a second first. Permissions are enforced throughout.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { newId } from '#demo/engine/ids';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { totalsOf } from '#demo/flows/pricing';
import { PLAIN_PAYMENT } from '#demo/records/plainPayment';
import type { Payment } from '#demo/records/sales';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { courierId } from '#demo/seed/couriers';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import { receive } from '#demo/seed/staff';
import { openTill, SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { queueSale } from '#tests/queueSale';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { noteMovedCash } from '@/domain/sales/offline-queue/fitting/tellOfMovedCash';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { getSyncStore, setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { noteUnheardPayment, unheardFrom } from '@/domain/sales/payments/unheardPayments';
import { CourierCashLine } from '@/domain/till/CourierCashLine';
import { discardedCash, feesApart, loadedOntoCards } from '@/domain/till/closingNotes';
import { courierCashQuery } from '@/domain/till/courierCash';
import { refreshFigures } from '@/domain/till/tillQueries';
import { CloseSession } from './CloseSession';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  // Each test gets its own store for unsent sales, set before anything is queued.
  setSyncStore(new KeyValueSyncStore());
  setPermissionEnforcement(true);
});
afterEach(async () => {
  setPermissionEnforcement(false);
  // Answers null for each entry to empty the queue. The list is refreshed afterwards, so that no
  // sale of this test is counted in the next one's drawer.
  for (const { id } of await getSyncStore().all()) await getSyncStore().change(id, () => null);
  await refreshOfflineSales();
  await shift.end();
});

/**
 * Holds just these three fields in spite of the cast; any other field of a session is undefined
 * here.
 */
const ownTill = {
  id: SAMPLE_TILL,
  locationId: BRANCHES.center,
  userId: memberId('caja@boldo.test'),
} as PosSession;

const openSheet = () =>
  render(
    <shift.wrapper>
      <PhoneFrame>
        <CloseSession session={ownTill} onClose={() => {}} />
      </PhoneFrame>
    </shift.wrapper>,
  );

/**
 * Books straight into the service's records, so the sheet knows nothing of it until it asks again.
 * Taking out 2500 lowers the expected cash by 2500, and an unchanged count then shows a surplus of
 * 2500.
 */
function takeOut(amount: string) {
  const till = shift.demo.state.tills.get(SAMPLE_TILL);
  if (!till) throw new Error('No till is open.');
  bookCashMovement(shift.demo, till, { type: 'CASH_OUT', amount, reason: null });
}

it('closes with no difference that nobody has seen, while colleagues go on selling', async () => {
  // An account still open would keep the till from closing, whatever the count.
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  takeOut('2500.00');
  // This press finds other figures than those on the screen, so it shows the new verdict and
  // closes nothing.
  close();
  expect(await screen.findByText('Sobrante de $2.500')).toBeVisible();
  expect(screen.getByText('El efectivo esperado cambió')).toBeVisible();
  // Meant for the button under the old verdict.
  close();
  // Lasts longer than the moment in which presses are ignored, and would also give a wrongly
  // accepted one time to reach the service.
  await act(() => new Promise((resolve) => setTimeout(resolve, 500)));
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
  // Now the surplus has been on the screen long enough to be read, and the same button closes with
  // it.
  close();
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
      status: 'CLOSED',
      difference: '2500.00',
    }),
  );
});

it('closes with no sum that a colleague has changed the moment before', async () => {
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  const counted = screen.getByLabelText('Efectivo contado');
  // Enters the sum already shown, as a cashier would who agrees with it. The count then stays
  // while the expected cash falls, which makes the surplus below.
  fireEvent.changeText(counted, counted.props.value);
  takeOut('2500.00');
  // Unlike in the test before, the new figures arrive without a press. The press that follows
  // comes too soon after them to count.
  refreshFigures(queryClient, SAMPLE_TILL);
  expect(await screen.findByText('Sobrante de $2.500')).toBeVisible();
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  // Without this wait the check would run before a close could have reached the service, and would
  // prove nothing.
  await act(() => new Promise((resolve) => setTimeout(resolve, 500)));
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
});

it('closes nothing over a dead line, and says so without another wait', async () => {
  // The failure is written there, too.
  jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  openSheet();
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  // Added only once the sheet has its figures, so what fails is the look at the expected cash on
  // closing. Nine times leaves room for repeated tries.
  shift.demo.switches.add({ path: '**/expected-cash', times: 9, lose: 'request' });
  const close = screen.getByRole('button', { name: 'Cerrar caja' });
  fireEvent.press(close);
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Sin conexión' }]));
  // The button has to come back after the failure, or nobody could try again once the line is
  // there.
  await waitFor(() => expect(close).toBeEnabled());
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
});

it('tells who counts blind that cash came or went meanwhile, and no sum', async () => {
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  // Must happen before the sheet opens, which then asks for a blind count and shows no verdict.
  Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    cashCloseMode: 'BLIND',
  });
  await queueSale('lunch');
  openSheet();
  expect(await screen.findByText('Conteo a ciegas')).toBeVisible();
  expect(await screen.findByText(/Hay ventas sin subir: contá también ese dinero/)).toBeVisible();
  fireEvent.changeText(screen.getByLabelText('Efectivo contado'), '50000');
  takeOut('2500.00');
  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  close();
  expect(await screen.findByText('El efectivo esperado cambió')).toBeVisible();
  // Looks for any sum with a thousands dot, such as 2.500. The typed count is the value of a field
  // and not a text, so it doesn't match.
  expect(screen.queryByText(/\d\.\d{3}/)).toBeNull();
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
  await act(() => new Promise((resolve) => setTimeout(resolve, 500)));
  close();
  // The unsent lunch of 9850 was counted with the rest but isn't in the books yet: 50000 - 9850 =
  // 40150.
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
      status: 'CLOSED',
      countedCash: '40150.00',
    }),
  );
});

it.each(['BLIND', 'STRICT'] as const)(
  'leads whoever may not close with a difference to somebody who may (%s)',
  async (cashCloseMode) => {
    // The refusal is written there, too.
    jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
    // This cashier lacks the right to close with a difference, which the permissions enforced
    // above make count.
    await shift.handOver('caja@boldo.test');
    shift.setBranch({ cashCloseMode });
    for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
    openSheet();
    // So small a count is sure to leave a difference, whichever way of counting applies.
    fireEvent.changeText(await screen.findByLabelText('Efectivo contado'), '100');
    fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
    await screen.findByText(/^Un encargado puede cerrarla desde "Supervisión de cajas"/);
    // No title or button may name somebody's till here: the cashier is told who can help, and the
    // till stays open.
    expect(screen.queryByText(/^Caja de/)).toBeNull();
    expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
  },
);

type Refund = 'PARTIALLY_REFUNDED' | 'REFUNDED';

/** What a colleague who may not see couriers' accounts closes, with a courier on the road. */
function deliverForCash(
  name: string,
  { offlineId = null, refund = 'PARTIALLY_REFUNDED' }: Partial<Payment & { refund: Refund }> = {},
) {
  // Turns an unpaid order into a delivery paid in cash on this till, and returns what the courier
  // collected. Each call takes the first order without payments, so a second call gets another
  // one.
  const { state } = shift.demo;
  const order = [...state.orders.values()].find(({ payments }) => payments.length === 0);
  if (!order) throw new Error('Every order is paid.');
  Object.assign(order, { diningMode: 'DELIVERY', sessionId: SAMPLE_TILL, status: 'COMPLETED' });
  const amount = Number(totalsOf(order).total).toFixed(2);
  // The later spreads override the plain payment. Either the whole amount has been refunded or
  // 1500 of it, and the tip of 500 is also what one test below finds this order by.
  order.payments.push({
    ...PLAIN_PAYMENT,
    ...{ id: newId(), posOrderId: order.id, sessionId: SAMPLE_TILL, offlineId, amount },
    ...{ paymentMethodId: paymentMethodId('Efectivo'), tip: '500.00' },
    ...{ refundedAmount: refund === 'REFUNDED' ? amount : '1500.00', status: refund },
    createdAt: order.createdAt,
  });
  // Any delivery that has a courier serves as the pattern; its id, order and courier are replaced
  // below.
  const delivery = [...state.deliveries.values()].find(({ courierId: id }) => id);
  if (!delivery) throw new Error('Nobody delivers.');
  const ownTrip = { id: newId(), posOrderId: order.id, courierId: courierId(name) };
  // What was given back since came out of a drawer, or went by transfer.
  const cash = Number(amount) + 500;
  // The refund isn't deducted: for an order of 9900 the courier collected 9900 + 500, stored as
  // "10400.00", even if all was given back later.
  state.deliveries.set(ownTrip.id, { ...delivery, ...ownTrip, cashCollected: cash.toFixed(2) });
  return cash;
}

/** What the service tells late moves the rest of the sheet, which takes no taps for that moment. */
const untilSettled = () => act(() => new Promise((resolve) => setTimeout(resolve, 500)));

it('counts what couriers still have as the till’s cash, as far as they have it', async () => {
  await shift.handOver('caja@boldo.test');
  const cash = deliverForCash('Rosa Inostroza');
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  // Cash still on the road has a field per courier, since this cashier can't see their accounts
  // and has to say how much is outstanding.
  const carried = await screen.findByLabelText('Todavía tiene Rosa Inostroza');
  expect(screen.getByText(/no entregaron: se suma a lo que cuentes/)).toBeVisible();
  // Reads the field anew at each call, and takes out the thousands dots: "57.000" becomes 57000.
  const counted = () => screen.getByLabelText('Efectivo contado').props.value.replaceAll('.', '');
  const whole = Number(counted());
  const close = screen.getByRole('button', { name: 'Cerrar caja' });
  // One peso more than the courier collected can't be outstanding, so the button is locked.
  fireEvent.changeText(carried, String(cash + 1));
  expect(close).toBeDisabled();
  // The rest is in the drawer already.
  fireEvent.changeText(carried, String(cash - 2000));
  // The suggested count drops by what is still carried. With 57000 in all and 10400 collected,
  // 8400 are outstanding and 48600 should be in the drawer.
  expect(Number(counted())).toBe(whole - cash + 2000);
  await untilSettled();
  fireEvent.press(close);
  // Count and carried cash together reach what is expected, so the difference is zero. The notes
  // name the courier and mark the sum as unchecked.
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
      status: 'CLOSED',
      difference: '0.00',
      closingNotes: expect.stringMatching(/sin comprobar, .*repartidores: Rosa Inostroza \$/),
    }),
  );
});

it('takes nobody’s word for what couriers have where the till can close without it', async () => {
  // A supervisor may close with a difference, so what the courier is said to have isn't added to
  // the count but stays missing.
  await shift.handOver('encargada@boldo.test');
  const cash = deliverForCash('Rosa Inostroza');
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  fireEvent.changeText(await screen.findByLabelText('Todavía tiene Rosa Inostroza'), String(cash));
  expect(screen.getByText(`Faltante de ${formatCLP(cash)}`)).toBeVisible();
  expect(screen.getByText(/no entregaron: falta en esta caja/)).toBeVisible();
  // The sheet names whose till it is, because somebody else is closing it; the notes in turn begin
  // with who did.
  expect(screen.getByText('Caja de Matías Soto')).toBeVisible();
  await untilSettled();
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  // The whole sum becomes the shortage: 10400 with a courier gives a difference of "-10400.00".
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
      status: 'CLOSED',
      difference: (-cash).toFixed(2),
      closingNotes: expect.stringMatching(/^La cerró Daniela Cárcamo · .*sin comprobar/),
    }),
  );
});

it('leaves out what was paid at a till for an order that a courier delivered', async () => {
  await shift.handOver('caja@boldo.test');
  deliverForCash('Rosa Inostroza');
  // The payment's offlineId is all that sets this delivery apart from the one before, and it is
  // enough to keep the courier off the sheet.
  deliverForCash('Javiera Muñoz', { offlineId: 'charged at the counter' });
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  await screen.findByLabelText('Todavía tiene Rosa Inostroza');
  expect(screen.queryByLabelText('Todavía tiene Javiera Muñoz')).toBeNull();
});

it.each([
  ['this device handed it over', false],
  ['another device did, and the service names the till of a payment', true],
])(
  'leaves a courier’s cash with the till that it was booked on, though another one has its order: %s',
  async (_who, paymentsNameTheirTill) => {
    const { demo } = shift;
    shift.setBranch({ allowMultipleOpenSessions: true });
    // Both settings belong to the demo service: refunded money is owed again, and payments may or
    // may not tell which till they were booked on.
    Object.assign(demo.settings, { refundsAreOwedAgain: true, paymentsNameTheirTill });
    const others = { id: 'others', userId: memberId('encargada@boldo.test') };
    const place = { tenantId: RESTAURANT, locationId: BRANCHES.center };
    openTill(demo, { ...others, ...place });
    // At a fair, many are at work.
    const userId = memberId('duena@boldo.test');
    // Goes through the letters of the string and opens five more tills, with the ids a to e.
    for (const id of 'abcde') openTill(demo, { ...place, id, userId });
    const cash = deliverForCash('Rosa Inostroza', { refund: 'REFUNDED' });
    // Finds the order that deliverForCash picked, by the tip it always adds.
    const order = [...demo.state.orders.values()].find(
      ({ payments }) => payments[0]?.tip === '500.00',
    );
    for (const one of demo.state.orders.values()) one.status = 'COMPLETED';
    // Its customer owes it again, and the till can't close with it.
    Object.assign(order ?? {}, { status: 'READY' });
    // All that was paid is due again, so the order is an open account that has to go to another
    // till.
    Object.assign(order?.payments[0] ?? {}, { dueAgain: order?.payments[0]?.amount });
    // Moved directly in the records, this device has no trace of the handover and depends on the
    // till named by the payment. Otherwise the sheet itself hands the account over.
    if (paymentsNameTheirTill) {
      Object.assign(order ?? {}, { sessionId: others.id });
    } else {
      openSheet();
      await screen.findByLabelText('Todavía tiene Rosa Inostroza');
      await untilSettled();
      fireEvent.press(await screen.findByRole('button', { name: /^Traspasar/ }));
      await untilSettled();
      fireEvent.press(await screen.findByRole('button', { name: 'Caja de Daniela Cárcamo' }));
      // The order has to be at the other till before anything is asked, or the checks below would
      // describe the state before the handover.
      await waitFor(() => expect(order?.sessionId).toBe(others.id));
    }
    // Nothing read before the handover may answer the questions below.
    queryClient.clear();
    // Gives what the courier has for one till, or 0 where the courier isn't in the answer. The
    // second argument says whether the reader may see couriers' accounts.
    const cashOf = async (id: string, seesAccounts: boolean) => {
      const till = { id, locationId: BRANCHES.center, openedAt: '2026-01-01T00:00:00.000Z' };
      const carried = await queryClient.fetchQuery(courierCashQuery(till, seesAccounts));
      return carried.find(({ name }) => name === 'Rosa Inostroza')?.cash ?? 0;
    };
    // The cash was booked on the first till and stays there, though the order now belongs to the
    // other one, which must get none of it.
    expect(await cashOf(SAMPLE_TILL, true)).toBe(cash);
    expect(await cashOf(others.id, true)).toBe(0);
    // A cashier who may not see accounts closes the same.
    if (!paymentsNameTheirTill) expect(await cashOf(SAMPLE_TILL, false)).toBe(cash);
    expect(await cashOf(others.id, false)).toBe(0);
  },
);

it.each([
  ['is refused to them', { answer: { status: 403 } }],
  ['never comes', { lose: 'silence' }],
] as const)(
  'names the cash of couriers to cashiers where the list of tills %s',
  async (_how, fault) => {
    await shift.handOver('caja@boldo.test');
    deliverForCash('Rosa Inostroza');
    shift.demo.switches.add({ path: 'pos-sessions', times: 9, ...fault });
    openSheet();
    // A list that never comes has to be given up first, which can outlast the library's usual wait
    // of one second.
    const carried = () =>
      screen.findByLabelText('Todavía tiene Rosa Inostroza', {}, { timeout: 4000 });
    expect(await carried()).toBeVisible();
  },
);

it('keeps its fields under the hands that type while it reads again what had failed', async () => {
  deliverForCash('Rosa Inostroza');
  shift.demo.switches.add({ path: 'couriers', answer: { status: 500 } });
  openSheet();
  // Keeps the element itself and not a query, so the last check can tell whether this very field
  // survived.
  const counted = await screen.findByLabelText('Efectivo contado');
  fireEvent.press(await screen.findByRole('button', { name: 'Reintentar' }));
  await screen.findByLabelText('Todavía tiene Rosa Inostroza');
  // A field that had been mounted anew would look the same, but this old element would be gone,
  // and with it the keyboard and the cursor.
  expect(counted).toBeOnTheScreen();
});

it('closes no till by what a courier has handed over since it was shown', async () => {
  deliverForCash('Rosa Inostroza');
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  openSheet();
  await screen.findByLabelText('Todavía tiene Rosa Inostroza');
  await untilSettled();
  const account = `delivery-assignments/couriers/${courierId('Rosa Inostroza')}`;
  // Goes past the sheet and its cache, so the sheet still shows the courier's cash as outstanding
  // when the button is pressed.
  await apiClient.post(`${account}/settle`, { json: {} });
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  expect(await screen.findByText('El efectivo esperado cambió')).toBeVisible();
  expect(shift.demo.state.tills.get(SAMPLE_TILL)?.status).toBe('OPEN');
});

it.each([
  ['whoever may see their accounts', 'duena@boldo.test', 'tienen'],
  ['others', 'caja@boldo.test', 'cobraron'],
])('names the cash of couriers to %s before anybody closes the till', async (_who, user, verb) => {
  await shift.handOver(user);
  // The second payment was refunded in full and counts all the same, as deliverForCash returns
  // what was collected. The line shows the two sums added up.
  const cash =
    deliverForCash('Rosa Inostroza') + deliverForCash('Javiera Muñoz', { refund: 'REFUNDED' });
  render(<CourierCashLine session={ownTill} />, { wrapper: shift.wrapper });
  await screen.findByText(`Incluye ${formatCLP(cash)} que ${verb} los repartidores`);
});

it('leads to an account that nobody has to pay, as after guests who left before they ordered', async () => {
  // Keeps the press from leaving the page and records where it would have led.
  const navigate = jest.spyOn(router, 'navigate').mockImplementation(() => undefined);
  const [account, ...others] = shift.demo.state.orders.values();
  for (const order of others) order.status = 'COMPLETED';
  // Nothing was ordered or paid, so nothing is owed, yet a pending order on this till still shows
  // up as an account.
  const emptied = { sessionId: SAMPLE_TILL, status: 'PENDING', items: [], payments: [] } as const;
  Object.assign(account ?? {}, { ...emptied, tableId: tableId('1') });
  openSheet();
  const show = await screen.findByRole('button', { name: 'Ver orden' });
  expect(screen.getByText(/Si siguen en la mesa, tomales el pedido/)).toBeVisible();
  await untilSettled();
  fireEvent.press(show);
  const page = { pathname: '/orders/[id]', params: { id: account?.id } };
  expect(navigate).toHaveBeenCalledWith(page);
});

it('names the money for an account of another till that nobody knows to have arrived', async () => {
  const [account, ...others] = shift.demo.state.orders.values();
  if (!account) throw new Error('Nobody has an account.');
  for (const order of others) order.status = 'COMPLETED';
  // The account belongs to another till and so doesn't hold this one back; only the money taken
  // for it concerns this drawer.
  Object.assign(account, { sessionId: 'another', status: 'PENDING', payments: [] });
  const takenBy = { id: memberId('caja@boldo.test'), name: 'Matías', tillId: SAMPLE_TILL };
  const cash = { paymentMethodId: paymentMethodId('Efectivo'), amount: 2000, offlineId: 'lost' };
  // Notes 2000 in cash that was sent for this till and never answered, so nobody can tell whether
  // the service booked it.
  noteUnheardPayment(account.id, unheardFrom(cash, takenBy, account.id));
  openSheet();
  // The dollar sign and the dot are escaped to be taken literally. The button reads like "#12 … ·
  // $2.000".
  const show = { name: new RegExp(`^#${account.orderNumber}.* · \\$2\\.000$`) };
  expect(await screen.findByRole('button', show)).toBeVisible();
  await untilSettled();
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)?.closingNotes).toMatch(
      /^Sin respuesta: \$2\.000/,
    ),
  );
  // Takes the note back, so that the tests below don't find money without an answer.
  noteUnheardPayment(account.id, null);
});

it('hands the accounts over by name, with the till that both shifts share', async () => {
  const [account, ...others] = shift.demo.state.orders.values();
  if (!account) throw new Error('Nobody is here.');
  for (const order of others) order.status = 'COMPLETED';
  const open = { sessionId: SAMPLE_TILL, status: 'PENDING', payments: [] } as const;
  Object.assign(account, { ...open, tableId: tableId('1'), orderName: 'Pancho' });
  // A part is paid already, so the line must show the rest: an account of 9900 is listed with
  // $8.900.
  receive(shift.demo, account, 'Efectivo', '1000.00');
  openSheet();
  const owed = formatCLP(Number(totalsOf(account).total) - 1000);
  await screen.findByText(`#${account.orderNumber} · Mesa 1 · Pancho · ${owed}`);
  expect(await screen.findByText(/El próximo turno sigue con esta misma caja/)).toBeVisible();
});

it('sends a supervisor to the branch where the accounts of a till can be charged', async () => {
  // The till belongs to the centre, so choosing another branch puts its accounts out of reach for
  // charging.
  useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach);
  openSheet();
  expect(await screen.findByText(/^Son de otra sucursal: cambiá a esa/)).toBeVisible();
  expect(screen.getAllByRole('button', { name: 'Ver orden' })).not.toHaveLength(0);
  // The accounts can still be looked at, but neither charging nor handing over is offered from
  // this branch.
  expect(screen.queryByText(/^Cobrar|^Traspasar|Ir a Tickets/) === null).toBe(true);
});

it('says how accounts get to the next till where nobody has opened one yet', async () => {
  shift.setBranch({ allowMultipleOpenSessions: true });
  // Several tills are allowed, but only this one stays open, so there is nowhere yet to hand an
  // account to.
  for (const till of shift.demo.state.tills.values()) {
    if (till.id !== SAMPLE_TILL) till.status = 'CLOSED';
  }
  openSheet();
  expect(await screen.findByText(/^Cobralas en Tickets\. Para traspasarlas, antes/)).toBeVisible();
});

it('says why an account stays, and no longer offers the till that has closed meanwhile', async () => {
  // The refusal is written there, too.
  jest.spyOn(console, 'error').mockImplementationOnce(() => undefined);
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const { tills, orders } = shift.demo.state;
  const sample = tills.get(SAMPLE_TILL);
  if (!sample) throw new Error('No till is open.');
  // A copy with its own id, so closing it later leaves the sample till open. Its user isn't a
  // known member, which is why the button below shows the first four letters of the id, "othe".
  const other = { ...sample, id: 'other', userId: 'somebody' };
  tills.set(other.id, other);
  openSheet();
  const [first] = await screen.findAllByLabelText('Traspasar esta cuenta a otra caja');
  await untilSettled();
  if (first) fireEvent.press(first);
  // Closes the till after it has been offered and before it is chosen. The Map holds this same
  // object, so the service sees the change at once.
  other.status = 'CLOSED';
  fireEvent.press(screen.getByRole('button', { name: 'Caja #othe' }));
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Caja destino inválida' }]));
  // The refusal also has to withdraw the offer, or the cashier would go on choosing a till that
  // can't take the account.
  await waitFor(() =>
    expect(screen.queryByText(/Traspasar|Pasar esta cuenta/) === null).toBe(true),
  );
  expect([...orders.values()].some(({ sessionId }) => sessionId === other.id)).toBe(false);
});

it('takes an emptied field for an empty drawer, and says what becomes of the cart', async () => {
  shift.setBranch({ allowMultipleOpenSessions: true });
  useSessionStore.getState().setActiveSession(ownTill);
  openSheet();
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  expect(screen.queryByText(/se perderá al cerrar/)).toBeNull();
  // An empty field counts as 0, so all of the expected cash is missing.
  fireEvent.changeText(screen.getByLabelText('Efectivo contado'), '');
  expect(screen.getByText(/^Faltante de/)).toBeVisible();
  // Nothing is lost of an order that nobody has begun.
  act(() => useActiveOrderStore.getState().openAtTable(tableId('4'), '4'));
  expect(screen.queryByText(/se perderá al cerrar/)).toBeNull();
  // One line in the cart is enough for the warning, which the table alone did not bring up.
  act(() => {
    const line = { productId: 'coffee', variantId: null, name: 'Café', unitPrice: '1800.00' };
    const { addItem } = useActiveOrderStore.getState();
    addItem({ ...line, quantity: 1, options: [], notes: null, modifierFreeQuota: {} });
  });
  expect(screen.getByText(/se perderá al cerrar/)).toBeVisible();
  // A colleague will sell theirs at another till.
  act(() => useActiveOrderStore.setState({ filledBy: { id: 'luis', name: 'Luis Vera' } }));
  await waitFor(() => expect(screen.queryByText(/se perderá al cerrar/)).toBeNull());
  // The cart's store outlives the rendered sheet, so it is emptied for the next test.
  act(useActiveOrderStore.getState().clearOrder);
});

it('suggests an empty drawer where more was paid out than came in', async () => {
  // More than the till ever held, so the expected cash goes below zero. From 50000 it would be
  // -950000, and an empty drawer then shows a surplus of 950000.
  takeOut('1000000.00');
  openSheet();
  expect(await screen.findByText(/^Sobrante de/)).toBeVisible();
  expect(screen.getByLabelText('Efectivo contado').props.value).toBe('');
});

it('expects the cash of unsent sales in this drawer, and leaves it out of the books until they arrive', async () => {
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  await queueSale('lunch');
  // Neither this sale nor the next may be counted: one wasn't paid in cash, the other was made at
  // a colleague's till. Just the lunch of 9850 remains.
  await queueSale('coffee', { isCash: false });
  await queueSale('dinner', { sessionId: 'till of a colleague' });
  // Cash that came over from the previous till gets its own sentence in the notes and stays out of
  // the 9850.
  noteMovedCash(SAMPLE_TILL, 8900);
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  // The till that took it has closed, and nobody had opened this one.
  discardedCash.add(7000);
  // add returns a function that takes the sum back, and it is called at once: the notes tell of
  // 7000 and not of 7500.
  discardedCash.add(500)();
  useSessionStore.getState().setActiveSession(ownTill);
  // Added while this till is the active one, as are the fees below, so both appear in its closing
  // notes.
  loadedOntoCards.add(20_000);
  feesApart.add(30_000);
  openSheet();
  expect(await screen.findByText('Incluye $9.850 de ventas sin subir')).toBeVisible();
  fireEvent.changeText(screen.getByLabelText('Notas de cierre (opcional)'), 'Sin internet');
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  // Takes out one thousands dot, which is enough for sums below a million.
  const inDrawer = Number(screen.getByLabelText('Efectivo contado').props.value.replace('.', ''));
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  // The drawer holds the unsent cash but the books leave it out: 59850 in the drawer would be
  // recorded as 50000.00, with no difference. The notes keep a fixed order, beginning with what
  // the cashier typed.
  await waitFor(() =>
    expect(shift.demo.state.tills.get(SAMPLE_TILL)).toMatchObject({
      status: 'CLOSED',
      countedCash: (inDrawer - 9850).toFixed(2),
      difference: '0.00',
      closingNotes: expect.stringMatching(
        /^Sin internet · Había .* con \$9\.850 de ventas sin subir.* · \$8\.900 .* la caja anterior.* · Se descartaron .* \$7\.000.* · Se cargaron \$20\.000 a gift cards.* · Se registraron \$30\.000 de reservas/,
      ),
    }),
  );
  // What the books left out has to be set apart, so that it can be counted in the till where the
  // sales arrive.
  await waitFor(() => expect(toasts.at(-1)?.title).toBe('Apartá $9.850 del cajón'));
});

it.each([
  ['la caja que esté abierta', false],
  ['la próxima caja de quien las cobró', true],
])('sends the cash of unsent sales to %s', async (till, allowMultipleOpenSessions) => {
  // This setting decides the advice: with one shared till the cash goes to whichever is open, with
  // several to the next till of whoever took it.
  shift.setBranch({ allowMultipleOpenSessions });
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
  await queueSale('lunch');
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  openSheet();
  expect(await screen.findByText('La caja cuadra')).toBeVisible();
  await untilSettled();
  fireEvent.press(screen.getByRole('button', { name: 'Cerrar caja' }));
  await waitFor(() => expect(toasts.at(-1)?.description).toContain(`se suman a ${till}:`));
});
