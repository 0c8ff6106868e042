/*
 * Presses the charge button of each way to pay through the real hooks, against the demo service
 * that `shift` holds, and checks what got booked there and what people read. The charge functions
 * open their own sheet, type the details and press once; some answer a function that presses again
 * with another reference. They also point the shared `problem` at the sheet they opened, so it
 * speaks of the latest one. The tables of cases run these functions under settings, roles and
 * network switches, which have to be in place before the press. Results are read from the records
 * of the service, or from the queue when there is no line.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { placeOnlineOrder } from '#demo/flows/guests';
import { balanceOf } from '#demo/flows/pricing';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { memberId } from '#demo/seed/people';
import {
  endCheckoutShift,
  openCheckout,
  queued,
  sendQueued,
  setLine,
  shift,
  startCheckoutShift,
} from '#tests/checkoutShift';
import { payAsColleague } from '#tests/payAsColleague';
import { apiClient, setPermissionResyncHandler } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { readBranchSettings } from '@/domain/branches/branchQueries';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { loadTables } from '@/domain/room/tables/tableQueries';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { paymentBody } from '@/domain/sales/payments/paymentBody';
import {
  detailsOf,
  eachDetail,
  OF_OTHER_METHOD,
  PAYMENT_DETAILS,
  type PaymentDetails,
} from '@/domain/sales/payments/tender/paymentDetails';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import { readHowPaid } from '@/printing/documents/readHowPaid';
import { useCollectPrepayFlow } from '../orders-inbox/acceptance/useCollectPrepayFlow';
import { useTableCharge } from '../tables/account/useTableCharge';
import { useChargeOrder } from './charge-order/useChargeOrder';
import { useSplitPaymentFlow } from './split/useSplitPaymentFlow';

// Comes out by itself, also after the test has ended.
jest.mock('@/printing/receipts/paidReceipt', () => ({
  printPaidReceipt: jest.fn(),
  printPaidReceipts: jest.fn(),
}));

/** What people tell of each payment. A new detail needs a text here, and then shows where it gets lost. */
const TOLD: Required<PaymentDetails> = { reference: 'V-778' };
/**
 * Blanks stand around each text, as in ' V-778 ', while the tests expect 'V-778'. They pass only
 * if the blanks are dropped somewhere on the way to the service.
 */
const TYPED = eachDetail((name) => ` ${TOLD[name]} `);

/** What the screen says of the last press. */
let problem: () => string | null = () => null;

/** Each answers the same press with another reference. */
async function chargeCart(method = 'Débito') {
  // Typed steps run in an `act` each, so that the next one goes through `checkout.current` of a
  // fresh render and not through callbacks that still know the old values.
  const checkout = await openCheckout(method);
  problem = () => checkout.current.error;
  // Matters for cash alone. The case that pays the cart with 'Efectivo' expects no payment, so
  // 1000 has to stay short of the cart's total.
  act(() => checkout.current.setAmountReceived('1000'));
  act(() => checkout.current.setDetails(TYPED));
  await act(() => checkout.current.checkout());
  return async (reference: string) => {
    act(() => checkout.current.setDetails({ reference }));
    await act(() => checkout.current.checkout());
  };
}

/** Goes on with what was typed before the sale was shared out. */
async function chargeParts(method = 'Débito') {
  const checkout = await openCheckout();
  act(() => checkout.current.setDetails(TYPED));
  const { total } = checkout.current.totals;
  // `checkout.current` is read inside the callback, so each render of the flow gets the checkout
  // as it is by then. The total is fixed before, when the sale is shared out.
  const { result: flow } = renderHook(
    () => useSplitPaymentFlow({ checkout: checkout.current, total, onDone() {} }),
    { wrapper: shift.wrapper },
  );
  // Either hook may hold the reason, depending on how far the press got; the checkout's goes
  // first.
  problem = () => checkout.current.error ?? flow.current.error;
  const id = flow.current.lines[0]?.id ?? '';
  act(() => flow.current.setMethod(id, paymentMethodId(method)));
  // One part takes the whole total, so a single payment settles the sale and the tests can count
  // on exactly one.
  act(() => flow.current.setAmount(id, String(total)));
  await act(() => flow.current.confirm());
  return async (reference: string) => {
    act(() => flow.current.setDetails(id, { reference }));
    await act(() => flow.current.confirm());
  };
}

/**
 * What the hooks of an order and of a table have in common, and all that `chargeOn` needs to drive
 * either of them.
 */
type Sheet = {
  tender: EnteredTender;
  isPricing: boolean;
  problem: string | null;
  charge: () => Promise<unknown>;
};

async function chargeOn(useSheet: () => Sheet, method = 'Débito') {
  const { result } = renderHook(useSheet, { wrapper: shift.wrapper });
  problem = () => result.current.problem;
  // The methods are loaded after the first render, and there is nothing to select until then. The
  // details follow the method, because choosing a method can change which of them are kept. No
  // cash is typed here, which the cases with 'Efectivo' rely on.
  await waitFor(() => expect(result.current.tender.methods).not.toEqual([]));
  act(() => result.current.tender.selectMethod(paymentMethodId(method)));
  act(() => result.current.tender.setDetails(TYPED));
  // Waits until the sheet knows its price, so that the press is for the amount the service asks
  // for and not for a first estimate.
  await waitFor(() => expect(result.current.isPricing).toBe(false));
  await act(() => result.current.charge());
  return async (reference: string) => {
    act(() => result.current.tender.setDetails({ reference }));
    await act(() => result.current.charge());
  };
}

/**
 * Looks the order up at each call, since a new shift can bring other records. What comes back is
 * the record of the service itself, not a copy: a test that writes to it changes what the service
 * knows.
 */
function guests(): Order {
  const order = [...shift.demo.state.orders.values()].find((one) => one.tableId === tableId('2'));
  if (!order) throw new Error('Nobody sits there.');
  return order;
}

/**
 * A copy whose total is what is still unpaid, as text with two decimals. The record keeps its own
 * total, but items and payments are shared with it.
 */
const due = () => ({ ...guests(), total: balanceOf(guests()).toFixed(2) });

/**
 * The order is read once, outside the callback, so that renders don't swap it for another object
 * with a newer total.
 */
async function chargeOrder(method?: string) {
  const order = due();
  return chargeOn(() => useChargeOrder(order, undefined, () => {}), method);
}

/**
 * Writes the part straight into the records of the service. It holds all items and the full
 * balance, so paying it pays the order, and the id passed to the hook is what makes it a part.
 */
async function chargePart(method?: string) {
  const order = guests();
  const part = { id: newId(), posOrderId: order.id, total: balanceOf(order).toFixed(2) };
  const itemIds = order.items.map(({ id }) => id);
  shift.demo.state.orderSplits.set(part.id, { ...part, label: '1', itemIds, status: 'PENDING' });
  const owed = { ...order, total: part.total };
  return chargeOn(() => useChargeOrder(owed, part.id, () => {}), method);
}

/**
 * Reads order and table through the same queries as the app, so that the sheet gets them in the
 * form the client works with rather than as raw records.
 */
async function openTable() {
  const orders = [await fetchOrderById(guests().id)];
  const table = (await loadTables()).find(({ id }) => id === tableId('2'));
  if (!table) throw new Error('There is no such table.');
  return { table, joined: [], orders, onSettled() {}, onClose() {} };
}

/**
 * Answers no second press, unlike the cart and the orders, and so can't be used where a reference
 * is corrected.
 */
async function chargeTable(method?: string) {
  const sheet = await openTable();
  await chargeOn(() => useTableCharge(sheet), method);
}

async function chargeWebOrder() {
  const [row] = [...shift.demo.state.onlineOrders.values()].filter(
    ({ channel }) => channel === 'QR',
  );
  const order = await fetchOnlineOrder(row?.id ?? '');
  const { result } = renderHook(() => useCollectPrepayFlow(order), { wrapper: shift.wrapper });
  problem = () => result.current.error;
  await waitFor(() => expect(result.current.methods).not.toEqual([]));
  act(() => result.current.select(paymentMethodId('Débito')));
  act(() => result.current.tender.setDetails(TYPED));
  // `collect` gives nothing to wait for here; the end of the payment shows in `isPending`.
  act(() => result.current.collect());
  await waitFor(() => expect(result.current.isPending).toBe(false));
}

type Way = readonly [name: string, isLineUp: boolean, charge: () => Promise<unknown>];

/**
 * The four ways of the cart have to stay first: the receipt test takes them with `slice(0, 4)`.
 * Those without network use the same functions as those with it, and differ only in the flag that
 * `chargeWith` reads.
 */
const WAYS: readonly Way[] = [
  ['the cart', true, chargeCart],
  ['the cart without network', false, chargeCart],
  ['a part of the cart', true, chargeParts],
  ['a part of the cart without network', false, chargeParts],
  ['an order', true, chargeOrder],
  ['a part of an order', true, chargePart],
  ['a table', true, chargeTable],
  ['a web order', true, chargeWebOrder],
];

/**
 * The array is new at each call, but the payments in it are the records themselves. That is why a
 * test can find the new ones with `includes`.
 */
const payments = () => [...shift.demo.state.orders.values()].flatMap((order) => order.payments);

/**
 * A checkout is opened while the line is still up, and only then does the line go down. The charge
 * opens its own checkout afterwards, which can rest only on what the device has kept.
 */
async function chargeWith(isLineUp: boolean, charge: () => Promise<unknown>) {
  if (!isLineUp) {
    await openCheckout();
    setLine(false);
  }
  await charge();
}

it.each(WAYS)(
  'a cashier charges %s below the sum from which the branch leaves it to a manager, and not above',
  async (_case, isLineUp, charge) => {
    // Gives each threshold a shift of its own, so that the second sale doesn't meet what the first
    // one left. The counts are taken after the start, as the records may be others by then.
    const chargeFrom = async (posCompleteApprovalThreshold: string) => {
      await endCheckoutShift();
      await startCheckoutShift('caja@boldo.test');
      const { state } = shift.demo;
      const before = { paid: payments().length, ordered: state.orders.size };
      Object.assign(state.branches.get(BRANCHES.center)?.settings ?? {}, {
        posCompleteApprovalThreshold,
      });
      // The setting was changed at the service only; this brings it to the device's cache before
      // anybody presses.
      await readBranchSettings(queryClient, BRANCHES.center);
      await chargeWith(isLineUp, charge);
      // Without a line the payment waits in the queue and the records don't grow, so both are
      // added up: with 5 payments before, 5 booked and 1 queued make 6, which counts as paid. The
      // queue has to be empty when the shift starts.
      const isPaid = payments().length + (await queued()).length > before.paid;
      return { isPaid, isOrdered: state.orders.size > before.ordered };
    };
    // A refused sale must not leave an unpaid order behind either. Above, only the payment is
    // checked, as an order that existed before adds none.
    expect(await chargeFrom('100')).toEqual({ isPaid: false, isOrdered: false });
    expect(await chargeFrom('9000000')).toMatchObject({ isPaid: true });
  },
);

it.each([
  ['an order', chargeOrder],
  ['a part of an order', chargePart],
  ['a table', chargeTable],
])('%s of a colleague is left to them before anything is sent', async (_case, charge) => {
  const { state, switches } = shift.demo;
  guests().waiterId = memberId('garzon@boldo.test');
  Object.assign(state.branches.get(BRANCHES.center)?.settings ?? {}, {
    allowCrossCashierSettlement: false,
  });
  await readBranchSettings(queryClient, BRANCHES.center);
  await charge();
  // Looks at what was sent, not at what was booked: a request that the service turned down would
  // count as well. Reading is allowed, so only a POST whose path ends in one of the two names
  // matters.
  const isCharge = ({ method, path }: { method: string; path: string }) =>
    method === 'POST' && /payments$|settle-table$/.test(path);
  expect(switches.received.filter(isCharge)).toEqual([]);
});

it.each([
  ['the cart', chargeCart],
  ['an order', chargeOrder],
  ['a part of an order', chargePart],
])('whoever is refused the money for %s hears of their new role', async (_case, charge) => {
  const hearOfRole = jest.fn();
  setPermissionResyncHandler(hearOfRole);
  const member = shift.demo.state.members.get(memberId('duena@boldo.test'));
  // The role changes at the service alone, after the device has signed in. The device still offers
  // the charge, and the refusal has to come with the answer.
  Object.assign(member ?? {}, { userType: 'WAITER' });
  const before = payments().length;
  await charge();
  expect(payments()).toHaveLength(before);
  expect(hearOfRole).toHaveBeenCalled();
});

// Ways without network are left out, as they don't reach the busy service. In the last case only
// the payment is turned away, so the order exists by the time the cashier reads the message.
it.each([
  ...WAYS.flatMap(([name, isLineUp, charge]) => (isLineUp ? [[name, '**', charge] as const] : [])),
  ['a cart that is an order by then', '**/payments', chargeCart] as const,
])(
  'whoever charges %s while the service is busy reads when to try again, and nothing else',
  async (_case, path, charge) => {
    const notices: AddToastOptions[] = [];
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    const answer = { status: 429, headers: { 'Retry-After': '30' } };
    // Answers 99 times, so that sending again by itself doesn't get through. The 30 of the header
    // is the number expected in the text.
    shift.demo.switches.add({ method: 'POST', path, times: 99, answer });
    await charge();
    expect(problem()).toMatch(/^El sistema está ocupado\. Reintentá en 30 s\./);
    expect(notices).toEqual([]);
  },
);

/**
 * Charges guests of whom a colleague does more before this device can look at their order again. Answers the notices
 * that are still there.
 */
async function chargeBeside(charge: () => Promise<unknown>, work: (order: Order) => void) {
  // Keeps notices as a screen would: one with the same `dedupeKey` replaces the earlier one, and a
  // dismissed one is gone.
  const notices = new Map<string, AddToastOptions>();
  setToastAdapter({
    add(notice) {
      const id = notice.dedupeKey ?? newId();
      notices.set(id, notice);
      return id;
    },
    dismiss: (id) => notices.delete(id),
    isShown: (id) => notices.has(id),
  });
  // The kitchen still has the order, so that it takes the money of both.
  const order = guests();
  const settings = shift.demo.state.branches.get(BRANCHES.center)?.settings;
  Object.assign(settings ?? {}, { posOrderCompletionMode: 'MANUAL' });
  let step: 'unpaid' | 'paid' | 'done' = 'unpaid';
  shift.demo.switches.add({
    path: '**',
    // Only watches: it answers false, so no request is changed. The order of the two checks
    // matters. The request that completes the payment finds 'unpaid' and sets 'paid'; the next
    // request, whatever it is, lets the colleague work and sets 'done'. With the checks swapped,
    // the colleague would act during the completion itself, before that payment is in.
    when({ path }) {
      if (step === 'paid') {
        work(order);
        step = 'done';
      }
      if (step === 'unpaid' && /complete$|settle-table$/.test(path)) step = 'paid';
      return false;
    },
  });
  await charge();
  return () => [...notices.values()].map(({ title }) => title);
}

/** A colleague changes the order later, and all devices hear of it. */
async function changeLater(change: (order: Order) => void) {
  // Lets running reads end first, so that none of them brings the state from before the change
  // after it.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  change(guests());
  await act(() => queryClient.invalidateQueries({ queryKey: orderKeys.detail(guests().id) }));
}

it.each([
  ['an order', chargeOrder],
  ['a part of an order', chargePart],
  ['a table', chargeTable],
])(
  'whoever charges %s while a colleague does hears what to give back, until it went back',
  async (_case, charge) => {
    const { orderNumber } = guests();
    const due = balanceOf(guests()).toNumber();
    // The colleague pays the same sum once more. If 10000 was due, 20000 came in, and the notice
    // has to name 10000. Refunding the last payment in full then takes away exactly that surplus.
    const notices = await chargeBeside(charge, (order) => payAsColleague(order, 'Efectivo', due));
    const told = `#${orderNumber}: se pagaron ${formatCLP(due)} de más`;
    await waitFor(() => expect(notices()).toContain(told));
    await changeLater((order) => {
      for (const payment of order.payments.slice(-1)) payment.refundedAmount = payment.amount;
    });
    await waitFor(() => expect(notices()).not.toContain(told));
  },
);

it.each([
  ['an order', chargeOrder],
  ['a table', chargeTable],
])(
  'whoever charges %s while a colleague adds to it hears what it owes, until it is paid',
  async (_, charge) => {
    // Copies the first item under a new id, so each call adds the price of that line to what is
    // owed: once during the charge, and again later for twice the price.
    const addLate = ({ items }: Order) =>
      items.push(...items.slice(0, 1).map((item) => ({ ...item, id: newId() })));
    const notices = await chargeBeside(charge, addLate);
    const { orderNumber, items } = guests();
    const price = Number(items[0]?.lineTotal);
    const owing = (sum: number) => `Quedan ${formatCLP(sum)} por cobrar: #${orderNumber}`;
    await waitFor(() => expect(notices()).toContain(owing(price)));
    await changeLater(addLate);
    await waitFor(() => expect(notices()).toContain(owing(2 * price)));
    await changeLater((order) => payAsColleague(order, 'Efectivo', 2 * price));
    // Looks for the words without a sum, so that a notice with an outdated amount doesn't pass as
    // gone.
    await waitFor(() => expect(notices().join()).not.toContain('por cobrar'));
  },
);

it.each([
  ['the cart', chargeCart, ['Efectivo', 'Gift card']],
  ['an order', chargeOrder, ['Efectivo', 'Gift card']],
  ['a part of an order', chargePart, ['Efectivo', 'Gift card']],
  ['a table', chargeTable, ['Efectivo']],
] as const)(
  'nothing is booked for %s before the cash or the code of a card is there',
  async (_case, charge, methods) => {
    const before = payments().length;
    // The details typed hold a reference but no card code, and the cash is short or not typed at
    // all, so each press has to end without a payment.
    for (const method of methods) await charge(method);
    expect(payments()).toHaveLength(before);
  },
);

it.each(WAYS)('all that is told of a payment for %s reaches the server', async (...way) => {
  const [, isLineUp, charge] = way;
  const before = payments();
  await chargeWith(isLineUp, charge);
  if (!isLineUp) await sendQueued();
  const [payment, ...others] = payments().filter((one) => !before.includes(one));
  expect(others).toEqual([]);
  // Of a web order's, the service takes less.
  const { paymentMethodId: _method, ...sent } = paymentBody('prepaid', { methodId: '', ...TOLD });
  // The details are compared whole, so one that gets lost fails here. For a web order the measure
  // is what `paymentBody` sends for it, without the method.
  expect(payment && detailsOf(payment)).toEqual(charge === chargeWebOrder ? sent : TOLD);
});

it.each(WAYS.slice(0, 4))(
  'what papers name of a payment is on the receipt of %s',
  async (...way) => {
    const [, isLineUp, charge] = way;
    // Gives the reference a name on paper for this test, so the expected text doesn't depend on
    // the one in use. It has to be in place until the receipt has been read.
    const shown = jest.replaceProperty(PAYMENT_DETAILS.reference, 'shownAs', 'Voucher');
    await chargeWith(isLineUp, charge);
    const { lastSale } = checkoutStore.getState();
    if (!lastSale) throw new Error('Nothing was sold.');
    // A sale with an `orderId` is read from the service; one without it carries its order along.
    const order = 'orderId' in lastSale ? await fetchOrderById(lastSale.orderId) : lastSale.order;
    const { payments: printed } = await readHowPaid(queryClient, order);
    expect(printed).toMatchObject([{ method: expect.stringContaining(' · Voucher V-778') }]);
    shown.restore();
  },
);

describe('what was told of a payment that never arrived', () => {
  // The request itself gets lost, so the service knows nothing of the payment and only the device
  // can bring the details back. Nine times covers repeated sending; the tests clear it before they
  // open the sheet again.
  const lose = (path: string) =>
    shift.demo.switches.add({ method: 'POST', path, times: 9, lose: 'request' });

  it('is there again when the order is opened next', async () => {
    const order = due();
    lose('**/payments');
    await chargeOrder();
    shift.demo.switches.clear();
    const { result } = renderHook(() => useChargeOrder(order, undefined, () => {}), shift);
    await waitFor(() => expect(detailsOf(result.current.tender)).toEqual(TOLD));
  });

  it('is there again once somebody chooses its method for the table', async () => {
    const sheet = await openTable();
    lose('pos-orders/settle-table');
    await chargeTable();
    shift.demo.switches.clear();
    const { result } = renderHook(() => useTableCharge(sheet), shift);
    await waitFor(() => expect(result.current.isPricing).toBe(false));
    const choose = (method: string) => {
      act(() => result.current.tender.selectMethod(paymentMethodId(method)));
      return detailsOf(result.current.tender);
    };
    // Evaluated from left to right: the card brings back all that was told, and cash then keeps
    // only what `OF_OTHER_METHOD` leaves.
    expect([choose('Débito'), choose('Efectivo')]).toEqual([
      TOLD,
      detailsOf({ ...TOLD, ...OF_OTHER_METHOD }),
    ]);
    // Typed while cash is chosen. Going back to the card must not put the kept 'V-778' over the
    // newer 'V-779'.
    act(() => result.current.tender.setDetails({ reference: 'V-779' }));
    expect(choose('Débito')).toMatchObject({ reference: 'V-779' });
  });
});

it('the voucher of a card is not kept for a part that somebody pays by transfer', async () => {
  const before = payments().length;
  await chargeParts('Transferencia');
  // The cart becomes a new order, whose payments come last in the list, so `slice(before)` leaves
  // just the new one.
  expect(payments().slice(before)).toMatchObject([{ status: 'COMPLETED', reference: null }]);
});

describe('a reference that is corrected', () => {
  // A payment is created first and completed by a second request. Switches on this path let the
  // first through and meet the second, and without `times` they leave the next press alone.
  const COMPLETION = { method: 'POST', path: 'pos-orders/*/payments/*/complete' };
  const booked = () =>
    payments().flatMap(({ status, reference }) =>
      status === 'COMPLETED' && reference ? [reference] : [],
    );

  it.each([
    ['the cart', chargeCart],
    ['a part of the cart', chargeParts],
    ['an order', chargeOrder],
    ['a part of an order', chargePart],
  ])('is booked when the payment for %s was refused before', async (_case, charge) => {
    shift.demo.switches.add({ ...COMPLETION, answer: { status: 400 } });
    const pressAgain = await charge();
    await pressAgain('V-779');
    expect(booked()).toEqual(['V-779']);
  });

  it.each([
    ['the cart', chargeCart],
    ['a part of the cart', chargeParts],
  ])('is booked when the line goes down after the payment for %s was refused', async (...way) => {
    const [, charge] = way;
    shift.demo.switches.add({ ...COMPLETION, answer: { status: 400 } });
    const pressAgain = await charge();
    // The first press has left a payment open at the service, and the second goes to the queue.
    // Once that is sent, the sale must be booked once, with the corrected reference.
    setLine(false);
    await pressAgain('V-779');
    await sendQueued();
    expect(booked()).toEqual(['V-779']);
  });

  it.each([
    ['an order', chargeOrder],
    ['a part of an order', chargePart],
  ])('is named as lost when the payment for %s was in already', async (_case, charge) => {
    const notices: AddToastOptions[] = [];
    setToastAdapter({ add: (notice) => String(notices.push(notice)) });
    // Here the service has booked the payment and only its answer is lost. The second press can't
    // change the reference any more, so 'V-778' stays and the cashier is told so.
    shift.demo.switches.add({ ...COMPLETION, lose: 'answer' });
    const pressAgain = await charge();
    await pressAgain('V-779');
    expect(booked()).toEqual(['V-778']);
    const titles = notices.map(({ title }) => title);
    expect(titles).toContain('El cobro quedó con la referencia V-778');
  });
});

it.each([
  ['their order', (sale: PosOrder) => chargeOn(() => useChargeOrder(sale, undefined, () => {}))],
  [
    'their table',
    async (sale: PosOrder) => {
      const table = (await loadTables()).find(({ id }) => id === sale.tableId);
      if (!table) throw new Error('There is no such table.');
      const sheet = { table, joined: [], orders: [sale], onSettled() {}, onClose() {} };
      return chargeOn(() => useTableCharge(sheet));
    },
  ],
])(
  'guests who pay on the web after a refused payment for %s are not charged again, however slow the service',
  async (_case, charge) => {
    const { demo } = shift;
    demo.settings.salesTellWebPayments = false;
    const items = [{ product: 'Barros Luco' }];
    const web = placeOnlineOrder(demo, { items, channel: 'QR', table: 'T3' });
    const sale = await apiClient.post(`online-orders/${web.id}/convert`).json<PosOrder>();
    const lookUp = { method: 'GET', path: 'online-orders**' };
    demo.switches.add({ ...lookUp, times: 1, delayMs: 2500 });
    await fetchOrderById(sale.id);
    const before = payments().length;
    // Refuses one press, so that the sheet stays open with a failed payment behind it while the
    // guests pay on the web.
    demo.switches.add({ method: 'POST', path: 'pos-orders/**', times: 1, answer: { status: 409 } });
    const pressAgain = await charge(sale);
    web.paymentStatus = 'PAID';
    // Each look at the web order now takes two seconds, and the second press has to wait for it
    // rather than charge without knowing. These delays are why the test gets 15 seconds.
    demo.switches.add({ ...lookUp, times: 99, delayMs: 2000 });
    await pressAgain('V-779');
    expect(problem()).toMatch('ya figura pagada: no recibas otro pago');
    expect(payments()).toHaveLength(before);
  },
  15_000,
);
