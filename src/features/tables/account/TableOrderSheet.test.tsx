/*
 * Plays the sheet of a table against a demo service and checks both what people read and what the
 * service has booked. Before each test two orders are seated at one table; a test then opens the
 * sheet, goes on to the one payment and presses charge. Switches on the demo service lose, delay
 * or replace answers, and their "when" callback also serves to change the world at the very moment
 * of a request. Expected sums come from the records of the demo, mostly read before the charge,
 * since a paid order owes nothing.
 */
import { stumbleAfter } from '#tests/stumbleAfter';
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { newId } from '#demo/engine/ids';
import { found } from '#demo/engine/refusal';
import { placeOnlineOrder } from '#demo/flows/guests';
import { seatOrder } from '#demo/flows/orderBook';
import { balanceOf, totalsOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { memberId } from '#demo/seed/people';
import { reservationId } from '#demo/seed/reservations';
import { orderAt as takeOrder } from '#demo/seed/staff';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague as payElsewhere } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { finishLook } from '@/core/writes/lookLater';
import type { PosOrder } from '@/domain/orders/types';
import { PaidDeposits } from '@/domain/room/reservations/PaidDeposits';
import { useOpenOrdersByTable, useTables } from '@/domain/room/tables/tableQueries';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import { noteUnheardPayment } from '@/domain/sales/payments/unheardPayments';
import { noteUnheardCharge } from '@/domain/sales/payments/unheardTables';
import { ChargeOrderSheet } from '@/features/checkout/charge-order/ChargeOrderSheet';
import { TableOrderLines } from './TableOrderLines';
import { TableOrderSheet } from './TableOrderSheet';
// Waits for nothing when the sheet opens.
import '@/features/checkout/charge-order/ChargeOrderSteps';

// Without a player, no test depends on the sound of a device.
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

/**
 * Set anew before each test. Helpers and callbacks read these variables when they run, so they see
 * the orders of the present test.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;
/** Two parties share a table. */
let first: Order;
let second: Order;
const onClose = jest.fn();
const toasts: AddToastOptions[] = [];
// The new length of the list serves as the id of the toast: "1" for the first, "2" for the second.
setToastAdapter({ add: (toast) => String(toasts.push(toast)) });

const TABLE = tableId('2');

beforeEach(async () => {
  onClose.mockClear();
  // Emptied in place, as the adapter was set once for the file and goes on writing to this same
  // list.
  toasts.length = 0;
  // A charge in doubt is remembered for its table beyond the life of a sheet. One left over from
  // the test before would be offered here as begun.
  noteUnheardCharge(TABLE, null);
  shift = await startTestShift();
  const all = [...shift.demo.state.orders.values()];
  first = orderAt(all, '2');
  second = orderAt(all, '4');
  // Seats the second party with the first by hand, so that the plain case is one table with two
  // orders.
  second.tableId = TABLE;
  // Shown and charged in the order in which they came.
  second.createdAt = new Date(Date.parse(first.createdAt) + 1000).toISOString();
  // Their notice comes at any moment after the others.
  printReceipts(false);
});
afterEach(() => shift.end());

function printReceipts(autoprintReceiptOnPayment: boolean) {
  shift.setBranch({ autoprintReceiptOnPayment });
}

/** The second party sits at a table of its own, which was pushed to the first. */
function joinTables() {
  // Takes back the shared seat from the setup and links the tables instead. The settlement then
  // sends a request for each of the two tables, so a test can let one succeed and the other fail.
  second.tableId = tableId('4');
  const table = shift.demo.state.tables.get(second.tableId);
  if (table) table.mergedIntoTableId = TABLE;
}

/**
 * Throws instead of returning nothing, so a changed seed stops a test here and not at some later
 * comparison.
 */
function orderAt(orders: Order[], code: string) {
  const order = orders.find((one) => one.tableId === tableId(code));
  if (!order) throw new Error(`Nobody sits at ${code}.`);
  return order;
}

/** The floor, as far as this sheet needs it. */
function Floor() {
  const { data: tables = [], refetch } = useTables();
  const { byTableList } = useOpenOrdersByTable();
  const [isOpen, setOpen] = useState(true);
  const openOrders = byTableList.get(TABLE);
  const [isReady, setReady] = useState(false);
  // Latches on the first list of orders. Once the last order is paid the table has no list any
  // more, and the sheet must stay drawn with an empty one to show how it ends.
  if (openOrders && !isReady) setReady(true);
  if (!isOpen || !isReady) return null;
  return (
    <TableOrderSheet
      table={tables.find(({ id }) => id === TABLE)}
      joined={tables.filter(({ mergedIntoTableId }) => mergedIntoTableId === TABLE)}
      openOrders={openOrders ?? []}
      onClose={() => {
        // Takes the sheet off the screen as the page would, while the mock counts how often
        // closing was asked for.
        setOpen(false);
        onClose();
      }}
      onChanged={() => void refetch()}
      onGoToTerminal={() => undefined}
    />
  );
}

/**
 * Throws when no button or more than one has that name, so a press cannot go to the wrong one
 * unnoticed.
 */
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

/** A sum that has just changed is there to be read first. */
async function pressOnceRead(name: string) {
  // A press on a disabled button does nothing, and the test would fail later for no visible
  // reason.
  await waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled());
  press(name);
}

async function openTable() {
  render(
    <PhoneFrame>
      <Floor />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  // The heading of the products shows that tables and orders have arrived and the sheet is drawn.
  await screen.findByText(/^Productos/);
}

/** Compares no element: what is printed of one at each look takes longer than the promotions. */
const isPricing = () => screen.queryByText('Buscando promociones…') !== null;
const promotionsKnown = () => waitFor(() => expect(isPricing()).toBe(false));

/**
 * Waits for the promotions at the end, as they can still change the total. A test that needs the
 * moment before they are known has to take these steps by itself.
 */
async function openSettlement(method = 'Débito') {
  press('Cobrar todo');
  fireEvent.press(await screen.findByRole('radio', { name: method }));
  await promotionsKnown();
}

/** Presses, and waits for what comes of it. */
async function charge() {
  // The name of the button carries the sum, so a pattern finds it whatever is due.
  press(/^Cobrar todo · /);
  // Tells that the attempt is over, not that it succeeded. It is also over when the button has
  // gone along with its sheet.
  const isBusy = () =>
    screen.queryByRole('button', { name: /^Cobrar todo · /, busy: true }) !== null;
  await waitFor(() => expect(isBusy()).toBe(false));
}

/**
 * Adds the balances from the records of the demo, so a wrong sum on the screen cannot confirm
 * itself. Read it before a charge if the old sum is needed.
 */
const dueOf = (...orders: Order[]) =>
  orders.reduce((sum, order) => sum + balanceOf(order).toNumber(), 0);
/**
 * Has one entry for each payment, with 0 where it carries no tip. An empty list therefore proves
 * that nothing was booked, and its length counts payments.
 */
const tipsOf = (...orders: Order[]) =>
  orders.flatMap(({ payments }) => payments.map(({ tip }) => Number(tip)));
const paidOf = ({ payments }: Order) =>
  formatCLP(payments.reduce((sum, { amount }) => sum + Number(amount), 0));
const lastToast = () => toasts.at(-1)?.title;

/**
 * Adds one dish of $5.900, which is the sum that some tests expect as still to be paid.
 */
async function orderMore(order: Order) {
  const dish = { productId: productId('Ave palta'), quantity: 1, unitPrice: '5900.00' };
  await act(() => apiClient.post(`pos-orders/${order.id}/modify`, { json: { addItems: [dish] } }));
}

/**
 * Goes through the service in its two steps. Between them a payment is begun but not complete, the
 * state that other tests build by leaving out the second step.
 */
async function payAsColleague(order: Order, method: string) {
  const path = `pos-orders/${order.id}/payments`;
  const payment = { paymentMethodId: paymentMethodId(method), amount: dueOf(order) };
  await act(async () => {
    const { id } = await apiClient
      .post(path, { json: { ...payment, offlineId: newId() } })
      .json<{ id: string }>();
    await apiClient.post(`${path}/${id}/complete`);
  });
}

/**
 * One pending part is enough to make an order count as divided. It covers 5000 whatever the order
 * comes to, and borrows the id of the order.
 */
function splitOrder({ id }: Order) {
  const part = { id, posOrderId: id, label: 'Ana', itemIds: [], total: '5000.00' };
  shift.demo.state.orderSplits.set(id, { ...part, status: 'PENDING' });
}

/** The connection breaks with the settlement, and stays away until the switches are cleared. */
async function chargeInOutage(lose: 'request' | 'answer') {
  // Turns true with the first POST and stays so. What the sheet reads before the charge still
  // arrives; from the charge on, its later looks are cut off as well.
  let isSent = false;
  const when = ({ method }: { method: string }) => {
    isSent ||= method === 'POST';
    return isSent;
  };
  shift.demo.switches.add({ path: '**', times: 100, lose, when });
  // Remembers how many notices there were, so that the check below concerns this charge alone:
  // while its fate is open, no toast may claim anything.
  const told = toasts.length;
  await charge();
  expect(screen.getByText(/^No se sabe si el cobro entró/)).toBeVisible();
  expect(toasts.slice(told)).toEqual([]);
  // The outage ends here, with the charge still in doubt. What the next press finds out is up to
  // the test.
  shift.demo.switches.clear();
}

it.each([
  ['the request', 'pos-orders/settle-table', 'one table'],
  ['the answer', 'pos-orders/settle-table', 'one table'],
  ['the answer', 'pos-orders/settle-table', 'joined tables'],
  // Nor can anybody look what came of it at first.
  ['the answer', 'pos-orders/**', 'one table'],
  ['the answer', 'pos-orders/**', 'joined tables'],
] as const)('is paid once, with its tip, when %s to %s is lost at %s', async (what, path, room) => {
  const lose = what === 'the answer' ? 'answer' : 'request';
  if (room === 'joined tables') joinTables();
  await openTable();
  await openSettlement();
  press('10%');
  // Taken before the first press, because paid orders owe 0. The tip is a tenth of both orders
  // together, rounded to whole pesos.
  const due = dueOf(first, second);
  const tip = Math.round(due / 10);
  let isSent = false;
  const when = ({ method }: { method: string }) => {
    isSent ||= method === 'POST';
    return isSent;
  };
  // Three faults against at most five presses: the loop outlasts the trouble, and ends early once
  // success is told.
  shift.demo.switches.add({ path, times: 3, lose, when });
  const isPaid = () => lastToast()?.startsWith('Cuenta de la mesa cobrada') ?? false;
  for (let time = 0; time < 5 && !isPaid(); time++) await charge();
  // Reads the sum behind the dot of each title: "… · $12.500" gives 12500, and a title without one
  // gives 0. Joined tables may be told in more than one notice, so the sums are added before they
  // are compared.
  const told = toasts.map(({ title }) => Number(title?.split(' · ')[1]?.replace(/\D/g, '') ?? 0));
  expect(told.reduce((sum, amount) => sum + amount, 0)).toBe(due + tip);
  expect(dueOf(first, second)).toBe(0);
  // The whole tip sits on one payment and the other has 0. Sorting leaves open which of the two
  // carries it.
  expect(tipsOf(first, second).sort()).toEqual([0, tip]);
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
});

it('what a guest of the table has paid on the web is not charged once more with the rest', async () => {
  shift.demo.settings.salesTellWebPayments = false;
  const items = [{ product: 'Barros Luco' }];
  // A guest's order from the web that is paid already. Converted, it becomes a third sale at the
  // table, beside the two that still owe.
  const web = placeOnlineOrder(shift.demo, {
    items,
    paymentStatus: 'PAID',
    channel: 'QR',
    table: '2',
  });
  const { id } = await apiClient.post(`online-orders/${web.id}/convert`).json<{ id: string }>();
  const paid = found(shift.demo.state.orders.get(id), 'the sale');
  await openTable();
  await openSettlement();
  press('10%');
  // Leaves out the order from the web, so the sums below fail if it is charged along with the
  // others.
  const due = dueOf(first, second);
  // The answer to the second order's payment gets lost.
  const path = `pos-orders/${second.id}/payments/*/complete`;
  shift.demo.switches.add({ path, times: 3, lose: 'answer' });
  // Ends as soon as the service has booked both, even if the answer to that never came. The notice
  // is awaited separately.
  for (let time = 0; time < 3 && dueOf(first, second) > 0; time++) await charge();
  await waitFor(() => expect(lastToast()).toMatch(/^Cuenta de la mesa cobrada/));
  expect(lastToast()).toContain(formatCLP(due + Math.round(due / 10)));
  // One payment for each of the two open orders, and none added to the sale that was paid on the
  // web.
  expect([first, second, paid].map(({ payments }) => payments.length)).toEqual([1, 1, 0]);
  expect(tipsOf(first, second).sort()).toEqual([0, Math.round(due / 10)]);
});

it.each(['on its own', 'with the whole table'])(
  'a party whose dishes came in another order, paid %s, leaves the table and its deposit to nobody else',
  async (way) => {
    const { state } = shift.demo;
    const party = found(state.reservations.get(reservationId('Valentina Herrera')), 'the party');
    const startAt = new Date().toISOString();
    const paidAhead = { depositAmount: '15000.00', depositChargedAt: startAt };
    // The party checks in at table 3, apart from the others, so that the order of its check-in can
    // be told by its table. Both that order and the one with the dishes move to the shared table
    // afterwards.
    Object.assign(party, { ...paidAhead, startAt, tableId: tableId('3') });
    await apiClient.post(`reservations/${party.id}/check-in`, { json: {} });
    const checkIn = orderAt([...state.orders.values()], '3');
    for (const order of [checkIn, second]) seatOrder(state, order, TABLE);
    party.tableId = TABLE;
    // Leaves the party alone at the table, so that paying its dishes settles everything there.
    seatOrder(state, first, null);
    second.createdAt = new Date().toISOString();

    await openTable();
    await screen.findByText(/^Es de la reserva de Valentina Herrera.*anotá el egreso/);
    if (way === 'on its own') {
      fireEvent.press(await screen.findByRole('button', { name: /^Cobrar \$/ }));
      fireEvent.press(await screen.findByRole('radio', { name: /^Débito/ }));
      await promotionsKnown();
      press(/^Cobrar · /);
      await screen.findByText(/^Orden cobrada por/);
      press('Listo');
    } else {
      await openSettlement();
      await screen.findByText(
        /^Abono pagado \$15\.000.* Para descontarlo, cobrá pedido por pedido/,
      );
      await charge();
    }
    // The order from the check-in has to be closed as well. Left open, it would keep the table
    // occupied and the sheet from closing.
    await waitFor(() => expect(checkIn.status).toBe('COMPLETED'));
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));

    // New guests at the same table, whose order must not be offered the deposit of the party
    // before them.
    const next = takeOrder(shift.demo, '2', [['Ave palta', 1]]);
    render(<PaidDeposits orders={[next as unknown as PosOrder]} />, { wrapper: shift.wrapper });
    // Waits until nothing is being read any more. Checked earlier, the missing name would prove
    // nothing.
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    expect(screen.queryByText(/Valentina/) === null).toBe(true);
  },
);

it.each([
  ['refuses', 409, { errorCode: 'TABLE_NO_OPEN_ORDERS' }],
  ['charges nothing more for', 200, { settled: [], total: 0 }],
])(
  'nobody gives back what is booked when the service %s a request that the system has repeated in an outage',
  async (_answer, status, body) => {
    await openTable();
    await openSettlement();
    // What a repeated request hears: the first one has paid both orders, so each is reported as
    // failed because it is paid.
    const failed = [first, second].map(({ id }) => ({ orderId: id, message: 'Ya está pagada.' }));
    shift.demo.switches.add({
      path: 'pos-orders/settle-table',
      lose: 'answer',
      answer: { status, body: { ...body, failed } },
    });
    // From the moment both are booked, further requests are lost, so the app can not look up what
    // came of the charge until the switches are cleared.
    const when = () => dueOf(first, second) === 0;
    shift.demo.switches.add({ path: '**', times: 100, lose: 'request', when });
    press(/^Cobrar todo · /);
    await screen.findByText(/^No se sabe si el cobro entró/);
    shift.demo.switches.clear();
    await charge();
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    // Told as a success. A message about a second payment would make people return money that was
    // received once.
    expect(lastToast()).toMatch(/^Cuenta de la mesa cobrada/);
  },
);

it('an order whose begun payment leaves no room for another says so, and the others are paid', async () => {
  shift.demo.settings.begunPaymentsCount = true;
  // Begun for the full balance of the first order and not completed, so a further payment would
  // exceed what that order can take.
  const payment = { paymentMethodId: paymentMethodId('Efectivo'), amount: dueOf(first) };
  const json = { ...payment, offlineId: newId() };
  await apiClient.post(`pos-orders/${first.id}/payments`, { json });
  await openTable();
  await openSettlement();
  await charge();
  expect(
    await screen.findByText(/· Tiene otro cobro a medias: cobrala por separado\.$/),
  ).toBeVisible();
  // The first order still owes its whole sum, and the second was charged regardless.
  expect([dueOf(first), dueOf(second)]).toEqual([payment.amount, 0]);
});

it('bills that are left to a manager while they are charged say so, and afterwards how they can be paid', async () => {
  await shift.handOver('caja@boldo.test');
  const { settings } = found(shift.demo.state.branches.get(first.locationId), 'a branch');
  await openTable();
  await openSettlement();
  // Lowers the limit while the request is under way, so the sheet could not know of it when the
  // button was pressed. Object.assign returns the settings, which makes the condition true.
  const when = () => Boolean(Object.assign(settings, { posCompleteApprovalThreshold: '1' }));
  shift.demo.switches.add({ path: 'pos-orders/settle-table', delayMs: 1, when });
  await charge();
  expect(await screen.findAllByText(/· Un encargado debe completar este cobro\.$/)).toHaveLength(2);
  expect(await screen.findByText(/^Desde \$1 cobra un encargado/)).toBeVisible();

  // Without the limit the orders still fail, now for another reason: the refused attempt has left
  // a begun payment on each of them.
  settings.posCompleteApprovalThreshold = null;
  await charge();
  expect(await screen.findAllByText(/· Tiene otro cobro a medias/)).toHaveLength(2);
});

describe.each(['one table', 'joined tables'])(
  'the service charges %s and then stumbles for a while',
  (room) => {
    const IN_DOUBT = /^No se sabe si el cobro entró\. Si ya pagaron, no les pidas otro pago/;
    // The payment lies above the sheet of the table and both have such a button. The last one
    // found belongs to the sheet in front.
    function close() {
      const [inFront] = screen.getAllByRole('button', { name: 'Cerrar' }).slice(-1);
      if (inFront) fireEvent.press(inFront);
    }
    const isSheetClosed = () =>
      waitFor(() => expect(screen.queryByText(/^Cobrar mesa/)).toBeNull());
    let due: string;

    beforeEach(async () => {
      if (room === 'joined tables') joinTables();
      // Formatted before any charge, as the balances of the records change with it.
      due = formatCLP(dueOf(first, second));
      await openTable();
      await openSettlement();
      stumbleAfter(shift.demo.switches, { path: 'pos-orders/settle-table' });
      await charge();
      expect(screen.getByText(IN_DOUBT)).toBeVisible();
      // A second press while the service still stumbles must neither book again nor claim an
      // outcome, so the doubt and the empty list of toasts are checked twice.
      await charge();
      expect(screen.getByText(IN_DOUBT)).toBeVisible();
      expect(toasts).toEqual([]);
    });

    async function expectPaidOnce() {
      await waitFor(() => expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${due}`));
      expect(toasts).toHaveLength(1);
      // Two orders, two payments: a repeated charge that was booked again would make it more.
      expect([...first.payments, ...second.payments]).toHaveLength(2);
      expect(dueOf(first, second)).toBe(0);
      await isSheetClosed();
    }

    it('until somebody presses again', async () => {
      shift.demo.switches.clear();
      await charge();
      await expectPaidOnce();
    });

    it('and whoever has closed its sheet presses again in another one', async () => {
      close();
      await isSheetClosed();
      await openSettlement();
      // The doubt outlives its sheet: the new one names the sum and the tender of the first
      // attempt.
      expect(screen.getByText(`Hay un cobro de ${due} en Débito que quedó a medias`)).toBeVisible();
      await charge();
      expect(screen.getByText(IN_DOUBT)).toBeVisible();
      shift.demo.switches.clear();
      await charge();
      await expectPaidOnce();
    });

    it('and whoever has left its sheet hears of it, and of no colleague', async () => {
      close();
      await isSheetClosed();
      shift.demo.switches.clear();
      // Runs the look that was put off for this table now, so the test need not wait for its time.
      await act(() => finishLook(`table ${TABLE}`));
      if (room === 'one table') {
        await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
        expect(lastToast()).toBe(`El cobro de la mesa 2 sí entró · ${due}`);
      } else {
        // With joined tables the trouble comes between the two requests: the first table has paid,
        // the second has not. What is told is thus the sum of the first order.
        expect(lastToast()).toBe(`Del cobro de la mesa 2 entraron ${paidOf(first)}`);
        await openSettlement();
        const rest = formatCLP(dueOf(second));
        expect(
          screen.getByText(`Hay un cobro de ${rest} en Débito que quedó a medias`),
        ).toBeVisible();
        expect(toasts).toHaveLength(1);
        await pressOnceRead(`Cobrar todo · ${rest}`);
        await waitFor(() => expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${rest}`));
      }
      // One notice closes the matter at one table. With joined tables the second one comes from
      // charging the rest, and neither speaks of a colleague.
      expect(toasts).toHaveLength(room === 'one table' ? 1 : 2);
    });

    it('and the next guests still have to pay', async () => {
      close();
      await isSheetClosed();
      shift.demo.switches.clear();
      // Two more orders, of one and two portions, taken without a table first and then seated
      // where the old charge is still in doubt.
      const theirs = [1, 2].map((portions) => {
        const order = takeOrder(shift.demo, null, [['Ave palta', portions]]);
        seatOrder(shift.demo.state, order, TABLE);
        return order;
      });
      await act(() => queryClient.invalidateQueries());
      await openSettlement();
      const isOver = room === 'one table';
      expect(lastToast()).toContain(
        isOver ? `El cobro de la mesa 2 sí entró · ${due}` : 'Se cobraron 1 de 2 cuentas',
      );
      // Clearing up the old charge must not take anything from the new guests.
      expect(tipsOf(...theirs)).toEqual([]);
      await pressOnceRead(`Cobrar todo · ${formatCLP(dueOf(first, second, ...theirs))}`);
      await waitFor(() => expect(dueOf(first, second, ...theirs)).toBe(0));
      // Four orders with one payment each, whichever press has paid them.
      expect(tipsOf(first, second, ...theirs)).toHaveLength(4);
    });

    it('and other guests have ordered when its sheet is opened again', async () => {
      close();
      await isSheetClosed();
      shift.demo.switches.clear();
      const theirs = takeOrder(shift.demo, null, [['Ave palta', 1]]);
      seatOrder(shift.demo.state, theirs, TABLE);
      // Opening the payment is enough to clear up the old one; no charge is pressed in this test.
      press('Cobrar todo');
      const isOver = room === 'one table';
      const told = isOver ? 'Cuenta de la mesa cobrada' : 'Se cobraron 1 de 2 cuentas';
      await waitFor(() => expect(lastToast()).toContain(told));
      expect(tipsOf(theirs)).toEqual([]);
    });
  },
);

it('says with what a table is paid when the next press has another tender', async () => {
  await openTable();
  await openSettlement();
  await chargeInOutage('answer');
  // The first attempt went in with one tender, and the second press offers another. The notice has
  // to name the first, so that nobody accepts money by the second.
  press('Cambiar el medio de pago, hoy Débito');
  fireEvent.press(await screen.findByRole('radio', { name: 'Transferencia' }));
  await charge();
  expect(toasts.at(-1)?.description).toMatch(/^Entró en Débito, con el primer intento: no recibas/);
  expect([...first.payments, ...second.payments]).toHaveLength(2);
});

it('gives nothing back of a charge whose last part arrives while people press again', async () => {
  joinTables();
  await openTable();
  await openSettlement();
  const due = formatCLP(dueOf(first, second));
  // Hands the release of the held request to the test: the request waits for the promise, and
  // calling arrive lets it through.
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Finds the request of the second table by the id in its body, so the one of the first table
  // goes through at once.
  const isOfSecond = ({ body }: { body?: unknown }) =>
    JSON.stringify(body).includes(second.tableId ?? '');
  shift.demo.switches.add({ path: 'pos-orders/settle-table', arrives, when: isOfSecond });
  await charge();
  expect(screen.getByText(/^No se sabe si el cobro entró/)).toBeVisible();
  // The orders were read a moment before, and the table is read a moment after it.
  const when = () => {
    // Lets the late request in while the payments are being read. Returning false keeps the switch
    // itself from touching that read.
    arrive();
    return false;
  };
  shift.demo.switches.add({ path: 'pos-orders/*/payments', when });
  await charge();
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${due}`);
});

it('leaves a receipt of each order that was paid', async () => {
  // The setup has turned printing off, so it has to be turned on before the charge.
  printReceipts(true);
  await openTable();
  await openSettlement();
  await charge();
  const printed = () => [...shift.demo.state.printJobs.values()].map(({ orderId }) => orderId);
  // Both lists are sorted, as it does not matter which receipt comes first.
  await waitFor(() => expect(printed().sort()).toEqual([first.id, second.id].sort()));
});

it('no longer offers what the branch has stopped taking', async () => {
  await openTable();
  await openSettlement();
  // Switched off after it was chosen, so the sheet learns of it from the refusal.
  const card = shift.demo.state.paymentMethods.get(paymentMethodId('Débito'));
  Object.assign(card ?? {}, { isActive: false });
  press(/^Cobrar todo · /);
  await screen.findByText('Quedaron 2 sin cobrar');
  // The choice is dropped instead of being sent once more, and the button asks for a new one until
  // then.
  await screen.findByRole('button', { name: 'Elegí un método', busy: false });
  fireEvent.press(await screen.findByRole('radio', { name: 'Transferencia' }));
  await pressOnceRead(`Cobrar todo · ${formatCLP(dueOf(first, second))}`);
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(dueOf(first, second)).toBe(0);
});

it('charges the rest without the tip once an order that was refused can be paid', async () => {
  joinTables();
  await openTable();
  await openSettlement('Efectivo');
  press('10%');
  // A tenth of both orders, although they will be paid in two goes.
  const tip = Math.round(dueOf(first, second) / 10);
  fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), '100000');
  // Cash of 100.000 less both orders and the tip. The figure has to survive the half that fails,
  // since the customer hands the notes over once.
  const change = formatCLP(100_000 - dueOf(first, second) - tip);
  expect(screen.getByText(change)).toBeVisible();

  shift.demo.switches.add({
    path: 'pos-orders/settle-table',
    // Refuses the request of the second table alone, so the first goes in together with the whole
    // tip.
    when: ({ body }) => (body as { tableId: string }).tableId === second.tableId,
    answer: { status: 409, body: { errorCode: 'POS_PAYMENT_OVERPAY' } },
  });
  const charged = formatCLP(dueOf(first) + tip);
  await charge();
  expect(lastToast()).toBe(`Se cobraron 1 de 2 cuentas · ${charged}`);
  expect(screen.getByText('Quedaron 1 sin cobrar')).toBeVisible();
  // The notes were counted once, for both orders.
  expect(screen.getByText(change)).toBeVisible();

  shift.demo.switches.add({ path: 'pos-orders/settle-table', lose: 'answer' });
  press(`Cobrar todo · ${formatCLP(dueOf(second))}`);
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect(toasts.at(-1)?.description).toMatch(`Vuelto ${change}. La respuesta no llegó`);
  expect(dueOf(first, second)).toBe(0);
  // Not sorted, unlike elsewhere: the tip belongs to the order that was paid first, and the rest
  // is charged without one.
  expect(tipsOf(first, second)).toEqual([tip, 0]);
});

it.each(['comes', 'is lost'])(
  'leaves the bill open that was refused of two, also when the answer %s',
  async (answer) => {
    await shift.handOver('caja@boldo.test');
    for (const order of [first, second]) order.waiterId = memberId('caja@boldo.test');
    await openTable();
    await openSettlement();
    // Sorted by what they owe, so the test does not depend on the dishes in the seed. The defaults
    // are there for the types; both values exist.
    const [small = first, large = second] = [first, second].sort((a, b) => dueOf(a) - dueOf(b));
    const due = dueOf(large);
    const { settings } = shift.demo.state.branches.get(BRANCHES.center) ?? { settings: {} };
    shift.demo.switches.add({
      path: 'pos-orders/settle-table',
      lose: 'answer',
      // The limit is set in both cases, and the returned value decides whether the answer gets
      // lost. A limit equal to the larger balance stops that order, while the smaller one stays
      // below it.
      when() {
        // From this moment on, the larger one needs a manager.
        Object.assign(settings, { posCompleteApprovalThreshold: due });
        return answer === 'is lost';
      },
    });
    await charge();
    expect([dueOf(small), dueOf(large)]).toEqual([0, due]);
    expect(lastToast()).toMatch(/^Se cobraron 1 de 2 cuentas/);
    expect(screen.getByText('Quedaron 1 sin cobrar')).toBeVisible();
    expect(onClose).not.toHaveBeenCalled();

    shift.demo.switches.clear();
    Object.assign(settings, { posCompleteApprovalThreshold: null });
    await pressOnceRead(`Cobrar todo · ${formatCLP(due)}`);
    await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
    // The refused attempt may have left a payment that was not completed, so the completed ones
    // alone are counted, one for each order.
    const paid = [...small.payments, ...large.payments].filter(
      ({ status }) => status === 'COMPLETED',
    );
    expect(paid.map(({ posOrderId }) => posOrderId)).toEqual([small.id, large.id]);
  },
);

it('tells whoever charges the table next of a charge that never arrived, and not its next guests', async () => {
  await openTable();
  await openSettlement();
  const due = formatCLP(dueOf(first, second));
  const path = 'pos-orders/settle-table';
  shift.demo.switches.add({ path, lose: 'request', times: 99 });
  await charge();
  // Once the service is back, it wants to be left alone, which says nothing of that.
  shift.demo.switches.clear();
  // An answer of 429 says that there were too many requests, and nothing about the earlier charge,
  // so the doubt has to remain.
  shift.demo.switches.add({ path, times: 9, answer: { status: 429 } });
  await charge();
  expect(screen.getByText(/^No se sabe si el cobro entró/)).toBeVisible();
  // Nothing of the screen is left from here on. What is still known of the charge must come from
  // outside the components.
  screen.unmount();
  const openFirst = () =>
    render(
      <PhoneFrame>
        <ChargeOrderSheet
          order={{ ...first, total: dueOf(first) }}
          onClose={() => undefined}
          onDone={() => undefined}
        />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );
  // With failing answers the app can not look anything up, so the sheet of a single order warns
  // without naming a sum. Once the service is back, it names sum and tender.
  shift.demo.switches.add({ path: 'pos-orders/**', times: 99, answer: { status: 500 } });
  openFirst();
  expect(await screen.findByText(/^No se sabe si entró el cobro de toda la mesa/)).toBeVisible();
  screen.unmount();
  shift.demo.switches.clear();
  const told = /^Hay un cobro de .* en Débito que quedó a medias$/;
  openFirst();
  // The sum starts with a dollar sign, which means the end of the text in a pattern, so a
  // backslash goes before it.
  expect(await screen.findByText(told)).toHaveTextContent(new RegExp(`de \\${due} en`));
  expect(screen.getByText(/^Era por toda la mesa\. Si ya pagaron, no les pidas/)).toBeVisible();
  screen.unmount();
  await openTable();
  await openSettlement();
  expect(screen.getByText(told)).toHaveTextContent(new RegExp(`de \\${due} en`));
  await charge();
  expect(dueOf(first, second)).toBe(0);
  screen.unmount();
  // A list of orders from before they came would end their sheet at once.
  queryClient.clear();
  // The same dishes for the same sum.
  for (const order of [first, second]) {
    // New orders with the same products and the same sum. If the doubt were matched by sum alone,
    // these guests would be told of a charge that was not theirs.
    const again = takeOrder(shift.demo, null, [['Ave palta', 1]]);
    Object.assign(again, { items: order.items });
    seatOrder(shift.demo.state, again, TABLE);
  }
  await openTable();
  await openSettlement();
  expect(screen.getByRole('button', { name: `Cobrar todo · ${due}` })).toBeVisible();
  expect(screen.queryByText(told) === null).toBe(true);
});

describe('a colleague charges the table at the same moment', () => {
  async function chargeWhilePaidIn(method: string, tip = 'Sin propina') {
    await openTable();
    await openSettlement('Débito');
    press(tip);
    shift.demo.switches.add({
      path: 'pos-orders/settle-table',
      // Pays both orders elsewhere just before the request is dealt with, so the sheet has passed
      // its own checks by then.
      when() {
        for (const order of [first, second]) {
          payElsewhere(order, method, dueOf(order));
          order.status = 'COMPLETED';
        }
        return true;
      },
    });
    press(/^Cobrar todo · /);
  }

  it('with a payment that may be our own, and whoever was second hears that one is in', async () => {
    // Payments then come without the id that the app gave them. With the same tender, the same
    // sums and no tip, the one that was found can not be told from our own, and the message has to
    // leave that open.
    shift.demo.settings.paymentsNameTheirOfflineId = false;
    await chargeWhilePaidIn('Débito');
    await waitFor(() => expect(lastToast()).toMatch(/^La cuenta ya figura pagada/));
    expect(toasts.at(-1)?.description).toMatch(/devolvé el que recibiste/);
  });

  it.each(['Débito', 'Efectivo'])('in %s, and nothing is asked for any more', async (method) => {
    await chargeWhilePaidIn(method, '10%');
    await screen.findByText(/^Esta mesa ya figura pagada.*devolvé el que recibiste/);
    // Nothing is due any more, so the button stands at zero and can not be pressed.
    expect(screen.getByRole('button', { name: 'Cobrar todo · $0' })).toBeDisabled();
  });

  it('and guests still owe what is charged in parts', async () => {
    // The divided order stays out of the one payment. When a colleague pays the other one, the
    // table still owes the first, and the message has to say both.
    splitOrder(first);
    await openTable();
    await openSettlement('Débito');
    const owed = formatCLP(dueOf(first));
    payElsewhere(second, 'Débito', dueOf(second));
    second.status = 'COMPLETED';
    await charge();
    await screen.findByText(
      new RegExp(
        `^La mesa todavía debe \\${owed}, .*: #${first.orderNumber}\\. .*ya figura pagado`,
      ),
    );
    expect(screen.getByRole('button', { name: 'Cobrar todo · $0' })).toBeDisabled();
    expect(screen.getByText(`La #${first.orderNumber} está dividida`)).toBeVisible();
  });
});

describe('guests order another round in the moment of the charge', () => {
  const CASH = 100_000;
  // Gets its value inside the callback of a switch, so it can be read only after the request that
  // sets it off.
  let round: Order;

  /** Once the app asks for this. */
  function orderRoundAt(path: string) {
    shift.demo.switches.add({
      path,
      when() {
        round = takeOrder(shift.demo, null, [['Ave palta', 1]]);
        seatOrder(shift.demo.state, round, TABLE);
        return true;
      },
    });
  }

  it('and the new total is shown before anybody charges it', async () => {
    await openTable();
    await openSettlement();
    // The parts are read before the money is asked for, so the new round comes to light in time
    // and nothing is booked.
    orderRoundAt('pos-orders/*/splits');
    await charge();
    expect(screen.getByText(/^La cuenta cambió/)).toBeVisible();
    expect(tipsOf(first, second, round)).toEqual([]);
  });

  it('too late for that, and what is left to collect stays until somebody has read it', async () => {
    await openTable();
    await openSettlement();
    // Here the round arrives together with the charge itself. The service takes the payment for it
    // too, so $5.900 more were booked than people had seen, and the notice waits for a press.
    orderRoundAt('pos-orders/settle-table');
    await charge();
    expect(dueOf(first, second, round)).toBe(0);
    await screen.findByText('Faltan $5.900 en Débito');
    press('Entendido');
  });

  it('and a colleague has charged some of it, so that other change goes back', async () => {
    await openTable();
    await openSettlement('Efectivo');
    fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), String(CASH));
    // The second order is paid elsewhere, so the cash covers the first alone. Computed before the
    // charge, while the first still has its balance.
    const change = formatCLP(CASH - dueOf(first));
    shift.demo.switches.add({
      path: 'pos-orders/settle-table',
      when() {
        payElsewhere(second, 'Débito', dueOf(second));
        second.status = 'COMPLETED';
        return true;
      },
    });
    await charge();
    await screen.findByText(`Vuelto ${change}`);
    press('Entendido');
  });
});

it.each([true, false])(
  'a colleague charges one order with the same tender when the request was lost (payments with ids: %s)',
  async (hasNames) => {
    shift.demo.settings.paymentsNameTheirOfflineId = hasNames;
    await openTable();
    await openSettlement();
    press('10%');
    // A tenth of both orders. It stays as agreed although the charge ends up covering the first
    // one alone.
    const tip = Math.round(dueOf(first, second) / 10);
    await chargeInOutage('request');
    // Same tender and same sum as our lost request would have had. Taken for our own, it would
    // make the sheet announce a charge that never arrived.
    payElsewhere(second, 'Débito', dueOf(second));
    second.status = 'COMPLETED';
    const due = formatCLP(dueOf(first) + tip);
    await charge();
    await pressOnceRead(`Cobrar todo · ${due}`);
    await waitFor(() => expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${due}`));
    expect(tipsOf(first)).toEqual([tip]);
  },
);

it('does not ask again for what a gift card gave before the app was closed', async () => {
  const json = {
    paymentMethodId: paymentMethodId('Gift card'),
    amount: dueOf(first),
    offlineId: 'by card',
    giftCardCode: SAMPLE_CARDS.full,
  };
  // Begun with the card for the whole first order, and not completed. The sheet must count it and
  // ask for the second order alone.
  await apiClient.post(`pos-orders/${first.id}/payments`, { json });
  await openTable();
  await openSettlement();
  await pressOnceRead(`Cobrar todo · ${formatCLP(dueOf(second))}`);
  await waitFor(() => expect(dueOf(first, second)).toBe(0));
  // The payment by card is the single one of its order; the charge has added one for the other.
  expect([...first.payments, ...second.payments]).toHaveLength(2);
});

it('tells what was begun for one of its orders before all are charged, also when nobody could look as it was opened', async () => {
  const path = `pos-orders/${first.id}/payments`;
  const json = { paymentMethodId: paymentMethodId('Débito'), amount: dueOf(first), offlineId: 'a' };
  await apiClient.post(path, { json });
  await openTable();
  // Makes the first look for begun payments fail. It is cleared before the press, so what the
  // sheet missed when it opened has to be found by the check before the charge.
  shift.demo.switches.add({ method: 'GET', path, times: 99, answer: { status: 500 } });
  await openSettlement('Efectivo');
  shift.demo.switches.clear();
  fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), '99000');
  await charge();
  expect(screen.getByText(/^Es de la .*: cobrá esa orden por separado\.$/)).toBeVisible();
  expect(second.payments).toEqual([]);
});

it('leaves a table alone while a colleague charges one of its orders', async () => {
  await openTable();
  await openSettlement();
  const path = `pos-orders/${first.id}/payments`;
  const json = { paymentMethodId: paymentMethodId('Débito'), amount: dueOf(first), offlineId: 'a' };
  // Begun after the sheet has looked, so it counts as the work of somebody else, and the other
  // order is left alone too.
  await apiClient.post(path, { json });
  await charge();
  expect(screen.getByRole('alert')).toHaveTextContent(/^Otra persona está cobrando esta cuenta/);
  expect(second.payments).toEqual([]);
});

it('asks for no surcharge of a card that was not used after all', async () => {
  // Read before the surcharge is put on the order. Paying by another tender has to come back to
  // this sum.
  const due = dueOf(first, second);
  const json = { paymentMethodId: paymentMethodId('Crédito') };
  await apiClient.post(`pos-orders/${first.id}/payment-surcharge`, { json });
  await openTable();
  await openSettlement();
  await pressOnceRead(`Cobrar todo · ${formatCLP(due)}`);
  await waitFor(() => expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${formatCLP(due)}`));
  expect(dueOf(first, second)).toBe(0);
});

it('shows the promotions in force before anybody pays, and what a bill said without them', async () => {
  shift.demo.state.promotionCodes.clear();
  // The sum before the sheet is opened. It is compared below to show that opening the payment has
  // brought the promotions into the orders.
  const full = dueOf(first, second);
  // Notes the bill with its higher total, as if it had been printed. The sheet can then name the
  // sum that the guest has on paper.
  notePrintedBill({ ...first, ...totalsOf(first) });
  const printed = `La precuenta de la #${first.orderNumber} decía ${formatCLP(dueOf(first))}: avisale al cliente.`;
  await openTable();
  await openSettlement();
  expect(dueOf(first, second)).toBeLessThan(full);
  const now = formatCLP(dueOf(first, second));
  expect(screen.getByText(`Ahora son ${now}. ${printed}`)).toBeVisible();
  await pressOnceRead(`Cobrar todo · ${formatCLP(dueOf(first, second))}`);
  await waitFor(() => expect(lastToast()).toMatch(/^Cuenta de la mesa cobrada/));
  expect(screen.queryByText(/^La cuenta cambió/)).toBeNull();
});

it('tells what goes back of cash that was exact before a promotion was known', async () => {
  shift.demo.state.promotionCodes.clear();
  const full = dueOf(first, second);
  await openTable();
  press('Cobrar todo');
  fireEvent.press(await screen.findByRole('radio', { name: 'Efectivo' }));
  // Pressed before the promotions are known, so the cash equals the old total, and what they take
  // off becomes change.
  press('Exacto');
  await promotionsKnown();
  const change = formatCLP(full - dueOf(first, second));
  // Without a promotion the change would be zero, and the test would pass without showing
  // anything.
  expect(change).not.toBe('$0');
  expect(screen.getByText('Vuelto').parent?.parent?.parent).toHaveTextContent(`Vuelto${change}`);
});

it.each([
  ['on another device', ' desde otro dispositivo', false],
  ['perhaps from here, without an answer', '', true],
])('says that the last order was charged %s', async (_where, place, isUnheard) => {
  // Leaves one open order, so that its payment ends the account of the table.
  second.status = 'CANCELLED';
  await openTable();
  if (isUnheard) {
    const payment = { paymentMethodId: paymentMethodId('Débito'), amount: dueOf(first) };
    // Notes a payment from here without an answer. The one that turns up may then be this one, so
    // the text must not blame another device.
    noteUnheardPayment(first.id, { ...payment, offlineId: newId() });
  }
  await payAsColleague(first, 'Débito');
  await act(() => queryClient.invalidateQueries());
  await waitFor(() =>
    expect(toasts).toMatchObject([
      {
        title: 'La mesa 2 ya no tiene pedidos abiertos',
        description: `La #${first.orderNumber} se cobró${place}.`,
      },
    ]),
  );
  expect(onClose).toHaveBeenCalledTimes(1);
});

it('tells which order is charged, and what the whole table owes', async () => {
  await openTable();
  const note = `Es solo la orden #${first.orderNumber}. La mesa debe ${formatCLP(dueOf(first, second))} en total.`;
  expect(await screen.findByText(note)).toBeVisible();
  press(`Cobrar ${formatCLP(dueOf(first))}`);
  expect(await screen.findByText(`Cobrar #${first.orderNumber} · Mesa 2`)).toBeVisible();
  expect(screen.getByText(note)).toBeVisible();
});

it('goes on charging an order whose parts can not be read again', async () => {
  await openTable();
  const name = `Cobrar ${formatCLP(dueOf(first))}`;
  await screen.findByRole('button', { name });
  // The parts were read once before and this fails as they are read again. The earlier answer has
  // to be enough to keep the button usable.
  shift.demo.switches.add({ path: 'pos-orders/*/splits', times: 99, answer: { status: 403 } });
  await act(() => queryClient.invalidateQueries());
  expect(screen.getByRole('button', { name })).toBeEnabled();
});

it('shows the note of an order to whoever serves its table', async () => {
  for (const order of [first, second]) order.notes = 'Alergia al maní';
  await openTable();
  expect(screen.getByText('Alergia al maní')).toBeVisible();
});

it('tells whoever charges a guest, or the whole table, of their account elsewhere', async () => {
  first.orderName = 'Hab. 12';
  const elsewhere = takeOrder(shift.demo, null, [['Ave palta', 1]]);
  // Written without the dot and in small letters: the two names still have to be taken for the
  // same guest.
  elsewhere.orderName = 'hab 12';
  const note = `Hab. 12 tiene otra cuenta sin pagar: #${elsewhere.orderNumber}, ${formatCLP(dueOf(elsewhere))}`;
  await openTable();
  expect(screen.getByText('Hab. 12')).toBeVisible();
  expect(await screen.findByText(note)).toBeVisible();
  press('Cobrar todo');
  expect(await screen.findByText(/en un solo pago$/)).toBeVisible();
  expect(screen.getByText(note)).toBeVisible();
});

it('leaves a divided order out of the one payment, and says that the table owes it', async () => {
  splitOrder(first);
  await openTable();
  press('Cobrar todo');
  expect(await screen.findByText(`La #${first.orderNumber} está dividida`)).toBeVisible();
  fireEvent.press(await screen.findByRole('radio', { name: 'Efectivo' }));
  await promotionsKnown();
  const due = dueOf(second);
  // The next multiple of 10.000 above what is due: 12.500 gives 20.000, and because of the added 1
  // an exact 10.000 gives 20.000 as well. There is change to tell in either case.
  const given = Math.ceil((due + 1) / 10_000) * 10_000;
  fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), String(given));
  press(`Cobrar todo · ${formatCLP(due)}`);
  await waitFor(() => expect(lastToast()).toBe(`Se cobraron 1 de 2 cuentas · ${formatCLP(due)}`));
  expect(toasts.at(-1)).toMatchObject({
    description: `Vuelto ${formatCLP(given - due)}. La mesa todavía debe ${formatCLP(dueOf(first))}, que se cobra por partes: #${first.orderNumber}.`,
    color: 'warning',
    isCounted: true,
  });
  expect(toasts.at(-1)?.timeout).toBeGreaterThan(0);
  // The divided order is still open, so the sheet of the table has to remain although the payment
  // went through.
  expect(onClose).not.toHaveBeenCalled();
});

it('leads from the one payment to the parts of a divided order', async () => {
  splitOrder(first);
  await openTable();
  press('Cobrar todo');
  const link = { name: `Ver las partes de la #${first.orderNumber}` };
  fireEvent.press(await screen.findByRole('button', link));
  expect(await screen.findByText('Cobrá cada parte por separado')).toBeVisible();
});

it('leaves people the other orders where that divided one can not be read', async () => {
  splitOrder(second);
  await openTable();
  press('Cobrar todo');
  const link = { name: `Ver las partes de la #${second.orderNumber}` };
  const parts = await screen.findByRole('button', link);
  // The single order can not be read any more, though it is still in the list of the table. Its
  // products come from that list and stay in sight, and the chip of the other order leads out.
  shift.demo.switches.add({ path: `pos-orders/${second.id}`, times: 99, answer: { status: 404 } });
  fireEvent.press(parts);
  await waitFor(() => {
    expect(screen.getByText('No se pudo cargar la cuenta.')).toBeVisible();
    // Its guests still want to know what they had.
    expect(screen.getByText(/^Productos/)).toBeVisible();
  });
  press(`Pedido #${first.orderNumber}`);
  const failure = () => screen.queryByText('No se pudo cargar la cuenta.');
  await waitFor(() => expect(failure() === null).toBe(true));
});

it('leaves tip and change alone when a colleague charges one order during an outage', async () => {
  await openTable();
  await openSettlement('Efectivo');
  press('10%');
  const tip = Math.round(dueOf(first, second) / 10);
  fireEvent.changeText(screen.getByLabelText('Monto recibido en efectivo'), '100000');
  await chargeInOutage('request');
  await payAsColleague(second, 'Débito');
  // The first press after the outage books nothing: the second order was paid meanwhile, so the
  // new sum is shown and has to be confirmed by another press.
  await charge();
  expect(screen.getByText(/^La cuenta cambió/)).toBeVisible();
  // The tip keeps its amount, a tenth of both orders, and the change is worked out anew against
  // the one that is left.
  expect(screen.getByText(formatCLP(100_000 - dueOf(first) - tip))).toBeVisible();
  const charged = formatCLP(dueOf(first) + tip);
  await charge();
  expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${charged}`);
  expect(tipsOf(first, second)).toEqual([tip, 0]);
});

it('counts only what was paid when the answer comes to light after a cancellation', async () => {
  splitOrder(first);
  await openTable();
  await openSettlement();
  const charged = formatCLP(dueOf(second));
  await chargeInOutage('answer');
  // The divided order was not part of the payment, and its cancellation must not alter the sum
  // that is told.
  first.status = 'CANCELLED';
  await charge();
  expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${charged}`);
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
});

it('takes the tip once when guests order another round before the answer comes to light', async () => {
  const settings = shift.demo.state.branches.get(BRANCHES.center)?.settings;
  // With completion by hand a paid order stays at its table, so that guests can add to it
  // afterwards.
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'MANUAL' });
  await payAsColleague(second, 'Débito');
  await openTable();
  await openSettlement();
  press('10%');
  const tip = Math.round(dueOf(first) / 10);
  const charged = formatCLP(dueOf(first) + tip);
  await chargeInOutage('answer');
  await orderMore(first);
  // The sheet also looks by itself, as soon as the orders can be read again.
  const isTold = () =>
    toasts.some(({ title }) => title === `Cuenta de la mesa cobrada · ${charged}`);
  // The sheet may have cleared up the charge by itself. Another press would then pay the new
  // round, which the test wants to find unpaid.
  if (!isTold()) await charge();
  expect(isTold()).toBe(true);
  await waitFor(() => expect(lastToast()).toMatch(/^Quedan \$5\.900 por cobrar/));
  expect(tipsOf(first)).toEqual([tip]);
  expect(dueOf(first)).toBe(5900);
});

it('shows what was ordered or paid meanwhile before it charges, and charges the next round, too', async () => {
  const settings = shift.demo.state.branches.get(BRANCHES.center)?.settings;
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'MANUAL' });
  await openTable();
  await openSettlement();
  await orderMore(first);
  // Finds the added dish and shows the new sum without booking. The second press charges it.
  await charge();
  expect(screen.getByText(/^La cuenta cambió/)).toBeVisible();
  expect(tipsOf(first, second)).toEqual([]);
  const due = formatCLP(dueOf(first, second));
  await charge();
  expect(lastToast()).toBe(`Cuenta de la mesa cobrada · ${due}`);

  // Paid, but still at the table.
  await screen.findByText(/Saldo a cobrar/);
  await orderMore(first);
  await act(() => queryClient.invalidateQueries());
  // The second order is still at the table but owes nothing, so one account is counted and $5.900
  // are charged.
  await openSettlement();
  expect(screen.getByText(/1 cuenta en un solo pago$/)).toBeVisible();
  await charge();
  expect(lastToast()).toBe('Cuenta de la mesa cobrada · $5.900');
  expect(dueOf(first, second)).toBe(0);
});

it('says so when a colleague has charged everything, or the branch is another one', async () => {
  await openTable();
  await openSettlement();
  // The table belongs to the other branch, so the sheet says so. Going back lets the test go on
  // with the same sheet.
  act(() => useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach));
  expect(await screen.findByText(/^La sucursal cambió/)).toBeVisible();
  act(() => useCurrentUserStore.getState().setActiveBranch(BRANCHES.center));
  for (const order of [first, second]) order.status = 'CANCELLED';
  await charge();
  expect(screen.getByText(/^Esta mesa ya no tiene nada por cobrar/)).toBeVisible();
  expect(tipsOf(first, second)).toEqual([]);
});

it('stays with the receipt of the last order until the cashier is done', async () => {
  second.status = 'CANCELLED';
  await openTable();
  const due = formatCLP(dueOf(first));
  fireEvent.press(await screen.findByRole('button', { name: `Cobrar ${due}` }));
  fireEvent.press(await screen.findByRole('radio', { name: /^Débito/ }));
  await promotionsKnown();
  press(/^Cobrar · /);
  await screen.findByText(/^Orden cobrada por/);
  // Reads the orders again, which shows a table without any. That would end the sheet if the
  // receipt did not keep it open.
  await act(() => queryClient.invalidateQueries());
  expect(screen.getByText(/^Orden cobrada por/)).toBeVisible();
  expect(onClose).not.toHaveBeenCalled();
  press('Listo');
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  // The cashier has seen the result in the sheet, so no toast may report the same payment as news.
  expect(toasts).toEqual([]);
});

it.each([
  ['0.00', 'Importe de este pedido', '$10.000'],
  ['4000.00', 'Saldo a cobrar', '$6.000'],
])('with %p paid of $10.000, "%s" is %s, and a surcharge has its row', (amountPaid, label, sum) => {
  // The total is 300 above the subtotal, which has to appear as a row of its own. The balance is
  // the total less what was paid: 10.000 without a payment, 6.000 after 4.000.
  const totals = { subtotal: '9700.00', total: '10000.00', amountPaid };
  const order = { items: [], ...totals } as unknown as PosOrder;
  render(<TableOrderLines order={order} />, { wrapper: shift.wrapper });
  expect(screen.getByText('Otros cargos')).toBeVisible();
  expect(screen.getByText('$300')).toBeVisible();
  expect(screen.getByText(label)).toBeVisible();
  expect(screen.getByText(sum)).toBeVisible();
});
