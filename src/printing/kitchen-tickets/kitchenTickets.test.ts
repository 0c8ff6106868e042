/*
 * Runs kitchen tickets from sale to paper against the demo service, with test printers and the
 * real stored records. Tickets enter through bringNewTicket or oweTicket, are taken up again by
 * bringOwedTickets, bringFailedTicket or by hand, and show up as paper here, as jobs at the
 * service or as notices. Faults are switched on at the demo service, and a restart is played by
 * putting a stored record into the state that a closed app would leave. Shift, order ids and
 * notice titles are set anew before each test, and storage is emptied afterwards, so that no owed
 * ticket reaches the next one.
 */
import { setClockAhead } from '#tests/setClockAhead';
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { writePaper } from '#demo/flows/kitchenPapers';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { runMutation } from '@/core/writes/runMutation';
import { categoriesQuery } from '@/domain/catalog/categories/categoryQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import { transitionMutation } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { sendOnToKitchen } from '@/domain/orders/sentToKitchen';
import type { PosOrder } from '@/domain/orders/types';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { keyValueStore } from '@/platform/keyValueStore';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import { pause } from '../transport/pause';
import type { ThermalTransport } from '../transport/ThermalTransport';
import { setThermalTransportFactory } from '../transport/transportRegistry';
import { bringFailedTicket, bringNewTicket, bringOwedTickets } from './bringTicket';
import { ownTickets } from './ownTickets';
import { prepareKitchenTickets } from './prepareKitchenTickets';
import { printByHand, printFailedTicket } from './printByHand';
import { changeTicket, findTicket, oweTicket, useUnprintedTickets } from './ticketRecords';

// The faults in these tests are deliberate, so their logging is silenced. An unexpected warning
// stays hidden here, too.
jest.spyOn(console, 'warn').mockImplementation();
jest.spyOn(console, 'error').mockImplementation();

const UNSENT = 'No se pudo enviar la comanda';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Order ids as the demo service holds them at the start of a test. Tests pick orders by index, so
 * ids[0] and ids[1] are two different orders.
 */
let ids: string[];
let titles: string[];

beforeEach(async () => {
  titles = [];
  // What `add` returns serves as the notice's id. Here that is the new length of the list as text,
  // so each notice gets its own.
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  shift = await startTestShift();
  ids = [...shift.demo.state.orders.keys()];
});
afterEach(async () => {
  // Records outlive a test in storage. Left there, they would be picked up by the next
  // bringOwedTickets and add papers or jobs that its test doesn't expect.
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

/**
 * The ticket takes the id of its order, so telling twice with the same index is the same ticket,
 * not a second one.
 */
const tell = (index = 0) => bringNewTicket({ id: ids[index] ?? '', orderId: ids[index] ?? '' });
/**
 * Lists one entry per job, repeats included. Comparing it with a plain list of ids therefore also
 * proves that nothing was queued twice.
 */
const jobs = () => [...shift.demo.state.printJobs.values()].map(({ orderId }) => orderId);

it('keeps what a printer did not print until somebody has seen to it, and prints nothing else then', async () => {
  // Two dishes are needed so that each goes to a printer of its own: one to the station BARRA, the
  // other, without a station, to the remaining printer.
  const order = [...shift.demo.state.orders.values()].find(({ items }) => items.length === 2);
  const id = order?.id ?? '';
  const [drink, dish] = order?.items ?? [];
  Object.assign(drink ?? {}, { printStation: 'BARRA' });
  Object.assign(dish ?? {}, { printStation: null });
  const { papers, broken } = pairTestPrinters({}, { deviceId: 'barra', station: 'BARRA' });
  const { result } = renderHook(() => useUnprintedTickets(BRANCHES.center));
  // A broken printer leaves doubt whether paper came out, unlike one that is off. That is why the
  // later paper must carry "PUEDE ESTAR REPETIDA".
  broken.add('barra');
  await bringNewTicket({ id, orderId: id });
  expect(titles).toEqual(['No se pudo imprimir la comanda de BARRA']);
  // Taking the papers out while counting them leaves the list empty, so the checks below see only
  // what is printed afterwards.
  expect(papers.splice(0)).toHaveLength(1);
  await waitFor(() =>
    expect(result.current).toMatchObject([
      { id, state: { problem: 'Puede no haber salido en BARRA' } },
    ]),
  );
  // The same sale told again must not print by itself, neither the half that came out nor the one
  // in doubt. Only the explicit call below does.
  await bringNewTicket({ id, orderId: id });
  expect(papers).toEqual([]);
  broken.clear();
  await bringFailedTicket(id);
  expect(papers).toEqual([expect.stringContaining(String(drink?.productNameSnapshot))]);
  expect(papers[0]).toContain('PUEDE ESTAR REPETIDA');
  await waitFor(() => expect(result.current).toEqual([]));
});

it('leaves what a newer version has stored to people, who find all but what is done under "Sin imprimir"', async () => {
  const { papers } = pairTestPrinters({});
  const { result } = renderHook(() => useUnprintedTickets(BRANCHES.center));
  const [open = '', done = ''] = ids;
  const soldAt = new Date().toISOString();
  // Writes the raw text past the record functions, since those would store the shape of this
  // version.
  const stored = (id: string, state: object) =>
    [
      `kova.kitchenTicket/${id}`,
      JSON.stringify({ id, orderId: null, soldAt, shape: 99, state }),
    ] as const;
  // The first state has no `is` that this version could read, so it has to count as open. The
  // second has unknown fields as well, but says `done`, which is enough to keep it off the list.
  const records = [stored(open, { phase: 4 }), stored(done, { is: 'done', phase: 5 })];
  await keyValueStore.multiSet(records);
  await bringOwedTickets();
  // Their sales reach the service only now.
  await tell(0);
  await tell(1);
  expect(papers).toEqual([]);
  // Compared as raw text: a record that this version can't fully read must not be rewritten, or
  // the newer version would lose what it had noted.
  expect(await keyValueStore.multiGet(records.map(([key]) => key))).toEqual(records);
  await waitFor(() => expect(result.current).toMatchObject([{ id: open }]));
  // Printing by hand is what may replace such a record. The paper is marked as possibly repeated,
  // because the stored state can't tell whether it came out before.
  await printFailedTicket(open);
  expect(papers).toEqual([expect.stringContaining('PUEDE ESTAR REPETIDA')]);
  await waitFor(() => expect(result.current).toEqual([]));
  expect(await findTicket(open)).toMatchObject({ state: { is: 'done' } });
});

it('prints what had failed as its order stands by then', async () => {
  const { orders, tables } = shift.demo.state;
  // It needs a table to be moved from, and a second dish so that something is left to print once
  // one is removed.
  const order = found(
    [...orders.values()].find(({ items, tableId }) => tableId && items.length > 1),
    'a table with two dishes',
  );
  const { id, items } = order;
  // Eleven minutes are enough for the paper to say "ATRASADA", but not so long that the ticket is
  // dropped as hours old.
  const soldAt = new Date(Date.now() - 11 * 60_000).toISOString();
  const { papers, off } = pairTestPrinters({});
  off.add('caja');
  await bringNewTicket({ id, orderId: id, tableLabel: 'T9', soldAt });
  // A second failed ticket of the same order, kept back for the case below in which the order is
  // voided.
  await bringNewTicket({ id: 'again', orderId: id, soldAt, wanted: 'anywhere' });
  off.clear();
  const moved = found(
    [...tables.values()].find((table) => table.id !== order.tableId),
    'a table',
  );
  // Changes the order at the service behind the app's back. The paper must show the new table, not
  // the "T9" that the ticket was given, and must leave out the removed dish.
  order.tableId = moved.id;
  const [gone] = items.splice(0, 1);
  await bringFailedTicket(id);
  expect(papers).toEqual([expect.stringContaining(`[MESA ${moved.code}]`)]);
  expect(papers[0]).not.toContain(` x ${gone?.productNameSnapshot}`);
  expect(papers[0]).toContain('ATRASADA');
  // The printer was off, so nothing can have come out and the paper is late without being a
  // possible repeat.
  expect(papers[0]).not.toContain('REPETIDA');

  order.status = 'VOIDED';
  titles = [];
  await bringFailedTicket('again');
  expect(papers).toHaveLength(1);
  expect(titles).toEqual(['La orden ya se anuló: su comanda no se imprimió']);
});

it('forgets what nobody can ask for again, though a till stays open for weeks', async () => {
  pairTestPrinters({});
  await tell();
  // At 23 hours a finished ticket must still be known, so that the same sale told again isn't
  // printed twice. At 25 hours the next new ticket clears it away, without any restart.
  setClockAhead(23 * 3_600_000);
  await tell(1);
  expect(await findTicket(ids[0] ?? '')).toMatchObject({ state: { is: 'done' } });
  const clock = setClockAhead(25 * 3_600_000);
  await tell(2);
  await waitFor(async () => expect(await findTicket(ids[0] ?? '')).toBeNull());
  clock.mockRestore();
});

it('leaves a ticket to the server that queues it by itself', async () => {
  pairTestPrinters();
  const order = found(shift.demo.state.orders.get(ids[0] ?? ''), 'an order');
  order.createdAt = shift.demo.clock.iso();
  // Stands for the job that the server has queued by itself for this order, before the app gets to
  // it.
  addPrintJob(shift.demo, RESTAURANT, {
    printerId: printerId('Cocina'),
    orderId: order.id,
    type: 'COMANDA_COCINA',
    payloadJson: writePaper(shift.demo.state, order),
  });
  await tell();
  await tell(1);
  // The first order keeps the server's job and gets no second one. The other has none there, so
  // its job shows that the app does queue where it has to.
  expect(jobs()).toEqual([ids[0], ids[1]]);
});

it.each<[string, object]>([
  ['an outage', { lose: 'request' }],
  ['a stumble', { answer: { status: 500 } }],
])('goes on after %s and after a restart, unless the dish is hours old', async (_what, fault) => {
  pairTestPrinters();
  // Two posts fail, which is enough for the ticket to end as undelivered with a notice instead of
  // being saved by a quick repeat.
  const line = { method: 'POST', path: 'print-jobs', times: 2 };
  shift.demo.switches.add({ ...line, ...fault });
  await tell();
  expect(titles).toEqual(['La comanda no llegó a la cocina']);
  // The app is closed before it has asked for anything.
  await oweTicket({ id: 'new', orderId: ids[1] ?? '' });
  const soldAt = new Date(Date.now() - 3 * 3_600_000).toISOString();
  // oweTicket only stores the ticket. Of the two, the one sold three hours ago must not be cooked
  // any more and gets no job.
  await oweTicket({ id: 'old', orderId: ids[2] ?? '', soldAt });
  shift.demo.switches.clear();
  // Two runs at once, as when the network and the app come back together: each ticket must still
  // get a single job. Their order isn't fixed, hence the sorting.
  await Promise.all([bringOwedTickets(), bringOwedTickets()]);
  expect(jobs().sort()).toEqual([ids[0], ids[1]].sort());
});

it('tells whoever sells without a network of cooks who may wait for the dish, and nobody in a shop', async () => {
  const { printers, kdsScreens } = shift.demo.state;
  printers.clear();
  // Without an order id the sale isn't known to the service yet, so the ticket has to carry its
  // dishes itself.
  const sell = (id: string) => bringNewTicket({ id, orderId: null, dishes: sampleOrder() });
  await sell('to cooks with a screen');
  expect(titles.splice(0)).toEqual(['La comanda no llegó a la cocina']);
  // Screens are switched on in every new branch, and here nobody has made one.
  kdsScreens.clear();
  // Without this, the list of screens fetched for the first sale could still answer from the
  // cache.
  queryClient.clear();
  await sell('over a counter');
  expect(titles).toEqual([]);
  // This user can't find out whether there are screens. Not knowing must lead to the warning,
  // since a cook may be waiting for the dish.
  await shift.handOver('caja@boldo.test');
  await sell('by somebody who may not see screens');
  expect(titles).toEqual(['La comanda no llegó a la cocina']);
});

it('tells that the others arrived once the last sale is refused, and which dish did not', async () => {
  const texts: unknown[] = [];
  setToastAdapter({ add: ({ description }) => String(texts.push(description)) });
  const unsent: object = {
    tenantId: useCurrentUserStore.getState().user?.tenantId,
    createdAt: new Date().toISOString(),
    kitchenTicket: {},
    shown: { lines: [{ name: 'Charquicán' }] },
  };
  // The first look finds one sale still on its way, so nothing may be told yet. Each later look
  // finds two refused sales, and their equal dishes are added up to "2× Charquicán".
  const all = jest.fn().mockResolvedValue(Array(2).fill({ ...unsent, error: 'Ya no se vende' }));
  all.mockResolvedValueOnce([{ ...unsent, error: null }]);
  setSyncStore({ all, find: jest.fn(), enqueue: jest.fn(), change: jest.fn() });
  shift.setBranch({ autoprintKitchenTicket: false });
  await bringNewTicket({ id: ids[0] ?? '', orderId: ids[0] ?? '', isLate: true });
  expect(texts).toEqual([]);
  await waitFor(() => expect(texts).toEqual([expect.stringMatching(/no llegó: 2× Charquicán\.$/)]));
  // From here on the mocked store holds no sales, so a look that comes late finds nothing more to
  // tell.
  all.mockResolvedValue([]);
});

it('sends no second job for one whose answer got lost, however long the line stays dead', async () => {
  pairTestPrinters();
  // The job is created and only the answer gets lost. With the lookups failing as well, the app
  // can't know that yet and has to keep the ticket as owed instead of posting again blindly.
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', lose: 'answer' });
  shift.demo.switches.add({ method: 'GET', path: 'print-jobs', times: 2, lose: 'request' });
  await tell();
  shift.demo.switches.clear();
  await bringOwedTickets();
  // One job after the line is back: the app has to find the existing one before it queues
  // anything.
  expect(jobs()).toEqual([ids[0]]);
  // Nobody has printed it yet.
  expect(titles).toEqual(['La comanda no llegó a la cocina']);
});

it('prints nothing when a sale arrives hours after its dishes, unless somebody asks for it', async () => {
  pairTestPrinters();
  const soldAt = new Date(Date.now() - 3 * 3_600_000).toISOString();
  const ticket = { id: 'old', orderId: ids[2] ?? '', soldAt, isLate: true };
  await bringNewTicket(ticket);
  expect(jobs()).toEqual([]);
  // The same old sale under another id, because the first one is settled. Asking for it explicitly
  // overrides the age limit that held it back above.
  await oweTicket({ ...ticket, id: 'failed' });
  await bringFailedTicket('failed');
  expect(jobs()).toEqual([ids[2]]);
});

it('no longer says that the kitchen waits for a dish once nobody does', async () => {
  pairTestPrinters();
  const dismiss = jest.fn();
  // Returning the title as the notice's id lets the check on `dismiss` tell which notice was taken
  // away.
  setToastAdapter({ add: ({ title }) => title, dismiss });
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', times: 2, lose: 'request' });
  await tell();
  const soldAt = new Date(Date.now() - 3 * 3_600_000).toISOString();
  // Ages the stored ticket past the limit without moving the clock. The next run then gives it up,
  // and the notice about it has to go, too.
  await changeTicket(ids[0] ?? '', (known) => known && { ...known, soldAt });
  await bringOwedTickets();
  await waitFor(() => expect(dismiss).toHaveBeenCalledWith('La comanda no llegó a la cocina'));
});

it.each(['VOIDED', 'REFUNDED'])(
  'prints nothing of what was called off before the kitchen heard of it: %s',
  async (status) => {
    pairTestPrinters();
    // The fault has to outlast every try of all three tickets, so that the kitchen has heard of
    // none when the order is called off.
    shift.demo.switches.add({ method: 'POST', path: 'print-jobs', times: 9, lose: 'request' });
    await tell(0);
    await tell(1);
    const soldAt = new Date(Date.now() - 60_000).toISOString();
    // A round brings its own dishes and could be printed without reading its order. It must still
    // be held back when that order is called off.
    const round = { id: 'round', orderId: ids[0] ?? '', roundLabel: 'RONDA', soldAt };
    await bringNewTicket({ ...round, dishes: sampleOrder({}) });
    Object.assign(shift.demo.state.orders.get(ids[0] ?? '') ?? {}, { status });
    shift.demo.switches.clear();
    await bringOwedTickets();
    // Neither the first ticket nor the round of the order that was called off is queued, while the
    // untouched order still gets its job.
    expect(jobs()).toEqual([ids[1]]);
  },
);

it('prints in the kitchen of the branch that sold', async () => {
  const { papers } = pairTestPrinters({});
  // The device has moved on to another branch, but the ticket names the one that sold. The printer
  // paired here must stay silent, and the job goes to the service instead.
  useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach);
  await bringNewTicket({
    id: 'sale',
    orderId: ids[0] ?? '',
    branchId: BRANCHES.center,
    isLate: true,
  });
  expect(papers).toEqual([]);
  expect(jobs()).toEqual([ids[0]]);
});

it('leaves it to people whether a ticket came out over which the app was closed', async () => {
  let atPrinting: ReturnType<typeof findTicket> | undefined;
  const write = jest.fn(async () => {
    // Starts reading the record while the printer is being written to. That is the state in which
    // an app closed at this moment would leave it.
    atPrinting = findTicket('cut off');
  });
  const { result } = renderHook(() => useUnprintedTickets(BRANCHES.center));
  pairTestPrinters({});
  const transport: Partial<ThermalTransport> = { connect: async () => {}, write };
  setThermalTransportFactory(async () => transport as ThermalTransport);
  await bringNewTicket({ id: 'cut off', orderId: ids[0] ?? '' });
  const left = (await atPrinting) ?? null;
  // Puts that state back over the finished one, which plays the restart. The run that follows must
  // not write a second time, as the first paper may be out.
  await changeTicket('cut off', () => left);
  await bringOwedTickets();
  expect(write).toHaveBeenCalledTimes(1);
  await waitFor(() =>
    expect(result.current).toMatchObject([{ id: 'cut off', repeated: 'perhaps' }]),
  );
});

it('marks a round as repeated over whose sending the app was closed', async () => {
  pairTestPrinters();
  const { switches, state } = shift.demo;
  let atSending: ReturnType<typeof findTicket> | undefined;
  // `when` decides whether the switch applies. Returning false lets the request through unharmed,
  // so it serves only as a hook at the moment of sending. `??=` keeps the record of the first
  // sending.
  const noteRecord = () => {
    atSending ??= findTicket('round');
    return false;
  };
  switches.add({ method: 'POST', path: 'print-jobs', when: noteRecord });
  const dishes = sampleOrder({});
  await bringNewTicket({ id: 'round', orderId: ids[0] ?? '', roundLabel: 'RONDA', dishes });
  const left = (await atSending) ?? null;
  // With another value in `sentBy`, the sending no longer belongs to the running app, as after a
  // restart. Where it was unset it stays unset, since nothing was under way then.
  await changeTicket('round', () => left && { ...left, sentBy: left.sentBy && 'the last start' });
  await bringOwedTickets();
  const marked = expect.objectContaining({ mayBeRepeated: true });
  const papers = [...state.printJobs.values()].map(({ payloadJson }) => payloadJson);
  // A round may be queued twice here, but the second paper has to say so. The first one carries no
  // mark.
  expect(papers).toEqual([expect.not.objectContaining({ mayBeRepeated: true }), marked]);
});

it.each([
  ['nobody answered', true, { lose: 'answer' as const }],
  ['was refused', false, { answer: { status: 400 } }],
])(
  'a round whose sending %s may be repeated after a restart: %s',
  async (_how, mayBeRepeated, fault) => {
    pairTestPrinters();
    shift.demo.switches.add({ method: 'POST', path: 'print-jobs', ...fault });
    // Keeps the app from looking up whether the job exists, so only what is noted in the record
    // can decide about the mark.
    shift.demo.switches.add({ method: 'GET', path: 'print-jobs', times: 9, lose: 'request' });
    const dishes = sampleOrder({});
    await bringNewTicket({ id: 'round', orderId: ids[0] ?? '', roundLabel: 'RONDA', dishes });
    shift.demo.switches.clear();
    await changeTicket(
      'round',
      (known) => known && { ...known, sentBy: known.sentBy && 'the last start' },
    );
    await bringFailedTicket('round');
    // The last job is the one that counts: where just the answer was lost, the first sending has
    // left a job in the queue, too.
    const paper = [...shift.demo.state.printJobs.values()].at(-1)?.payloadJson;
    expect(Boolean((paper as KitchenTicketModel).mayBeRepeated)).toBe(mayBeRepeated);
  },
);

it('keeps the station of this device from being faster after a restart', async () => {
  pairTestPrinters({});
  const orderId = ids[0] ?? '';
  await oweTicket({ id: 'sale', orderId });
  let isLeft = false;
  const askForStation = () => {
    // Asked while the order is still being read, before anything is printed. By then the ticket
    // must already be announced, or this device's own station could take a job for the same order
    // and print it as well.
    isLeft = ownTickets.isComing({ id: 'job', orderId });
    return false;
  };
  shift.demo.switches.add({ path: 'pos-orders/*', when: askForStation });
  await bringOwedTickets();
  expect(isLeft).toBe(true);
});

it('prints what joined an account as a round, dish by dish as the menu wants it, with the notes of both', async () => {
  const { papers } = pairTestPrinters({});
  Object.assign(shift.demo.state.orders.get(ids[3] ?? '') ?? {}, { notes: 'Celíaca' });
  // The order of dishes on paper follows the menu, so categories and products have to be in the
  // cache before the ticket is printed.
  await queryClient.fetchQuery(categoriesQuery);
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  // Sold with the dessert first. The paper has to turn them round, which the pattern below checks
  // by finding "Cazuela" before "Leche".
  const items = ['Leche asada', 'Cazuela de vacuno'].map((name) =>
    sampleItem(name, { productId: productId(name) }),
  );
  // The order has a note and so does what joined it. Both must be on the paper, joined by a dash
  // and without accents.
  const dishes = sampleOrder({ items, notes: 'Cumpleaños' });
  await bringNewTicket({ id: 'joined', orderId: ids[3] ?? '', dishes });
  expect(papers[0]).toMatch(/RONDA ADICIONAL.*Cazuela.*Leche.*Nota: Celiaca - Cumpleanos/s);
  expect(papers[0]).toContain(`KOVA:ORDER:${ids[3]}`);
});

it('calls a late first ticket no round because a colleague has added to its order since', async () => {
  const { papers } = pairTestPrinters({});
  const order = [...shift.demo.state.orders.values()].find(({ items }) => items.length > 1);
  const [first] = order?.items ?? [];
  // The ticket holds just the first dish of an order that has more by now. The shared offline id
  // and dish id show that this sale opened the order, so the missing dishes don't make it a round.
  const sold = { offlineId: order?.offlineId, items: [sampleItem('Cazuela', { id: first?.id })] };
  const ticket = { id: 'late', orderId: order?.id ?? '', isLate: true };
  await bringNewTicket({ ...ticket, dishes: sampleOrder(sold) });
  expect(papers).toEqual([expect.stringContaining('Cazuela')]);
  expect(papers[0]).not.toContain('RONDA');
});

describe('an order that waits for a review', () => {
  let orderId: string;
  let papers: string[];

  beforeEach(async () => {
    shift.setBranch({ requiresReviewBeforeFulfillment: true });
    papers = pairTestPrinters({}).papers;
    const { id } = found(findWaiting(), 'an order that waits');
    orderId = id;
  });
  // Returns the service's own object, so changing it changes what the app will read. Once the
  // order has been sent on it is no longer found, as its status has moved.
  const findWaiting = () =>
    [...shift.demo.state.orders.values()].find(({ status }) => status === 'PENDING');

  it('is printed by whoever sends it on, once', async () => {
    // Has to run before the order is sent on, as this is what makes a ticket follow from the
    // transition.
    prepareKitchenTickets();
    await bringNewTicket({ id: 'waiting', orderId });
    // Neither ticket may print before the review. The late one gets its own wording, because it
    // tells of an upload as well.
    await bringNewTicket({ id: 'waited for the network, too', orderId, isLate: true });
    expect(papers).toEqual([]);
    expect(titles).toEqual(['El pedido espera revisión', 'El pedido ya subió, y espera revisión']);
    let atSending: ReturnType<typeof findTicket> | undefined;
    const noteRecord = () => {
      atSending = findTicket(`${orderId}/sent-on`);
      return false;
    };
    // Reads the record while the request is under way: the intention must be stored before the
    // answer comes, or closing the app in between would lose the ticket.
    shift.demo.switches.add({ path: 'pos-orders/*/prepare', when: noteRecord });
    await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
    await waitFor(() => expect(papers).toHaveLength(1));
    await bringOwedTickets();
    expect(papers).toHaveLength(1);
    // The app may be closed before there is an answer.
    expect(await atSending).toMatchObject({ orderId, state: { is: 'sending on' } });
  });

  it.each(['here', 'in the kitchen'])(
    'says so where somebody has printed it by hand %s before, and leaves out no dish',
    async (place) => {
      prepareKitchenTickets();
      if (place !== 'here') {
        pairTestPrinters();
        shift.setBranch({ defaultKitchenPrinterId: printerId('Cocina') });
        // The paper now comes from the kitchen's tablet, so the list under test is swapped for
        // that one.
        papers = kitchenTablet(shift.demo, printerId('Cocina')).papers;
      }
      await printByHand({ orderId });
      await waitFor(() => expect(papers).toHaveLength(1));
      expect(papers.splice(0).join()).not.toContain('REPETIDA');
      const { items } = found(findWaiting(), 'an order that waits');
      // Added after the print by hand. The paper after the review must bring the whole order with
      // the new dish and say that it may be a repeat, instead of being skipped as already printed.
      items.push({ ...found(items[0], 'a dish'), id: 'late', productNameSnapshot: 'Mote' });
      await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
      await waitFor(() => expect(papers).toEqual([expect.stringMatching(/REPETIDA.*Mote/s)]));
    },
  );

  it('leaves what is added in the same moment to its own paper', async () => {
    prepareKitchenTickets();
    const { items } = found(findWaiting(), 'an order that waits');
    const late = { ...found(items[0], 'a dish'), id: 'late', productNameSnapshot: 'Mote' };
    // Adds the dish as soon as anything is read, so a ticket built from a later reading would
    // include it. The check keeps it from being added again at each further read.
    const addOnce = () => {
      if (!items.includes(late)) items.push(late);
      return false;
    };
    shift.demo.switches.add({ method: 'GET', path: '**', when: addOnce });
    await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
    await waitFor(() => expect(papers).toHaveLength(1));
    // Makes sure that a read took place and the dish was added. Otherwise its absence from the
    // paper would prove nothing.
    expect(items).toContain(late);
    expect(papers[0]).not.toContain('Mote');
  });

  it('was sent on, also where the service answers without its dishes', async () => {
    prepareKitchenTickets();
    // Drops the dishes from the answer, so the ticket can't be built from it alone and they have
    // to be read separately.
    const { items: _items, ...brief } = await fetchOrderById(orderId);
    await sendOnToKitchen(orderId, async () => {
      Object.assign(findWaiting() ?? {}, { status: 'PREPARING' });
      return { order: brief as PosOrder, mayBeOfOthers: false };
    });
    await waitFor(() => expect(papers).toHaveLength(1));
  });

  it('has been printed before where the branch reviews nothing', async () => {
    prepareKitchenTickets();
    shift.setBranch({ requiresReviewBeforeFulfillment: false });
    await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
    // There is no event to wait for when nothing should happen. The pause gives a wrongly printed
    // ticket time to show up.
    await pause(300);
    expect(papers).toEqual([]);
  });

  it('comes out of each of its printers once it is sent on', async () => {
    prepareKitchenTickets();
    const { items } = found(findWaiting(), 'an order that waits');
    const [dish] = items;
    if (!dish) throw new Error('An order without dishes.');
    // Replaces the dishes within the same array, which the order at the service holds.
    items.splice(0, items.length, { ...dish, printStation: null });
    items.push({ ...dish, id: 'drink', printStation: 'BARRA' });
    const { from } = pairTestPrinters({}, { deviceId: 'barra', station: 'BARRA' });
    await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
    // Each printer appears once, whichever finishes first, hence the sorting.
    await waitFor(() => expect([...from].sort()).toEqual(['barra', 'caja']));
    expect(titles).toEqual([]);
  });

  it('is printed, too, where the server has a printer for what guests order by themselves', async () => {
    prepareKitchenTickets();
    // A printer set for the branch could suggest that the server prints the order itself. The
    // ticket must come out here all the same.
    shift.setBranch({ defaultKitchenPrinterId: printerId('Cocina') });
    await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
    await waitFor(() => expect(papers).toHaveLength(1));
  });

  it.each([
    ['is printed once, also when somebody presses again', 'answer', 1],
    ['is not printed where that was not done', undefined, 0],
  ] as const)(
    '%s, after the service has stumbled over sending it on',
    async (_what, lose, count) => {
      prepareKitchenTickets();
      const send = () => runMutation(transitionMutation, { id: orderId, action: 'prepare' });
      const answer = { status: 500 };
      // With `lose: 'answer'` the order is sent on although the app sees a failure. Without it,
      // the service refuses with a 500 and the order stays as it was.
      shift.demo.switches.add({ path: 'pos-orders/*/prepare', lose, answer });
      // Everything else fails as well, so the app can't find out which of the two happened until
      // the switches are cleared.
      shift.demo.switches.add({ path: '**', times: 999, answer });
      await expect(send()).rejects.toThrow();
      await bringOwedTickets();
      expect(papers).toEqual([]);
      shift.demo.switches.clear();
      await bringOwedTickets();
      await waitFor(() => expect(papers).toHaveLength(count));
      // Pressing again does the work only where it was not done before, and then the paper is a
      // plain first one. Where it was done, the paper is already out and no second one may follow.
      await send();
      await waitFor(() => expect(papers).toHaveLength(1));
      await bringOwedTickets();
      expect(papers).toHaveLength(1);
      // Only the ticket found out afterwards carries the warning, since a colleague may have sent
      // the order on and printed it.
      expect(/PUEDE ESTAR REPETIDA/.test(papers[0] ?? '')).toBe(count === 1);
    },
  );

  it('is not printed again by somebody who sends it on at the same time', async () => {
    prepareKitchenTickets();
    // Sends the order on past the app's own mutation, as another device would. The attempt below
    // then finds it done and must leave the paper to whoever was first.
    await apiClient.post(`pos-orders/${orderId}/prepare`);
    await runMutation(transitionMutation, { id: orderId, action: 'prepare' });
    await waitFor(() => expect(titles).toEqual(['El pedido ya estaba enviado a cocina']));
    expect(papers).toEqual([]);
  });

  it.each([
    ['is printed', 'PENDING', 1, []],
    ['is left to people where somebody may have printed it', 'PREPARING', 0, [UNSENT]],
  ])('%s once the branch reviews no more', async (_what, status, count, problems) => {
    await bringNewTicket({ id: 'waiting', orderId });
    shift.setBranch({ requiresReviewBeforeFulfillment: false });
    // A pending order was sent on by nobody, so its ticket is still due. One already in
    // preparation may have been printed elsewhere, and only people can tell.
    Object.assign(findWaiting() ?? {}, { status });
    // Drops what is cached, so that the changed branch setting is read anew.
    queryClient.clear();
    await Promise.all([bringOwedTickets(), bringOwedTickets()]);
    expect(papers).toHaveLength(count);
    // The first title is the notice that the order waits for its review, which both cases share.
    expect(titles.slice(1)).toEqual(problems);
  });
});
