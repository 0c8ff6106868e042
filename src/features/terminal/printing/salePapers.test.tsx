/*
 * Sells through the real checkout hooks against a demo service and counts what reaches paper or
 * the service's print jobs. A till is opened by openTill, a helper such as charge, save or
 * addRound ends the sale, and waitFor then watches the papers of the paired test printers. Offline
 * cases cut the line first and send the queue later, to see that a dish which is already on paper
 * is not cooked twice. The cart, the query cache and the demo's state are shared by the steps of a
 * test, so the order of those steps matters.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { openOrdersAt } from '#demo/flows/orderBook';
import { queueKitchenTicket } from '#demo/flows/printJobs';
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId, paymentMethodId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { itemId } from '#demo/seed/inventory';
import { printerId } from '#demo/seed/printers';
import { addLine, cart, newOrders, queued, sendQueued, setLine, shift } from '#tests/checkoutShift';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { setClockAhead } from '#tests/setClockAhead';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { categoriesQuery } from '@/domain/catalog/categories/categoryQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { openOrdersQuery, tablesQuery } from '@/domain/room/tables/tableQueries';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { listOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSales';
import {
  changeOfflineSales,
  refreshOfflineSales,
  retryOfflineSales,
} from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { atTable } from '@/domain/sales/offline-queue/decisions/waysOut';
import { dropRoundOf } from '@/domain/sales/offline-queue/kitchen/handOnTicket';
import { flushOffline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { useChargeTotals } from '@/features/checkout/charge/useChargeTotals';
import { NO_PROMOTION } from '@/features/checkout/charge/usePromotionPreview';
import { useSplitPaymentFlow } from '@/features/checkout/split/useSplitPaymentFlow';
import { prepareKitchenTickets } from '@/printing/kitchen-tickets/prepareKitchenTickets';
import type { TicketRecord } from '@/printing/kitchen-tickets/TicketRecord';
import { dishesOnPaper, openTickets } from '@/printing/kitchen-tickets/ticketRecords';
import { setKitchenPrinter } from '@/printing/paired-printers/thermalPrinters';
import { useTerminalPrinting } from '../screen/useTerminalPrinting';

// No test may open the system's print dialog.
jest.mock('@/platform/printHtml', () => ({ printHtml: jest.fn() }));
// The mock returns at once, so papers that are printed in sequence do not slow the tests down.
jest.mock('@/printing/transport/pause', () => ({ pause: jest.fn() }));
jest.spyOn(console, 'warn').mockImplementation();

/**
 * Joins the hooks that a checkout screen needs. The reactions of useTerminalPrinting go into the
 * checkout, and through them the end of a sale leads to paper.
 */
function useTill() {
  const checkout = usePosCheckout(useTerminalPrinting().reactions);
  const { shown, total } = useChargeTotals(checkout, NO_PROMOTION);
  const split = useSplitPaymentFlow({ checkout, total, onDone: () => undefined });
  return { checkout, shown, split };
}

/**
 * Waits for the payment methods, because charge selects one right after. The till is handed out as
 * a function, since each render replaces result.current and a kept value would be out of date.
 */
async function openTill() {
  const { result, unmount } = renderHook(useTill, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.checkout.methods).not.toEqual([]));
  return { till: () => result.current, close: unmount };
}

type Till = Awaited<ReturnType<typeof openTill>>['till'];

/**
 * Each step has its own act, so that the next call of till() reads what the last one has rendered.
 * Resolves to what checkout returns, which the tests read as whether the sale went through.
 */
async function charge(till: Till, method = 'Efectivo') {
  act(() => till().checkout.selectMethod(paymentMethodId(method)));
  act(() => till().checkout.setAmountReceived('20000'));
  if (method === 'Gift card') act(() => till().checkout.setGiftCardCode(SAMPLE_CARDS.full));
  return act(() => till().checkout.checkout(till().shown));
}

/**
 * Pays 1000 by the first method and leaves the second part without a typed amount. The second line
 * can be addressed only after addLine has rendered it.
 */
async function chargeInParts(till: Till) {
  const [part] = till().split.lines;
  act(() => till().split.setMethod(part?.id ?? '', paymentMethodId('Débito')));
  act(() => till().split.setAmount(part?.id ?? '', '1000'));
  act(() => till().split.addLine());
  act(() => till().split.setMethod(till().split.lines[1]?.id ?? '', paymentMethodId('Efectivo')));
  return act(() => till().split.confirm());
}

const save = (till: Till) => act(() => till().checkout.openTab());

/**
 * Needs an order that was saved before, and throws without one. The cart is emptied first, so that
 * the round consists of the Espresso alone.
 */
async function addRound(till: Till) {
  const order = newOrders()[0];
  if (!order) throw new Error('There is no account.');
  act(() => cart().clearOrder());
  act(() => cart().attachToOrder(order));
  addLine('Espresso', '1990.00');
  return act(() => till().checkout.confirmRound());
}

/**
 * Cuts the line when the sale starts, not when the till opens, because the till has to load its
 * payment methods first. It does not restore the line afterwards.
 */
const offline = (sell: (till: Till) => Promise<unknown>) => async (till: Till) => {
  setLine(false);
  return sell(till);
};

/** Each way in which a sale ends, with whether its customer gets a receipt. */
const WAYS: [string, (till: Till) => Promise<unknown>, boolean][] = [
  ['saved', save, false],
  ['a round', addRound, false],
  ['cash', charge, true],
  ['card', (till) => charge(till, 'Débito'), true],
  ['gift card', (till) => charge(till, 'Gift card'), true],
  ['in parts', chargeInParts, true],
  ['saved offline', offline(save), false],
  ['cash offline', offline(charge), true],
  ['in parts offline', offline(chargeInParts), true],
];

const freeTable = () =>
  [...shift.demo.state.tables.values()].find(
    ({ status, locationId }) => status === 'AVAILABLE' && locationId === BRANCHES.center,
  )?.id ?? null;

/**
 * The ways take turns with these: the first is TAKEAWAY, the second DINE_IN, the third DELIVERY,
 * and the fourth is TAKEAWAY again.
 */
const MODES = ['TAKEAWAY', 'DINE_IN', 'DELIVERY'] as const;

// Each row gives the printers to pair, the first with default values, and whether the branch lets
// a device without one pass its papers on to others.
it.each([
  ['with a printer for each', [{}, { deviceId: 'cocina' }], true],
  ['with one for receipts', [{}], true],
  ['without any, and a station in the house', [], true],
  ['without any, where no other device may print', [], false],
])('each sale of a device %s reaches the kitchen once', async (_device, printers, mayRelay) => {
  setToastAdapter({ add: () => '' });
  prepareKitchenTickets();
  const { settings } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings ?? {}, { relayPrintWhenNoPrinter: mayRelay });
  const { papers } = pairTestPrinters(...printers);
  // With two printers the second has to be named as the kitchen's.
  if (printers.length > 1) act(() => setKitchenPrinter('cocina'));
  const jobs = () => [...shift.demo.state.printJobs.values()].map(({ type }) => type);
  // Takes the papers away as it reads them. A paper that mentions a total counts as a receipt.
  // jobs() builds a new list on each call, so its splice leaves the service's jobs alone, and the
  // wait below has to clear those itself.
  const takePapers = () => [
    ...papers.splice(0).map((paper) => (/total/i.test(paper) ? 'receipt' : 'kitchen')),
    ...jobs()
      .splice(0)
      .map((type) => (type === 'TICKET_CLIENTE' ? 'receipt' : 'kitchen')),
  ];
  // All ways run in one test on the same shift, and their order counts: a round needs the order
  // that the way before it has saved.
  for (const [index, [way, sell, hasReceipt]] of WAYS.entries()) {
    shift.demo.state.printJobs.clear();
    // A way that leaves its dishes in the cart hands them to the next one, and an emptied cart
    // gets two Espressos.
    if (cart().items.length === 0) addLine('Espresso', '1990.00', 2);
    const mode = MODES[index % MODES.length] ?? 'TAKEAWAY';
    act(() => cart().setDiningMode(mode));
    // A table is set for guests who eat in, and for no other mode.
    if (mode === 'DINE_IN') act(() => cart().setTable(freeTable(), 'T'));
    const { till, close } = await openTill();
    const isSold = await sell(till);
    // The name of the way is part of the comparison, so that a failure in this loop says which one
    // it was.
    expect([way, isSold, till().checkout.error]).toEqual([way, true, null]);
    const isOffline = way.endsWith('offline');
    const isPrintedHere = printers.length > 0;
    // Sent before the papers are counted, so that a second ticket caused by the sending would be
    // among them.
    if (isOffline) await sendQueued();
    const isWanted = isPrintedHere || mayRelay;
    // The customer of a sale that waited for the network has gone.
    const receipts = hasReceipt && (isPrintedHere || !isOffline) ? ['receipt'] : [];
    // Paid in cash without a printer but with a station in the house, a sale gives a receipt and a
    // kitchen paper. Sold offline there, it gives the kitchen paper alone. Where nobody may print
    // for this device, nothing is expected.
    const expected = isWanted ? [...receipts, 'kitchen'] : [];
    // Papers may arrive over several attempts of the wait, and each attempt takes away what it
    // saw, so they are gathered outside of it. The name hides the imported helper within this
    // loop.
    const found: string[] = [];
    await waitFor(() => {
      found.push(...takePapers());
      shift.demo.state.printJobs.clear();
      // Both lists are sorted, because receipt and ticket may arrive in either order.
      expect([way, ...found.sort()]).toEqual([way, ...expected.sort()]);
    });
    close();
  }
});

/** Saved for a free table, whose guests have said it. */
async function orderMore(till: Till) {
  // The first sale still waits in the queue, so the table is still free in the service's state and
  // the second call of freeTable finds the same one. The second order carries no note of its own:
  // the allergy has to come from the first.
  act(() => cart().setTable(freeTable(), 'T'));
  act(() => cart().updateNotes('Alergia al gluten'));
  await save(till);
  await refreshOfflineSales();
  addLine('Espresso', '1990.00');
  act(() => cart().setTable(freeTable(), 'T'));
  return save(till);
}

/**
 * Adds to the account that is open at table 2 by saveRound, which keeps the round for later, where
 * addRound uses confirmRound.
 */
async function saveRound(till: Till) {
  const account = found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account');
  act(() => cart().attachToOrder(account));
  act(() => cart().setTable(account.tableId, '2'));
  addLine('Espresso', '1990.00');
  return act(() => till().checkout.saveRound());
}

// Each row names the way of selling, the table, and whether its paper has to tell the allergy. The
// last row guards against telling it to guests whom it does not concern.
it.each<[string, (till: Till) => Promise<unknown>, string, boolean]>([
  ['a round', saveRound, '2', true],
  ['an order of its own', save, '2', true],
  ['what is paid at once', charge, '2', true],
  ['an order for a table that was joined to theirs', save, 'T3', true],
  ['an order for a table whose first one waits, too', orderMore, 'T4', true],
  ['an order of others', save, 'T4', false],
])('without a network, the kitchen’s paper tells the allergy of a table: %s', async (...row) => {
  const [, sell, table, isTold] = row;
  setToastAdapter({ add: () => '' });
  const { papers } = pairTestPrinters({});
  const { tables } = shift.demo.state;
  // The allergy is noted on the account of table 2, and T3 is joined to that table, before the
  // till reads either. Offline it can go by nothing but what it has read.
  found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account').notes = 'Alergia al gluten';
  found(tables.get(tableId('T3')), 'T3').mergedIntoTableId = tableId('2');
  // A stale time of zero forces a new request, since an earlier answer in the cache would lack the
  // note and the joined table.
  await queryClient.fetchQuery({ ...tablesQuery(BRANCHES.center), staleTime: 0 });
  await queryClient.fetchQuery({ ...openOrdersQuery(BRANCHES.center), staleTime: 0 });
  const { till, close } = await openTill();
  act(() => cart().setTable(tableId(table), table));
  expect(await offline(sell)(till)).toBe(true);
  // A sale that is paid at once prints a receipt, too, which is left out here.
  const tickets = () => papers.filter((paper) => !/total/i.test(paper));
  // The guests who order more have two sales waiting, and each gives a ticket.
  await waitFor(() => expect(tickets()).toHaveLength(sell === orderMore ? 2 : 1));
  // Splitting gives one piece more than the text occurs. Two pieces mean that the allergy stands
  // there exactly once, and one piece that it is absent.
  expect(tickets().at(-1)?.split('Alergia al gluten')).toHaveLength(isTold ? 2 : 1);
  // Others may sit there once it is sent.
  expect((await queued()).at(-1)?.order?.notes).toBeUndefined();
  close();
});

async function sellCoffeeOffline(till: Till) {
  act(() => cart().clearOrder());
  addLine('Espresso', '1990.00');
  await offline(save)(till);
}

/**
 * A round needs an account, so whatever is in the cart is saved first. The Espresso comes with the
 * round.
 */
async function addCoffeeLater(till: Till) {
  await save(till);
  await addRound(till);
}

// The last two columns are changes to the coffee category: one before the till reads the catalog,
// the other after it.
it.each([
  ['of a hidden category, sold without a network', sellCoffeeOffline, { isActive: false }, {}],
  [
    'whose category moved there later',
    addCoffeeLater,
    { printStation: 'COCINA' },
    { printStation: 'BARRA' },
  ],
])('a drink %s comes out at the bar', async (_which, sell, before, since) => {
  setToastAdapter({ add: () => '' });
  const { papers, from } = pairTestPrinters({}, { deviceId: 'barra', station: 'BARRA' });
  const coffees = found(shift.demo.state.categories.get(categoryId('Cafetería')), 'the coffees');
  Object.assign(coffees, before);
  // Fills the cache between the two changes. In the second row the till therefore still knows
  // COCINA as the station, while the service already has BARRA.
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  await queryClient.fetchQuery(categoriesQuery);
  Object.assign(coffees, since);
  const { till, close } = await openTill();
  await sell(till);
  // The ticket of the first save may come before, so the last paper is the one that counts, and
  // with it the device it came from.
  await waitFor(() => expect(papers.at(-1)).toContain('Espresso'));
  expect(from.at(-1)).toBe('barra');
  close();
});

it('cooks read on their screen which dishes of a sale without network are on paper', async () => {
  setToastAdapter({ add: () => '' });
  prepareKitchenTickets();
  const { off } = pairTestPrinters({}, { deviceId: 'barra', station: 'BARRA' });
  // The bar's printer is off, so the Espresso can not come out while the Barros Luco does.
  off.add('barra');
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  await queryClient.fetchQuery(categoriesQuery);
  // Saved and paid sales are both tried, as each takes its own way to its ticket.
  for (const sell of [save, charge]) {
    act(() => cart().clearOrder());
    addLine('Barros Luco', '7900.00');
    addLine('Espresso', '1990.00');
    const { till, close } = await openTill();
    await offline(sell)(till);
    const [sale] = await queued();
    // One of the two dishes is on paper. The sale may be sent only once that is recorded, because
    // the note for the cooks is made from it.
    await waitFor(async () =>
      expect(await dishesOnPaper(sale?.id ?? '')).toHaveProperty('size', 1),
    );
    await sendQueued();
    const notes = newOrders()
      .at(-1)
      ?.items.map((item) => item.notes);
    // The dish on paper gets the time and the remark in front of its own note. The other keeps its
    // note unchanged, so cooks know that it is still to be made.
    expect(notes).toEqual([
      expect.stringMatching(/^Vendido sin conexión: \d\d:\d\d, ya salió en papel · sin sal$/),
      'sin sal',
    ]);
    close();
  }
});

// The flag says whether the account has no dishes yet, as after a check-in.
it.each([
  ['the first round of guests who have checked in', true],
  ['a later round', false],
])('%s comes out once when it is saved as the line breaks', async (_which, isEmpty) => {
  setToastAdapter({ add: () => '' });
  prepareKitchenTickets();
  const { branches, printJobs } = shift.demo.state;
  // The branch names a kitchen printer other than the one paired here, so a round that reaches the
  // service is queued there as well.
  Object.assign(branches.get(BRANCHES.center)?.settings ?? {}, {
    defaultKitchenPrinterId: printerId('Cocina'),
  });
  const { papers } = pairTestPrinters({ printerId: printerId('Caja') });
  const { till, close } = await openTill();
  act(() => cart().setTable(freeTable(), 'T'));
  await save(till);
  const account = newOrders()[0];
  if (!account) throw new Error('There is no account.');
  // The ticket of the first save may come out here or wait as a job of the service. Either way it
  // is removed, so that the counts below concern the round alone.
  await waitFor(() => expect(papers.length + printJobs.size).toBe(1));
  papers.splice(0);
  printJobs.clear();
  // Both sides have to agree: the service's account loses its dishes, and the cart is told so by
  // isEmpty.
  if (isEmpty) account.items = [];
  act(() => cart().attachToOrder({ ...account, isEmpty }));
  act(() => cart().setTable(account.tableId, 'T'));
  addLine('Espresso', '1990.00');
  const path = `pos-orders/${account.id}/modify`;
  // The request for the round gets lost, so confirmRound fails and the dish stays in the cart. The
  // same dish is then saved offline, which is where a second paper could come from.
  shift.demo.switches.add({ method: 'POST', path, lose: 'request', times: 9 });
  expect(await act(() => till().checkout.confirmRound())).toBe(false);
  shift.demo.switches.clear();
  setLine(false);
  expect(await act(() => till().checkout.saveRound())).toBe(true);
  const isOut = ({ state }: TicketRecord) => state.is === 'out early';
  // The ticket has been printed here before the service knows of the round. Sending must find it
  // in this state.
  await waitFor(async () => expect((await openTickets()).some(isOut)).toBe(true));
  expect(papers).toHaveLength(1);
  // Cooks would look for an earlier one.
  expect(/RONDA/.test(papers[0] ?? '')).toBe(!isEmpty);
  await sendQueued();
  // The kitchen's tablet finds nothing to print.
  const statuses = () => [...printJobs.values()].map(({ status }) => status);
  // The service queues the round on arrival, and the job ends as printed although no second paper
  // came out.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
  expect(papers).toHaveLength(1);
  close();
});

it('a dish that was added to an order in the kitchen comes out once, where the service prints rounds', async () => {
  setToastAdapter({ add: () => '' });
  prepareKitchenTickets();
  // The demo's branch now has a kitchen printer, and the same one is paired here. The service and
  // the till could both print the dishes.
  await shift.handOver('caja@boldo.test');
  shift.setBranch({ defaultKitchenPrinterId: printerId('Cocina') });
  const { papers } = pairTestPrinters({ printerId: printerId('Cocina') });
  const { till, close } = await openTill();
  // A condition that also acts: it moves the order to the kitchen at the moment the payment
  // arrives, then returns true so that the refusal applies.
  const begin = () => {
    for (const order of newOrders()) order.status = 'PREPARING';
    return true;
  };
  const payment = { method: 'POST', path: 'pos-orders/*/payments' };
  shift.demo.switches.add({ ...payment, answer: { status: 422 }, when: begin });
  // The order exists by now, but its payment is refused. The Espresso is added to that order, and
  // the second charge completes it.
  expect(await charge(till, 'Débito')).toBe(false);
  addLine('Espresso', '1990.00');
  expect(await charge(till, 'Débito')).toBe(true);
  const isKitchen = (paper: string) => !/total/i.test(paper);
  await waitFor(() => expect(papers.filter(isKitchen)).toHaveLength(1));
  // Both dishes stand on one paper. The s flag lets the pattern run across its lines.
  expect(papers.find(isKitchen)).toMatch(/Barros Luco.*Espresso/s);
  // The kitchen's tablet finds nothing to print.
  const statuses = () => [...shift.demo.state.printJobs.values()].map(({ status }) => status);
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
  close();
});

describe('dishes that join an account come out once, where the service prints them too,', () => {
  const KITCHEN = printerId('Cocina');
  const isKitchen = (paper: string) => !/total/i.test(paper);
  /** As the stations of other devices and of this one take them. */
  const waiting = () =>
    [...shift.demo.state.printJobs.values()].filter(({ status }) => status !== 'PRINTED');

  // The first attempt is turned down with a question, because the table has an open account. The
  // second one answers that the dishes should join it.
  async function join(till: Till) {
    expect(await save(till)).toBe(false);
    expect(till().checkout.joinTablePrompt).toBe(true);
    return act(() => till().checkout.openTab({ joinExisting: true }));
  }

  // Offline the till can not ask the service. The seat says that the table is taken but names no
  // account, and the queue has to find it when it is sent.
  const joinOffline = async (till: Till) => {
    setLine(false);
    const seat = { isTaken: true, accountIds: [] };
    expect(await act(() => till().checkout.openTab({ seat }))).toBe(true);
    await sendQueued();
    return true;
  };

  // isHere pairs the kitchen's own printer with this device, and isEmpty takes the dishes off the
  // account first.
  const HOUSES: [string, (till: Till) => Promise<boolean>, { isHere?: true; isEmpty?: true }][] = [
    ['beside others, with the kitchen printer here', join, { isHere: true }],
    ['beside others, with that elsewhere', join, {}],
    ['as the first after a check-in, with that here', join, { isHere: true, isEmpty: true }],
    ['as the first after a check-in, with that elsewhere', join, { isEmpty: true }],
    // Elsewhere, what the service prints of them says that they are on paper.
    ['from the queue, with that here', joinOffline, { isHere: true }],
  ];
  it.each(HOUSES)('%s', async (_how, add, { isHere, isEmpty }) => {
    setToastAdapter({ add: () => '' });
    prepareKitchenTickets();
    await shift.handOver('caja@boldo.test');
    shift.demo.settings.joinsOpenOrders = true;
    shift.setBranch({ defaultKitchenPrinterId: KITCHEN });
    const { papers } = pairTestPrinters({ printerId: isHere ? KITCHEN : printerId('Caja') });
    // Where the kitchen printer is elsewhere, a second device has to print the service's jobs, or
    // nothing would come out.
    const tablet = isHere ? null : kitchenTablet(shift.demo, KITCHEN);
    const { till, close } = await openTill();
    const account = found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account');
    if (isEmpty) account.items = [];
    act(() => cart().setTable(tableId('2'), '2'));
    expect(await add(till)).toBe(true);
    // The papers of both devices are counted together, so a dish that each of them printed once
    // would show up as two.
    const out = () => [...papers.filter(isKitchen), ...(tablet?.papers ?? [])];
    await waitFor(() => expect(out()).toHaveLength(1));
    // Tickets of other orders do not matter here, nor do those that are left to the queue.
    const isAtWork = ({ state, orderId }: TicketRecord) =>
      orderId === account.id && state.is !== 'queued';
    // One paper alone proves little while something may still print. Once no ticket is at work and
    // no job waits, the count is final.
    await waitFor(async () => {
      expect((await openTickets()).some(isAtWork)).toBe(false);
      expect(waiting()).toEqual([]);
    });
    expect(out()).toEqual([expect.stringMatching(/Barros Luco/)]);
    // A second print that is marked as a repeat or a copy would not do either.
    expect(out()[0]).not.toMatch(/REPETIDA|COPIA/);
    tablet?.switchOff();
    close();
  });

  it('and a colleague’s earlier ones of the same stay in the queue', async () => {
    setToastAdapter({ add: () => '' });
    prepareKitchenTickets();
    await shift.handOver('caja@boldo.test');
    shift.demo.settings.joinsOpenOrders = true;
    shift.setBranch({ defaultKitchenPrinterId: KITCHEN });
    const { papers } = pairTestPrinters({ printerId: KITCHEN });
    const { till, close } = await openTill();
    const account = found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account');
    // Same name and same quantity as in the cart, so that the colleague's dish can be told from
    // the new one by its age but not by its looks.
    const same = { productNameSnapshot: 'Barros Luco', quantity: cart().items[0]?.quantity ?? 0 };
    const earlier = { ...found(account.items[0], 'a dish'), ...same, id: 'earlier' };
    account.items.push(earlier);
    queueKitchenTicket(shift.demo, account, [earlier]);
    // From here on the service queues no rounds, so the one job that exists is the colleague's.
    shift.demo.settings.queuesRounds = false;
    const known = (await openTickets()).map(({ id }) => id);
    // 181 seconds, so the earlier job is a little over three minutes older than the dishes that
    // now join.
    const clock = setClockAhead(181_000);
    act(() => cart().setTable(tableId('2'), '2'));
    expect(await joinOffline(till)).toBe(true);
    await waitFor(() => expect(papers.filter(isKitchen)).toHaveLength(1));
    // Tickets that were open before are left out, as the colleague's may stay.
    const isNew = ({ id }: TicketRecord) => !known.includes(id);
    await waitFor(async () => expect((await openTickets()).some(isNew)).toBe(false));
    // The job still waits: printing the new dishes must not mark the earlier ones as done.
    expect(waiting()).toMatchObject([{ status: 'PENDING' }]);
    clock.mockRestore();
    close();
  });
});

const CEVICHE = 'Ceviche de reineta';

/**
 * The line has to be back before the queue is flushed.
 */
async function comeBack() {
  setLine(true);
  await flushOffline();
}

/** People send it on once there is fish again. */
async function refuseAtFirst() {
  // The branch blocks sales without stock, and the fish is at zero when the queue is first sent.
  // With 90 in stock, the same sale is tried again.
  const { branches, inventoryItems } = shift.demo.state;
  Object.assign(branches.get(BRANCHES.center)?.settings ?? {}, {
    inventoryBlockOnInsufficient: true,
  });
  const fish = inventoryItems.get(itemId('Reineta')) ?? {};
  Object.assign(fish, { quantityOnHand: '0' });
  await comeBack();
  Object.assign(fish, { quantityOnHand: '90' });
  await retryOfflineSales(listOfflineSales(await queued()));
}

/** People send it to the table where its guests are by now. */
async function sendNextDay() {
  const yesterday = new Date(Date.now() - 24 * 3_600_000).toISOString();
  for (const { id } of await queued()) {
    // Moves the kitchen ticket back by 24 hours within the stored sale. A sale without a ticket
    // stays as it is.
    await getSyncStore().change(id, ({ kitchenTicket, ...sale }) => ({
      ...sale,
      kitchenTicket: kitchenTicket && {
        ...kitchenTicket,
        dishes: { ...kitchenTicket.dishes, createdAt: yesterday },
      },
    }));
  }
  await comeBack();
  const table = { id: freeTable() ?? '', code: 'T' };
  // What the flush has left in the queue is given a free table, which sends it on.
  await changeOfflineSales(listOfflineSales(await queued()), atTable(table));
}

// The number is how often the Ceviche comes out in all. Refused on the same day it stays at one
// paper, and its note tells the cooks so. On another day it is printed again, with its plain note.
it.each([
  ['was refused at first is cooked once', refuseAtFirst, 1, /ya salió en papel/],
  ['is wanted on another day is cooked then', sendNextDay, 2, /^sin sal$/],
])('a dish on paper that %s', async (_what, sendOn, times, note) => {
  setToastAdapter({ add: () => '' });
  prepareKitchenTickets();
  const { papers } = pairTestPrinters({});
  act(() => cart().clearOrder());
  addLine('Barros Luco', '7900.00');
  // The Ceviche is added last, so it is the last item of the order whose note is read below.
  addLine(CEVICHE, '8900.00');
  const { till, close } = await openTill();
  await offline(save)(till);
  const tickets = () => papers.filter((paper) => paper.includes('Ceviche')).length;
  await waitFor(() => expect(tickets()).toBe(1));
  const [sale] = await queued();
  // Both dishes have to be recorded as on paper before the sale goes on, or the note could not
  // mention it.
  await waitFor(async () => expect(await dishesOnPaper(sale?.id ?? '')).toHaveProperty('size', 2));
  await sendOn();
  expect(await queued()).toEqual([]);
  const notes = newOrders().at(-1)?.items.at(-1)?.notes;
  expect(notes).toMatch(note);
  // A ticket of which a part is done keeps the remainder in rest, which then counts instead of all
  // its dishes.
  const isOwed = ({ dishes, rest }: TicketRecord) =>
    (rest ?? dishes)?.items.some(({ productNameSnapshot }) => productNameSnapshot === CEVICHE);
  // Waits until no open ticket has the dish left to print, so that a late second paper would be
  // counted.
  await waitFor(async () => expect((await openTickets()).some(isOwed)).toBe(false));
  expect(tickets()).toBe(times);
  close();
});

it('a dish that was added to an order minutes before it is charged comes out once, too', async () => {
  setToastAdapter({ add: () => '' });
  prepareKitchenTickets();
  await shift.handOver('caja@boldo.test');
  shift.setBranch({ defaultKitchenPrinterId: printerId('Cocina') });
  pairTestPrinters({ printerId: printerId('Cocina') });
  const account = found(openOrdersAt(shift.demo.state, tableId('2'))[0], 'the account');
  const added = { ...found(account.items[0], 'a dish'), id: 'added' };
  account.items.push(added);
  // The service has queued the dish as a round when it was added.
  queueKitchenTicket(shift.demo, account, [added]);
  const clock = setClockAhead(181_000);
  // Taken after the clock has moved, so the sale is 181 seconds younger than the queued ticket of
  // the same dish.
  const createdAt = new Date(Date.now()).toISOString();
  const sold = { ...account, offlineId: 'charged late', items: [added], createdAt };
  // Called directly, without a till. The ticket of the round has to be found by its order and
  // dishes, and ends as printed without a second paper.
  await dropRoundOf(sold as unknown as PrintedOrder, account.id);
  const statuses = () => [...shift.demo.state.printJobs.values()].map(({ status }) => status);
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
  clock.mockRestore();
});
