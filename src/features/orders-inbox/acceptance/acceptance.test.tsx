/*
 * Drives the acceptance hook and its PIN sheet against the demo server of a test shift. Inbox
 * hands the hook's result out to the tests, which start acceptances through it and then compare
 * the server's orders and print jobs with the toasts that were shown. Switches replace or lose
 * single answers on the way. Every test has its own shift, so changes to settings, clock or orders
 * do not reach the next one.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { addException } from '#demo/flows/teamAccess';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { printerId } from '#demo/seed/printers';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { OnlineOrderApprovalSheet } from './OnlineOrderApprovalSheet';
import { useOnlineOrderAcceptance } from './useOnlineOrderAcceptance';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
/**
 * Renewed at each render of Inbox. Read it afresh after waiting, since a copy would keep the
 * acceptingIds of an earlier render.
 */
let acceptance: ReturnType<typeof useOnlineOrderAcceptance>;

beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  toasts = [];
  // What becomes of the kitchen's tickets is told in its own time.
  const isOfTicket = ({ title }: AddToastOptions) => title.includes('comanda');
  // Toasts are kept in the order they came, and the new length serves as id: the first gets "1".
  // Those about kitchen tickets are dropped, as their timing would make the exact lists of titles
  // below unreliable.
  setToastAdapter({ add: (toast) => (isOfTicket(toast) ? '' : String(toasts.push(toast))) });
  printKitchenTicketsAt(printerId('Cocina'));
});
afterEach(async () => {
  // Or what the kitchen still has to get would be sent again and again.
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

function Inbox() {
  acceptance = useOnlineOrderAcceptance();
  return <OnlineOrderApprovalSheet acceptance={acceptance} />;
}

const open = () =>
  render(
    <PhoneFrame>
      <Inbox />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

/**
 * The tests count on two orders at the start, in a fixed order: results such as [true, false]
 * speak of the first and the second.
 */
const orders = () => [...shift.demo.state.onlineOrders.values()];
/**
 * Starts all acceptances in the same act, without waiting for one before the next, so that they
 * have to queue up. The promise settles when the last of them is through.
 */
function startAll() {
  let turns: Promise<void>[] = [];
  act(() => {
    turns = orders().map(({ id }) => acceptance.accept(id));
  });
  return Promise.all(turns);
}
const areSold = () => orders().map((order) => order.convertedToPosOrderId !== null);
const isIdle = () => waitFor(() => expect(acceptance.acceptingIds).toEqual([]));
const titles = () => toasts.map(({ title }) => title);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

const printKitchenTicketsAt = (defaultKitchenPrinterId: string | null) =>
  Object.assign(shift.demo.state.branches.get(BRANCHES.center)?.settings ?? {}, {
    defaultKitchenPrinterId,
  });

/**
 * Sets the mode for online and for QR orders, so that it holds whichever kind comes first, and
 * denies the cashier the permission to approve.
 */
function needManager() {
  const { branches, members } = shift.demo.state;
  const settings = branches.get(BRANCHES.center)?.settings ?? {};
  const mode = 'MANUAL_MANAGER';
  Object.assign(settings, { onlineOrderConfirmMode: mode, qrConfirmMode: mode });
  const cashier = found(members.get(memberId('caja@boldo.test')), 'the cashier');
  addException(shift.demo.state, cashier, { permission: 'ONLINE_ORDER_APPROVE', granted: false });
}

it('asks for the PIN of one order at a time, and names it', async () => {
  needManager();
  open();
  const [first, second] = orders();
  // Not awaited: these promises stay open until each PIN is given or cancelled, which happens
  // further down.
  void startAll();
  expect(acceptance.acceptingIds).toHaveLength(2);

  await screen.findByText(new RegExp(`^#${first?.shortCode} · `));
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  for (const digit of '8642') press(digit);
  press('Autorizar');
  await screen.findByText(new RegExp(`^#${second?.shortCode} · `));
  // By the time the second order is named, the first is sold already. Cancelling the second must
  // neither sell it nor add a toast.
  expect(areSold()).toEqual([true, false]);
  expect(titles()).toEqual(['Pedido aceptado']);

  fireEvent.press(await screen.findByRole('button', { name: 'Cancelar' }));
  await isIdle();
  expect(areSold()).toEqual([true, false]);
  expect(titles()).toEqual(['Pedido aceptado']);
});

it('says what a PIN could not help with', async () => {
  needManager();
  open();
  act(() => void acceptance.accept(orders()[0]?.id ?? ''));
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  for (const digit of '9999') press(digit);
  press('Autorizar');
  await screen.findByText('No se pudo autorizar. Verifica el PIN y vuelve a intentar.');
  // The four wrong digits are still in the field after the refusal and have to be erased one by
  // one.
  for (let digit = 0; digit < 4; digit++) press('Borrar');
  for (const digit of '8642') press(digit);
  // Now the PIN is right and the conversion itself is refused. The reason has to be shown, not the
  // text for a wrong PIN again.
  shift.demo.switches.add({
    path: 'online-orders/*/convert',
    answer: { status: 409, body: { errorCode: 'NO_OPEN_SESSION' } },
  });
  press('Autorizar');
  await screen.findByText(/^No hay caja abierta/);
});

it('goes on with the next order after a refusal, and after the screen has closed', async () => {
  const { unmount } = open();
  const [first] = orders();
  // Cancelled on the server only after the app was opened. The refusal of this order must not hold
  // up the one behind it.
  Object.assign(first ?? {}, { status: 'CANCELLED' });
  const all = startAll();
  unmount();
  await all;
  expect(areSold()).toEqual([false, true]);
  expect(titles()).toEqual(['No se puede tomar', 'Pedido aceptado']);
});

it('finishes at its branch before the app moves to another', async () => {
  open();
  const all = startAll();
  await act(() => Promise.all([changeBranch(BRANCHES.beach), all]));
  expect(areSold()).toEqual([true, true]);
  // Two orders with a claim and a convert each make four writes. All must carry the branch they
  // were begun at, although the change of branch was asked for at the same moment.
  const writes = shift.demo.switches.received.filter(({ path }) => /(claim|convert)$/.test(path));
  expect(writes.map(({ headers }) => headers['x-branch-id'])).toEqual(
    Array(4).fill(BRANCHES.center),
  );
});

it('can accept a paid order until a day after its promised time, and then speaks of the money', async () => {
  const { demo } = shift;
  // Reads the constant declared on the next line, which works because it is first called after
  // that.
  const hours = (count: number) => new Date(now + count * 3_600_000);
  const now = demo.clock.now().getTime();
  const promised = { scheduledAt: hours(72).toISOString(), paymentStatus: 'PAID' } as const;
  const [first, second] = [1, 2].map(() =>
    placeOnlineOrder(demo, { ...promised, items: [{ product: 'Barros Luco' }] }),
  );
  open();
  demo.clock.set(hours(72));
  await act(() => acceptance.accept(first?.id ?? ''));
  // The promised time is hour 72, so a day later is hour 96. Hour 97 is past it, while the first
  // order was accepted at hour 72.
  demo.clock.set(hours(97));
  await act(() => acceptance.accept(second?.id ?? ''));
  expect(titles()).toEqual(['Pedido aceptado', 'Pedido vencido']);
  expect(toasts[1]?.description).toContain('devolverle la plata');
});

it('tells when a PIN is missing and nobody is there to be asked', async () => {
  needManager();
  const { unmount } = open();
  const all = startAll();
  // With the sheet gone no PIN can be entered. Both acceptances must still come to an end, each
  // with its own toast, or the wait below would never finish.
  unmount();
  await all;
  expect(areSold()).toEqual([false, false]);
  expect(titles()).toEqual(['Quedaron pedidos sin aceptar', 'Quedaron pedidos sin aceptar']);
});

it('accepts once, whatever was lost on the way', async () => {
  open();
  const [{ id } = { id: '' }] = orders();
  // The conversion goes through but its answer is lost, and the look at the order afterwards fails
  // too. So the app cannot know of the sale, and the second press has to find it instead of making
  // another.
  shift.demo.switches.add({ path: 'online-orders/*/convert', lose: 'answer' });
  shift.demo.switches.add({ method: 'GET', path: `online-orders/${id}`, lose: 'request' });
  await act(() => acceptance.accept(id));
  expect(titles()).toEqual(['No llegó la respuesta']);
  await act(() => acceptance.accept(id));
  expect(titles()).toEqual(['No llegó la respuesta', 'Pedido aceptado']);
  expect(areSold()).toEqual([true, false]);
});

it.each([
  ['the server', 'Cocina'],
  ['this device, where the branch has set no kitchen printer', null],
])('%s sends the kitchen one ticket for each order', async (_who, printer) => {
  printKitchenTicketsAt(printer && printerId(printer));
  open();
  await startAll();
  const tickets = () => [...shift.demo.state.printJobs.values()].map(({ orderId }) => orderId);
  const sales = orders().map((order) => order.convertedToPosOrderId);
  // Both lists are sorted, as tickets may come out in another order than the sales. A second
  // ticket for an order would make the list longer and fail. The wait is needed because printing
  // goes on after the acceptance has been answered.
  await waitFor(() => expect(tickets().sort()).toEqual(sales.sort()));
});
