/*
 * Runs printing by hand against the demo service, with test printers for this device and kitchen
 * tablets that empty the service's queue. A test starts from one order in preparation with a
 * single dish, Cazuela, lets phones, tills or colleagues queue or print papers, and then compares
 * the toasts and the dishes on plain and on marked papers. The order is the demo's own object, so
 * a change to it is what the service answers with from then on. Shift, toasts, order and places
 * are renewed before each test, and papers count only from places that were added through pair or
 * switchOn.
 */
import '@/core/device/writeBehindStorage';
import { act, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { orderView } from '#demo/flows/orderBook';
import { addPrintJob, queueKitchenTicket } from '#demo/flows/printJobs';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { BranchSettings } from '@/domain/branches/types';
import { noteDishesLeft } from '@/domain/orders/dishesLeft';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import { orderQuery } from '@/domain/orders/orderQueries';
import type { OrderStatus } from '@/domain/orders/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { formatKitchenTicket } from '../documents/formatKitchenTicket';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { silentPrinters } from '../places/silentPrinters';
import type { PrintJob } from '../print-jobs/PrintJob';
import { drainPrintQueue } from '../station/drainPrintQueue';
import { toDrainTargets } from '../station/drainTargets';
import { stationServices } from '../station/stationServices';
import { pause } from '../transport/pause';
import { bringNewTicket, bringOwedTickets } from './bringTicket';
import { needsNoPaper, printByHand, printFailedTicket } from './printByHand';
import { queueByHand } from './queueByHand';
import { changeTicket, openTickets, oweTicket } from './ticketRecords';

// Outages and refusals are staged here on purpose, so warnings about them are no news.
jest.spyOn(console, 'warn').mockImplementation();
jest.spyOn(console, 'error').mockImplementation();

const KITCHEN = printerId('Cocina');
const BAR = printerId('Barra');
/**
 * A device with this printer alone has none for the kitchen.
 */
const TILL = { printerId: printerId('Caja') };

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
let order: ReturnType<typeof firstOrder>;
/** What comes out of the printers of this device, and of each tablet. */
let places: { papers: readonly string[] }[];

// The shift has to come first, as the branch and the order are taken from it. Toasts and places
// are emptied too, or papers of an earlier test would count in this one.
beforeEach(async () => {
  toasts = [];
  places = [];
  // The new length of the list serves as the id of the toast, so the first one gets '1'.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
  shift.setBranch({ defaultKitchenPrinterId: KITCHEN });
  silentPrinters.noteAnswer(KITCHEN);
  order = firstOrder();
});
afterEach(async () => {
  // The records of tickets are kept in this store. Left there, they would tell the next test that
  // its Cazuela is on paper already.
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

function firstOrder() {
  const { orders, printers } = shift.demo.state;
  const kitchen = found(printers.get(KITCHEN), 'the printer');
  // The bar is a copy of the kitchen's printer under another id, so both take the same kinds of
  // papers.
  printers.set(BAR, { ...kitchen, id: BAR, name: 'Barra', printStation: 'BARRA' });
  const sold = found([...orders.values()][0], 'an order');
  sold.status = 'PREPARING';
  // The dish is built before the list is replaced, so its model is still the first dish of the
  // demo's order. Its id equals its name, which lets tests refer to it by either.
  sold.items = [dish('Cazuela')];
  return sold;

  function dish(productNameSnapshot: string) {
    const model = found(sold.items[0], 'a dish');
    return { ...model, productNameSnapshot, id: productNameSnapshot, quantity: 1 };
  }
}

/**
 * The copy takes over whatever the first dish has at that moment, also its quantity and createdAt.
 * A test that needs them to differ has to set them afterwards, and one that changes the first dish
 * has to mind the order of the two steps.
 */
const addRound = () =>
  order.items.push({
    ...found(order.items[0], 'a dish'),
    productNameSnapshot: 'Pisco sour',
    id: 'Pisco sour',
  });

/**
 * Without arguments the device has no printer of its own. An earlier pairing stays in places, so
 * what it has printed still counts.
 */
const pair = (...printers: Parameters<typeof pairTestPrinters>) => {
  const paired = pairTestPrinters(...printers);
  places.push(paired);
  return paired;
};
/**
 * Until this is called, what is queued for that printer just waits, as with a kitchen that is
 * switched off.
 */
const switchOn = (id: string) => {
  const tablet = kitchenTablet(shift.demo, id);
  places.push(tablet);
  return tablet;
};

/** A waiter's phone has saved the order, and sent its ticket to the kitchen. */
const queueAsPhone = () =>
  addPrintJob(shift.demo, RESTAURANT, {
    printerId: KITCHEN,
    orderId: order.id,
    type: 'COMANDA_COCINA',
    payloadJson: formatKitchenTicket(orderView(order)),
  });

const press = () => act(() => printByHand({ orderId: order.id }));
/**
 * Only the latest toast can be answered. If its button has another label, found gets null and the
 * test fails with the label that was expected.
 */
const answer = (label: string) =>
  act(async () =>
    found(toasts.at(-1)?.action?.label === label ? toasts.at(-1) : null, label).action?.onPress(),
  );

/** Everything that is on paper, by what a cook makes of it. */
function onPaper() {
  // Dishes are counted by mention and not by quantity: a paper with "2 x Cazuela" gives one
  // Cazuela, two papers give "Cazuela, Cazuela". Sorting makes the result independent of which
  // place printed first.
  const papers = places.flatMap((place) => place.papers);
  const dishes = (marked: boolean) =>
    papers
      .filter((paper) => /REPETIDA|COPIA/.test(paper) === marked)
      .flatMap((paper) => paper.match(/Cazuela|Pisco sour/g) ?? [])
      .sort()
      .join(', ');
  return { cooked: dishes(false), marked: dishes(true) };
}
async function expectOnPaper(cooked: string, marked = '') {
  // Where nothing is expected this passes at once, so it is the second look after the pause that
  // finds a paper too many.
  await waitFor(() => expect(onPaper()).toEqual({ cooked, marked }));
  // Nothing follows.
  await act(() => pause(300));
  expect(onPaper()).toEqual({ cooked, marked });
}

it('gives nothing of what another device has printed before people want a copy', async () => {
  pair(TILL);
  switchOn(KITCHEN);
  queueAsPhone();
  await expectOnPaper('Cazuela');
  await press();
  expect(toasts).toMatchObject([{ title: 'Esta comanda ya se imprimió' }]);
  await expectOnPaper('Cazuela');
  // The copy needs this second, deliberate answer, and it comes out marked, so that the kitchen
  // doesn't cook the dish again.
  await answer('Imprimir otra vez');
  await expectOnPaper('Cazuela', 'Cazuela');
});

it('leaves it to the kitchen whose printer is off, or takes it over', async () => {
  pair(TILL);
  queueAsPhone();
  await press();
  expect(toasts).toMatchObject([
    { title: 'Esta comanda ya está en camino', description: expect.stringMatching(/de Cocina/) },
  ]);
  await expectOnPaper('');
  // The tablet comes on only after the takeover. If the job were still open for it by then, there
  // would be a second Cazuela.
  await answer('Imprimir acá');
  switchOn(KITCHEN);
  await expectOnPaper('Cazuela');
});

it('takes a ticket over with a printer that is off, and prints it as the first one once that is back', async () => {
  const { off } = pair({ printerId: KITCHEN });
  // The sets of printers that are off or broken know the paired one as "caja", though its
  // printerId is that of the kitchen.
  off.add('caja');
  // This is the object in the demo's state and not a copy, so later changes of its status show
  // here.
  const job = found(shift.demo.state.printJobs.get(queueAsPhone().id), 'the job');
  await press();
  await answer('Imprimir acá');
  await waitFor(() =>
    expect(job).toMatchObject({ status: 'FAILED', errorMessage: 'No salió en Térmica' }),
  );
  off.clear();
  // The first attempt left nothing on paper, so this one must come out unmarked although the job
  // had been taken over before.
  await press();
  await expectOnPaper('Cazuela');
});

// There is neither a job nor a record of the order in these cases. Only the settings of the branch
// and the status of the order tell whether another till may have printed it.
it.each<[string, Partial<BranchSettings>, boolean, OrderStatus]>([
  [
    'unmarked where somebody has to ask for it',
    { autoprintKitchenTicket: false },
    false,
    'PREPARING',
  ],
  [
    'marked where another till may have printed it by itself',
    { autoprintKitchenTicket: true },
    true,
    'PREPARING',
  ],
  [
    'marked for a pickup, where only those are printed when they are taken',
    { autoprintKitchenTicket: false, printKitchenTicketOnCreate: true },
    true,
    'AWAITING_PICKUP',
  ],
])('gives a ticket of which nobody knows %s', async (_how, settings, isMarked, status) => {
  shift.setBranch(settings);
  order.status = status;
  pair({ printerId: KITCHEN });
  await press();
  await expectOnPaper(isMarked ? '' : 'Cazuela', isMarked ? 'Cazuela' : '');
});

it.each([
  ['unmarked what guests have ordered by code, where that is printed by hand', false],
  ['marked once a till may have printed what it has added', true],
])('gives %s', async (_how, isAdded) => {
  shift.setBranch({ qrAutoprintKitchenTicket: false });
  Object.assign(order, { channel: 'QR' });
  if (isAdded) {
    addRound();
    // The added dish would otherwise have the createdAt of the first one. A minute later it counts
    // as added, and that marks the whole paper, Cazuela included.
    const createdAt = new Date(Date.now() + 60_000).toISOString();
    Object.assign(order.items[1] ?? {}, { createdAt });
  }
  pair({ printerId: KITCHEN });
  await press();
  await expectOnPaper(isAdded ? '' : 'Cazuela', isAdded ? 'Cazuela, Pisco sour' : '');
});

it('tells whoever has no printer that the kitchen may have a ticket already, as the paper does', async () => {
  pair();
  switchOn(KITCHEN);
  await press();
  expect(toasts).toMatchObject([{ description: expect.stringMatching(/Puede que ya la tengan/) }]);
  await expectOnPaper('', 'Cazuela');
});

/** What others have had printed. */
function queueReceipts(count: number, createdAt?: string) {
  // These only fill the queue. They belong to no order, and as they are printed already no station
  // takes them.
  const receipt = { printerId: KITCHEN, orderId: null, type: 'TICKET_CLIENTE', payloadJson: {} };
  for (let index = 0; index < count; index++) {
    const { id } = addPrintJob(shift.demo, RESTAURANT, receipt as never);
    Object.assign(found(shift.demo.state.printJobs.get(id), 'the job'), {
      status: 'PRINTED',
      ...(createdAt && { createdAt }),
    });
  }
}

it.each([
  ['of the same minute', 1],
  ['of a long evening', 260],
])('knows what the kitchen has after months, behind papers %s', async (_which, since) => {
  shift.setBranch({ autoprintKitchenTicket: false });
  pair({ printerId: KITCHEN });
  // With 199 old receipts below it and 1 or 260 above it, the ticket is the 2nd or the 261st paper
  // from the newest. The second case is found only by a search that goes on beyond the latest
  // papers.
  queueReceipts(199, '2025-01-01T12:00:00.000Z');
  const { id } = queueAsPhone();
  found(shift.demo.state.printJobs.get(id), 'the job').status = 'PRINTED';
  queueReceipts(since);
  await press();
  expect(toasts).toMatchObject([{ title: 'Esta comanda ya se imprimió' }]);
  await expectOnPaper('');
});

it('marks a ticket of which a long queue tells nothing any more', async () => {
  shift.setBranch({ autoprintKitchenTicket: false });
  pair({ printerId: KITCHEN });
  // With the same settings and a short queue the ticket comes out unmarked. Here the 700 papers
  // alone make it uncertain whether the kitchen has one, so it gets a mark.
  queueReceipts(700);
  await press();
  await expectOnPaper('', 'Cazuela');
});

it('gives a phone the first ticket, the round that followed, and a colleague neither', async () => {
  shift.setBranch({ autoprintKitchenTicket: false });
  pair();
  switchOn(KITCHEN);
  await press();
  await expectOnPaper('Cazuela');
  addRound();
  await press();
  await expectOnPaper('Cazuela, Pisco sour');
  expect(toasts.at(-1)).toMatchObject({
    title: 'A la cocina va solo lo que faltaba',
    description: expect.stringMatching(/^Queda en la cola de Cocina/),
  });
  // Her phone has no record of it.
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  // Without records on the phone, the answer has to come from the two jobs at the service, one for
  // each dish.
  await press();
  expect(toasts.at(-1)?.title).toBe('Esta comanda ya se imprimió');
  await expectOnPaper('Cazuela, Pisco sour');
});

it.each([
  ['leaves it to the first of two people who press in the same moment', false, 'Cazuela'],
  ['tells them where both papers are being printed', true, 'Cazuela, Cazuela'],
])('%s', async (_what, isTaken, cooked) => {
  shift.setBranch({ autoprintKitchenTicket: false });
  pair();
  // Runs as the condition of a switch, in the moment in which this device posts its own job. It
  // returns false, so the request itself goes through unchanged; what counts is the colleague's
  // job that it slips in before. Once there is any job it does nothing more.
  const sendAsColleague = () => {
    const { printJobs } = shift.demo.state;
    if (printJobs.size > 0) return false;
    const job = found(printJobs.get(queueAsPhone().id), 'the job');
    // Of two papers of the same millisecond, either may count as the first.
    job.createdAt = new Date(Date.parse(job.createdAt) - 1).toISOString();
    return false;
  };
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', when: sendAsColleague });
  // The refusal stands for a paper that a station has at work already, so this device can't
  // withdraw its own. Both remain, and the toast has to warn of two papers.
  if (isTaken) shift.demo.switches.add({ path: 'print-jobs/*/send', answer: { status: 409 } });
  await press();
  expect(toasts.map(({ title }) => title)).toEqual([
    isTaken
      ? `La comanda #${order.orderNumber} puede salir dos veces`
      : 'Esta comanda ya está en camino',
  ]);
  switchOn(KITCHEN);
  await expectOnPaper(cooked);
});

it('marks what a colleague wants a minute after the till has printed it by hand', async () => {
  shift.setBranch({ autoprintKitchenTicket: false });
  pair({ printerId: KITCHEN });
  await press();
  // Her phone hears nothing of papers that went through no queue.
  queueAsPhone();
  // No tablet is on, so the station of this very device takes the phone's job. What it remembers
  // of the paper from a minute ago is the reason for the mark.
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  await drainPrintQueue(targets, stationServices(BRANCHES.center));
  await expectOnPaper('Cazuela', 'Cazuela');
});

it.each([
  ['printed', false, 'Cazuela'],
  ['began to print', true, ''],
])(
  'marks the paper that the service queues of a web order which people %s before its review',
  async (id, isBroken, cooked) => {
    const { broken } = pair({ printerId: KITCHEN });
    const targets = toDrainTargets(useThermalPrinters.getState().printers);
    const drain = () => drainPrintQueue(targets, stationServices(BRANCHES.center));
    // The words of the title serve as the id of the dish as well, so the two cases don't share
    // one.
    Object.assign(order, { channel: 'ONLINE', items: [{ ...order.items[0], id }] });
    if (isBroken) broken.add('caja');
    queueAsPhone();
    await drain();
    broken.clear();
    // The service queues its own ticket after the review, for a dish that this device has printed
    // or begun to print. In the broken case nothing readable came out, yet the mark is needed, as
    // only people can tell.
    queueKitchenTicket(shift.demo, order);
    await drain();
    await expectOnPaper(cooked, 'Cazuela');
  },
);

it('prints what a screen has read of an order while there is no network', async () => {
  pair({ printerId: KITCHEN });
  // Puts the order into the cache while there still is a network. After the next line every
  // request is lost, so this is the only source of the dishes.
  await queryClient.fetchQuery(orderQuery(order.id));
  shift.demo.switches.add({ path: '**', times: 999, lose: 'request' });
  await press();
  await expectOnPaper('', 'Cazuela');
  // The record on this device is enough for the second press, though the service can't be asked.
  await press();
  expect(toasts.at(-1)?.title).toBe('Esta comanda ya se imprimió');
});

it('doesn’t put a paper back into the queue of the service that came out in another way', async () => {
  pair();
  const job = found(shift.demo.state.printJobs.get(queueAsPhone().id), 'the job');
  Object.assign(job, { status: 'FAILED', errorMessage: 'Apagada' });
  expect(await needsNoPaper(job)).toBe(false);
  // A colleague presses first, and her list still shows it.
  const shown = { ...job };
  job.status = 'PENDING';
  expect(await needsNoPaper(shown)).toBe(true);
  expect(toasts.at(-1)?.title).toBe('Esta comanda ya está en camino');
  expect(job.status).toBe('PENDING');
  job.status = 'FAILED';
  // Now another paper of the same order is waiting, so the failed one is no longer needed and is
  // cancelled instead of queued again.
  queueAsPhone();
  expect(await needsNoPaper(job)).toBe(true);
  expect(job.status).toBe('CANCELLED');
});

it('gives the kitchen nothing of an order that was called off before its ticket came out', async () => {
  pair({ printerId: KITCHEN });
  // The bar is on, so a paper that was queued for it by mistake would come out and be counted.
  switchOn(BAR);
  const job = found(shift.demo.state.printJobs.get(queueAsPhone().id), 'the job');
  Object.assign(job, { status: 'FAILED', errorMessage: 'Apagada' });
  order.status = 'VOIDED';
  // The order, the choice of another printer and the list of failed jobs are three separate ways
  // to a paper, and each has to tell that the order was called off.
  await press();
  expect(await queueByHand(order.id, { id: BAR, name: 'Barra' })).toBe(false);
  expect(await needsNoPaper(job)).toBe(true);
  const told = 'La orden ya se anuló: su comanda no se imprimió';
  expect(toasts.map(({ title }) => title)).toEqual([told, told, told]);
  await expectOnPaper('');
});

it('leaves out what guests gave back since, also of a ticket that had failed', async () => {
  const { off } = pair({ printerId: KITCHEN });
  const soup = found(order.items[0], 'a dish');
  // Set before the round is added, so the drink starts with a quantity of 3 too. It gets a
  // productId of its own below.
  Object.assign(soup, { quantity: 3, productId: 'soup' });
  addRound();
  Object.assign(order.items[1] ?? {}, { productId: 'drink' });
  off.add('caja');
  await bringNewTicket({ id: order.id, orderId: order.id });
  off.clear();
  // Of 3 soups 2 are left and of the drinks none, so the paper says "2 x Cazuela" and doesn't
  // mention the other dish.
  noteDishesLeft(order.id, { 'Pisco sour': 0, [soup.id]: 2 });
  await act(() => printFailedTicket(order.id));
  await expectOnPaper('Cazuela');
  expect(places[0]?.papers[0]).toMatch(/^2 x Cazuela/m);

  toasts = [];
  noteDishesLeft(order.id, { [soup.id]: 0 });
  await press();
  expect(await queueByHand(order.id, { id: BAR, name: 'Barra' })).toBe(false);
  const told = 'No queda nada por preparar: la comanda no se imprimió';
  expect(toasts.map(({ title }) => title)).toEqual([told, told]);
});

it('keeps a failed ticket that no printer takes any more', async () => {
  // Without the relay a ticket can't go to the queue of another device, so once the printer is
  // unpaired there is no way left. The record has to stay, or nobody would hear of the dish again.
  shift.setBranch({ relayPrintWhenNoPrinter: false });
  const { off } = pair({ printerId: KITCHEN });
  off.add('caja');
  await bringNewTicket({ id: order.id, orderId: order.id });
  pair();
  await act(() => printFailedTicket(order.id));
  expect(toasts.at(-1)?.title).toBe('La comanda necesita una impresora térmica');
  expect(await openTickets()).toMatchObject([{ state: { is: 'failed' } }]);
});

it('marks a ticket that was late once people have printed its dishes meanwhile', async () => {
  pair();
  // The service stumbles over the first attempt, which leaves the ticket owed and late instead of
  // failed for good.
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', answer: { status: 500 } });
  await bringNewTicket({ id: order.id, orderId: order.id });
  addPrintJob(shift.demo, RESTAURANT, {
    printerId: KITCHEN,
    orderId: order.id,
    type: 'COMANDA_COCINA',
    payloadJson: formatKitchenTicket(orderView(order), {
      roundLabel: KITCHEN_ROUND_LABEL,
      mayBeRepeated: true,
    }),
  });
  // The late ticket is still brought, but as the kitchen may know the dish from the other paper by
  // now, it is marked as well. That makes two marked papers and no plain one.
  await bringOwedTickets();
  switchOn(KITCHEN);
  await expectOnPaper('', 'Cazuela, Cazuela');
});

it('waits for what is still on its way out of the printer here', async () => {
  pair({ printerId: KITCHEN });
  // Reading the order takes 500 ms and the press comes after 100, so it falls into the time in
  // which the sale is still at its own ticket. It has to wait for that one instead of printing a
  // second.
  shift.demo.switches.add({ path: `pos-orders/${order.id}`, delayMs: 500 });
  const selling = bringNewTicket({ id: order.id, orderId: order.id });
  await act(() => pause(100));
  await press();
  await selling;
  await expectOnPaper('Cazuela');
  expect(toasts).toMatchObject([{ title: 'Esta comanda ya se imprimió' }]);
});

it('brings an order to another printer while the kitchen’s is off, and not to both', async () => {
  pair();
  queueAsPhone();
  // The kitchen's job is still waiting at this point. Once both tablets are on, a single Cazuela
  // shows that it was withdrawn in favour of the bar.
  await act(() => queueByHand(order.id, { id: BAR, name: 'Barra' }));
  switchOn(BAR);
  switchOn(KITCHEN);
  await expectOnPaper('Cazuela');
  // By now the dish is on paper, so the same request gives a marked copy.
  await act(() => queueByHand(order.id, { id: BAR, name: 'Barra' }));
  await expectOnPaper('Cazuela', 'Cazuela');
});

it('leaves the kitchen its ticket when the other printer is refused', async () => {
  pair();
  queueAsPhone();
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', answer: { status: 400 } });
  // The job for the kitchen has to survive the refusal. If it were gone without a new one in its
  // place, the order would have no paper at all.
  await expect(queueByHand(order.id, { id: BAR, name: 'Barra' })).rejects.toThrow();
  expect([...shift.demo.state.printJobs.values()]).toMatchObject([
    { printerId: KITCHEN, status: 'PENDING' },
  ]);
});

it.each([
  ['to whoever wants it from there', true],
  ['once somebody has read so at the order', false],
])(
  'doesn’t offer a ticket that a colleague has had printed since, %s',
  async (_whom, isFromList) => {
    const { off } = pair({ printerId: KITCHEN });
    off.add('caja');
    await bringNewTicket({ id: order.id, orderId: order.id });
    expect(await openTickets()).toMatchObject([{ state: { is: 'failed' } }]);
    off.clear();
    // The colleague's paper exists only at the service. The record here still says that the ticket
    // failed, and must give way to the newer news.
    Object.assign(found(shift.demo.state.printJobs.get(queueAsPhone().id), 'the job'), {
      status: 'PRINTED',
    });
    await (isFromList ? act(() => printFailedTicket(order.id)) : press());
    expect(toasts.at(-1)?.title).toBe('Esta comanda ya se imprimió');
    await waitFor(async () => expect(await openTickets()).toEqual([]));
    await expectOnPaper('');
  },
);

it('prints of a failed ticket only what nobody else has had printed since', async () => {
  const { off } = pair({ printerId: KITCHEN });
  off.add('caja');
  const job = queueAsPhone();
  // The phone's job was written before this, so it lists Cazuela only. Once it is printed, the
  // drink is all that the failed ticket still lacks.
  addRound();
  await bringNewTicket({ id: order.id, orderId: order.id, wanted: 'anywhere' });
  Object.assign(found(shift.demo.state.printJobs.get(job.id), 'the job'), { status: 'PRINTED' });
  off.clear();
  await act(() => printFailedTicket(order.id));
  await expectOnPaper('Pisco sour');
});

it('prints of a round over which the app died what it was for, though the service counts that as taken', async () => {
  const { papers } = pair({ printerId: KITCHEN });
  const round = { ...found(order.items[0], 'a dish'), id: 'round', productId: 'pisco' };
  order.items.push({ ...round, productNameSnapshot: 'Pisco sour' });
  queueKitchenTicket(shift.demo, order, order.items.slice(-1));
  for (const job of shift.demo.state.printJobs.values()) job.status = 'SENT';
  // The cart and the order have different ids for the same drink, "offline-0" and "round". The
  // name and the productId are what they have in common.
  const inCart = { ...round, productNameSnapshot: 'Pisco sour', id: 'offline-0' };
  const dishes = { ...orderView(order), items: [inCart] };
  await oweTicket({ id: 'cart', orderId: order.id, dishes, roundLabel: KITCHEN_ROUND_LABEL });
  // Leaves the record as it is when the app dies in the middle of a paper: nobody can tell how
  // much came out, so the next one needs a mark.
  await changeTicket('cart', (known) => known && { ...known, state: { is: 'printing' } });
  await act(() => bringOwedTickets());
  await act(() => printFailedTicket('cart'));
  // The s flag lets the dot pass line breaks, as the mark and the dish are on different lines of
  // the one paper.
  expect(papers).toEqual([expect.stringMatching(/REPETIDA.*Pisco sour/s)]);
  expect(papers[0]).not.toContain('Cazuela');
});

it('takes a ticket that failed at the service off its list once it is printed by hand', async () => {
  pair({ printerId: KITCHEN });
  const job = found(shift.demo.state.printJobs.get(queueAsPhone().id), 'the job');
  Object.assign(job, { status: 'FAILED', errorMessage: 'Apagada' });
  await press();
  await expectOnPaper('Cazuela');
  // Left as failed, it would stay on the list, from where somebody could have the dish printed
  // again.
  expect(job.status).toBe('CANCELLED');
});

it.each([
  ['the order', press],
  ['the list of what is unprinted', (job: PrintJob) => act(() => needsNoPaper(job))],
])(
  'brings what waits for a printer that was replaced to the new one, from %s',
  async (_from, ask) => {
    const job = found(shift.demo.state.printJobs.get(queueAsPhone().id), 'the job');
    // Two minutes are longer than a station needs to look at its queue, which it does every 15
    // seconds.
    job.createdAt = new Date(Date.now() - 2 * 60_000).toISOString();
    // No station serves the old printer any more, so its job would wait in vain. Nothing is paired
    // with this device either: the paper can only come out at the bar, through the queue.
    shift.demo.state.printers.delete(KITCHEN);
    shift.setBranch({ defaultKitchenPrinterId: BAR });
    switchOn(BAR);
    await ask(job);
    await expectOnPaper('Cazuela');
    expect(job.status).toBe('CANCELLED');
  },
);
