/*
 * Plays whole sales through the demo service, with test printers on this device and simulated
 * tablets elsewhere, and checks where dishes come out, how often, which notices appear and how the
 * service's jobs end. A test sets up the house first, then starts a ticket with bringNewTicket or
 * lets the service queue its own paper, and at last counts dish names on the papers. The demo's
 * orders, printers and settings are changed directly through `shift`, which is new for each test.
 * Waiting times are cut to about a second, and longer ones are skipped by moving the clock, which
 * has to be restored afterwards.
 */
import { setClockAhead } from '#tests/setClockAhead';
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { createElement } from 'react';
import { found } from '#demo/engine/refusal';
import { addPrintJob, queueKitchenTicket } from '#demo/flows/printJobs';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { PhoneFrame } from '#tests/PhoneFrame';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters, SPARE } from '#tests/paper/pairTestPrinters';
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { setUpKitchenPrinter } from '#tests/setUpKitchenPrinter';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { runClearUserHooks } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { finishLook } from '@/core/writes/lookLater';
import type { BranchSettings } from '@/domain/branches/types';
import { categoriesQuery } from '@/domain/catalog/categories/categoryQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import { noteDishesLeft } from '@/domain/orders/dishesLeft';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { androidPermissions } from '@/platform/androidPermissions';
import { keyValueStore } from '@/platform/keyValueStore';
import {
  addThermalPrinter,
  linkThermalPrinter,
  removeThermalPrinter,
  useThermalPrinters,
} from '../paired-printers/thermalPrinters';
import { silentPrinters } from '../places/silentPrinters';
import { queuedRounds } from '../print-jobs/queuedRounds';
import { divideForCooks } from '../station/divideForCooks';
import { drainPrintQueue } from '../station/drainPrintQueue';
import { toDrainTargets } from '../station/drainTargets';
import { stationServices } from '../station/stationServices';
import { pause } from '../transport/pause';
import { bringNewTicket, bringOwedTickets } from './bringTicket';
import { acceptedTicketId } from './ticketIds';
import { findTicket, openTickets } from './ticketRecords';
import { usePrintByHand } from './usePrintByHand';

// Jest hoists this call above the imports, so the modules under test start with these short times.
// Several tests depend on their relation: a delay of 1200 ms outlasts a search of 1000 ms, and
// pauses of 1500 ms outlast the 1200 ms for taking a ticket. ARRIVES_WITHIN_MS stays at a minute,
// longer than a test runs.
jest.mock('./patience', () => ({
  QUEUED_WITHIN_MS: 1000,
  TAKEN_WITHIN_MS: 1200,
  PAPER_MS: 1000,
  REPORTED_WITHIN_MS: 3000,
  LOOK_AGAIN_MS: 100,
  LOOK_SELDOM_MS: 100,
  TRY_AGAIN_MS: 300,
  ARRIVES_WITHIN_MS: 60_000,
}));
jest.spyOn(console, 'warn').mockImplementation();
jest.spyOn(console, 'error').mockImplementation();

const KITCHEN = printerId('Cocina');
const BAR = printerId('Barra');
/**
 * A printer without a deviceId of its own appears as 'caja' in the list of devices that papers
 * came from.
 */
const TILL = { printerId: printerId('Caja') };
const AT_BAR = { deviceId: 'barra', station: 'Barra' };

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
const titles = () => toasts.map(({ title }) => title);

beforeEach(async () => {
  toasts = [];
  // `push` answers the new length, so the first notice gets the id '1'. This adapter takes nothing
  // away, so `toasts` holds what was raised during the test, including what a screen would no
  // longer show.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
  shift.setBranch({ defaultKitchenPrinterId: KITCHEN });
  // Which printers are silent is remembered outside the shift. Without this, a kitchen that didn't
  // answer in one test could send the tickets of the next one elsewhere.
  for (const id of [KITCHEN, BAR]) silentPrinters.noteAnswer(id);
});
afterEach(async () => {
  // Open tickets are kept in storage and would be taken up again by a later test.
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

/** Before all others, in every list. */
function register(name: string, printStation: string) {
  // A Map lists its entries in the order of insertion, so it is emptied and filled again with the
  // new printer in front. Of two calls the later one wins: after 'Terraza' and then 'Barra', the
  // list starts with 'Barra'.
  const { printers } = shift.demo.state;
  const others = [...printers];
  const kitchen = found(printers.get(KITCHEN) ?? null, 'the printer');
  const id = printerId(name);
  printers.clear();
  printers.set(id, { ...kitchen, id, name, printStation });
  for (const [other, printer] of others) printers.set(other, printer);
}

const registerBar = () => register('Barra', 'BARRA');

const DISHES = [
  { productNameSnapshot: 'Cazuela', printStation: 'COCINA' },
  { productNameSnapshot: 'Pisco sour', printStation: 'BARRA' },
];

/** Two orders of the same, and a round that is added to the second. */
function sale(index: number) {
  // Prepares the dishes but doesn't put them into the order; that is up to the caller. Item ids
  // are made of both indexes, so sale 1 has '1-0' for the Cazuela and '1-1' for the Pisco sour.
  // Calling it again for the same order sets its status back to PREPARING.
  const order = found([...shift.demo.state.orders.values()][index] ?? null, 'an order');
  const [model] = order.items;
  if (!model) throw new Error('An order without dishes.');
  order.status = 'PREPARING';
  const items = DISHES.map((dish, at) => ({
    ...model,
    ...dish,
    id: `${index}-${at}`,
    quantity: 1,
  }));
  return { order, items };
}

/**
 * The ticket carries no dishes, so they have to be read from the service's order. That is why the
 * items are stored there first.
 */
async function sell(index: number) {
  const { order, items } = sale(index);
  order.items = items;
  await act(() => bringNewTicket({ id: order.id, orderId: order.id }));
}

/**
 * Offers the same round in two ways: the service is told to queue its paper, and this device
 * brings a ticket with the same dishes. A correct house prints them once. The order keeps its
 * earlier items, so the round is only a part of it.
 */
async function addRound(index: number, facts: Partial<Order> = {}) {
  const { order, items } = sale(index);
  Object.assign(order, facts, { items: [...order.items, ...items] });
  queueKitchenTicket(shift.demo, order, items);
  const dishes = { ...order, items } as unknown as PrintedOrder;
  const round = { id: `round of ${order.id}`, orderId: order.id, dishes, roundLabel: 'RONDA' };
  await act(() => bringNewTicket(round));
}

/**
 * Counts names, not quantities: a line '2× Cazuela' counts once. Capitals are evened out and the
 * names sorted, so 'PISCO SOUR' on one paper and 'Cazuela' on the next give 'Cazuela, Pisco sour',
 * whichever came first. No papers give an empty string.
 */
const count = (papers: readonly string[]) =>
  papers
    .flatMap((paper) => paper.match(/Cazuela|Pisco sour/gi) ?? [])
    .map((name) => name.charAt(0) + name.slice(1).toLowerCase())
    .sort()
    .join(', ');

const BOTH = 'Cazuela, Pisco sour';
const TWICE = 'Cazuela, Cazuela, Pisco sour, Pisco sour';

type Papers = { till?: string; bar?: string; kitchen?: string; spare?: string };

const KITCHEN_HERE = { deviceId: 'cocina', printerId: KITCHEN, station: 'COCINA' };

/** The ways to put another printer in the place of one that has died, and gets no more papers. */
const REPLACED = {
  'the kitchen’s printer was replaced step by step': async () => {
    // The setup asks for Android permissions, which nobody can grant in a test.
    jest.spyOn(androidPermissions, 'request').mockResolvedValue(true);
    const { deviceId } = SPARE;
    const setup = await setUpKitchenPrinter(shift, { deviceId, destinationId: KITCHEN });
    await act(() => setup.current.finish());
  },
  'the kitchen’s printer was replaced by hand': async () => {
    addThermalPrinter(SPARE);
    // The spare printer takes over the link to the registered kitchen printer, while the old one
    // stays paired on the device. Tickets have to follow the newer link.
    linkThermalPrinter(SPARE.deviceId, { id: KITCHEN, printStation: 'COCINA' });
  },
  'the kitchen’s printer was removed, and another one registered as new': async () => {
    jest.spyOn(androidPermissions, 'request').mockResolvedValue(true);
    // With the old printer gone from the device, the setup registers a new destination instead of
    // using KITCHEN again, so the dishes have to find it by its station.
    removeThermalPrinter(KITCHEN_HERE.deviceId);
    const { deviceId } = SPARE;
    const setup = await setUpKitchenPrinter(shift, { deviceId, destinationId: 'new' });
    await act(() => setup.current.finish());
  },
  'the bar’s printer was replaced by hand': async () =>
    addThermalPrinter({ ...SPARE, station: 'barra' }),
};

/** The ways in which a service puts a round on paper. */
const WAYS = [
  { dividesKitchenTickets: true },
  { dividesKitchenTickets: false },
  { writesPlainTickets: true },
  { queuesRounds: false },
];

it.each([
  ['a till with a printer for the bar, and a tablet in the kitchen', [TILL, AT_BAR]],
  ['a till with printers for kitchen and bar', [TILL, AT_BAR, KITCHEN_HERE]],
  ['a phone, and tablets in the kitchen and at the bar', []],
])(
  '%s: each dish comes out once, where it is made, however the service prints rounds',
  async (_house, printers) => {
    // The bar has to be registered before tablets or paired printers can stand for it.
    registerBar();
    const papers = tillWith(...printers);
    for (const [index, way] of WAYS.entries()) {
      // The settings add up from one way to the next: the last one runs with queuesRounds off,
      // writesPlainTickets on and dividesKitchenTickets still false.
      Object.assign(shift.demo.settings, way);
      await sell(index);
      await addRound(index);
      // A way adds one sale and one round, so a dish has come out 2, 4, 6 and at last 8 times: for
      // index 3, 2 * 3 + 2 = 8.
      const times = (dish: string) =>
        Array(2 * index + 2)
          .fill(dish)
          .join(', ');
      const expected = { kitchen: times('Cazuela'), bar: times('Pisco sour') };
      await waitFor(() => expect(papers()).toEqual(expected));
      // waitFor stops at the first match. A second look one second later catches a copy that comes
      // out late.
      await act(() => pause(1000));
      expect(papers()).toEqual(expected);
      expect(statuses()).not.toContain('PENDING');
    }
    expect(titles()).toEqual([]);
  },
);

// The houses are opened by functions because the table is built before beforeEach has started a
// shift.
it.each<[string, keyof typeof REPLACED, () => () => Papers, Papers]>([
  [
    'a till with a printer for the bar, and a tablet in the kitchen',
    'the bar’s printer was replaced by hand',
    () => {
      registerBar();
      return tillWith(TILL, AT_BAR);
    },
    { kitchen: 'Cazuela, Cazuela', spare: 'Pisco sour, Pisco sour' },
  ],
  [
    'a till with printers for kitchen and bar',
    'the kitchen’s printer was replaced step by step',
    () => tillWith(TILL, AT_BAR, KITCHEN_HERE),
    { spare: 'Cazuela, Cazuela', bar: 'Pisco sour, Pisco sour' },
  ],
  [
    'the same',
    'the kitchen’s printer was replaced by hand',
    () => tillWith(TILL, AT_BAR, KITCHEN_HERE),
    { spare: 'Cazuela, Cazuela', bar: 'Pisco sour, Pisco sour' },
  ],
  [
    'the same',
    'the kitchen’s printer was removed, and another one registered as new',
    () => tillWith(TILL, AT_BAR, KITCHEN_HERE),
    { spare: 'Cazuela, Cazuela', bar: 'Pisco sour, Pisco sour' },
  ],
])(
  '%s, where %s: each dish comes out once, where it is made',
  async (_house, replaced, open, expected) => {
    // The house is opened with its old printers first and changed afterwards, so the old ones are
    // still known when their successor arrives.
    const papers = open();
    await REPLACED[replaced]();
    await sell(0);
    await addRound(1);
    await waitFor(() => expect(papers()).toEqual(expected));
    // Longer than the 1200 ms after which a ticket that nobody takes would come out elsewhere.
    await new Promise((resolve) => setTimeout(resolve, 1500));
    expect(papers()).toEqual(expected);
    // A job that is left open could still be printed by another device, so the right papers alone
    // aren't enough.
    const isOpen = ({ status }: { status: string }) => status !== 'PRINTED';
    expect([...shift.demo.state.printJobs.values()].filter(isOpen)).toEqual([]);
  },
);

/** What it has no printer for is printed by tablets. */
function tillWith(...printers: Parameters<typeof pairTestPrinters>) {
  const { papers, from } = pairTestPrinters(...printers);
  // Compares by identity, so a house with its own kitchen has to pass KITCHEN_HERE itself. An
  // equal copy would get a tablet in the kitchen as well.
  const hasKitchen = printers.includes(KITCHEN_HERE);
  const hasBar = printers.includes(AT_BAR);
  const inKitchen = hasKitchen ? [] : kitchenTablet(shift.demo, KITCHEN).papers;
  const atBar = hasBar ? [] : kitchenTablet(shift.demo, BAR).papers;
  // Answers a function because papers keep arriving: each call counts what is there at that
  // moment.
  return () => {
    const places = {
      till: count(papers.filter((_paper, index) => from[index] === 'caja')),
      spare: count(papers.filter((_paper, index) => from[index] === SPARE.deviceId)),
      bar: count([...papers.filter((_paper, index) => from[index] === 'barra'), ...atBar]),
      kitchen: count([...papers.filter((_paper, index) => from[index] === 'cocina'), ...inKitchen]),
    };
    // Places without dishes are left out. An expected { kitchen: 'Cazuela' } therefore also claims
    // that nothing came out at the till, the bar or the spare printer.
    return Object.fromEntries(Object.entries(places).filter(([, dishes]) => dishes));
  };
}

/**
 * Passes as soon as the count fits, so it doesn't prove that nothing follows. With an empty string
 * it passes at once while there are no papers.
 */
const waitForPapers = (papers: readonly string[], dishes: string) =>
  waitFor(() => expect(count(papers)).toBe(dishes));
const statuses = () => [...shift.demo.state.printJobs.values()].map(({ status }) => status);
const NO_ANSWER = 'Cocina no respondió: salió acá, llevala';

it('comes out at the till while nobody takes it in the kitchen, and there again later', async () => {
  const { papers } = pairTestPrinters(TILL);
  await sell(0);
  await waitForPapers(papers, BOTH);
  await waitFor(() => expect(titles()).toContain(NO_ANSWER));
  await sell(1);
  await addRound(2);
  // Checked without waiting: once the kitchen is known to be silent, later tickets come out here
  // directly.
  expect(count(papers)).toBe('Cazuela, Cazuela, Cazuela, Pisco sour, Pisco sour, Pisco sour');
  // Sale 0 was queued before anyone knew of the silence, and the service queued the round itself.
  // Sale 1 never went to the queue, which makes two jobs for three tickets.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED', 'PRINTED']));
  // After two minutes of silence the kitchen is tried again, and its tablet is there by now.
  const clock = setClockAhead(121_000);
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  await sell(3);
  await waitForPapers(tablet.papers, BOTH);
  await waitFor(() => expect(titles().at(-1)).toBe('Cocina responde de nuevo'));
  clock.mockRestore();
});

it('does so in a rush, too, though the kitchen printed just before', async () => {
  const { papers } = pairTestPrinters(TILL);
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  await sell(0);
  await waitForPapers(tablet.papers, BOTH);
  tablet.switchOff();
  // The sales follow one another after 600 ms, less than the 1200 ms allowed for taking a ticket,
  // but the three pauses add up to 1800 ms. A wait that began anew with each sale would not have
  // ended yet.
  for (const index of [1, 2, 3]) {
    await sell(index);
    await act(() => pause(600));
  }
  // The first of them has waited long enough, whatever was sold since.
  expect(titles()).toContain(NO_ANSWER);
  // Three sales give three of each dish. The two constants are joined and sorted again to match
  // the order that count uses.
  await waitForPapers(papers, [TWICE, BOTH].join(', ').split(', ').sort().join(', '));
  await sell(4);
  expect(papers.at(-1)).toContain('Cazuela');
  expect(statuses()).not.toContain('PENDING');
});

it.each<[string, Partial<Order>, Partial<BranchSettings>, string]>([
  [
    'a pickup, where only those are printed',
    { status: 'AWAITING_PICKUP' },
    { autoprintKitchenTicket: false },
    BOTH,
  ],
  ['a table’s order, where only pickups are printed', {}, { autoprintKitchenTicket: false }, ''],
  [
    'what guests have ordered by code, where that is printed by hand',
    { channel: 'QR' },
    { qrAutoprintKitchenTicket: false },
    BOTH,
  ],
])('what a till adds to %s', async (_order, facts, settings, expected) => {
  // What is added to other orders the service prints.
  queuedRounds.note({ branchId: BRANCHES.center }, true);
  // The row's settings come last, so they override what is set for all rows.
  shift.setBranch({ printKitchenTicketOnCreate: true, ...settings });
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  await addRound(1, facts);
  expect(count(papers)).toBe(expected);
  expect(papers.join()).not.toContain('REPETIDA');
});

it('prints again as soon as the office wants it to, whatever this till has read minutes ago', async () => {
  shift.setBranch({ autoprintKitchenTicket: false });
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  await sell(0);
  expect(papers).toEqual([]);
  shift.setBranch({ autoprintKitchenTicket: true });
  // Ten seconds make what the till read for the first sale old enough to be asked for again.
  const clock = setClockAhead(10_000);
  await sell(1);
  expect(count(papers)).toBe(BOTH);
  clock.mockRestore();
});

it('finds a round in the kitchen’s queue though the first look took too long', async () => {
  const { papers } = pairTestPrinters(TILL);
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  // The answer takes 1200 ms, longer than the 1000 ms that a search may last here, so the first
  // look ends without a result.
  shift.demo.switches.add({ method: 'GET', path: 'print-jobs', delayMs: 1200 });
  await addRound(0);
  await waitForPapers(tablet.papers, BOTH);
  await act(() => pause(1500));
  expect(papers).toEqual([]);
  expect(titles()).not.toContain(NO_ANSWER);
});

it('leaves its tickets to a kitchen that takes one after the other', async () => {
  const { papers } = pairTestPrinters(TILL);
  // Four papers of 700 ms take 2800 ms, so the last ones wait longer than the 1200 ms for taking a
  // ticket. As the kitchen keeps working, that must not count as silence.
  const tablet = kitchenTablet(shift.demo, KITCHEN, { paperMs: 700 });
  for (const index of [0, 1, 2, 3]) await sell(index);
  await waitFor(() => expect(tablet.papers).toHaveLength(4));
  expect(papers).toEqual([]);
  expect(titles()).not.toContain(NO_ANSWER);
});

it('leaves it to people whether a ticket came out that somebody had taken', async () => {
  const { papers } = pairTestPrinters(TILL);
  // The failure has no message, so it isn't known whether paper came out. The till must not print
  // by itself then, in contrast to a tablet that reports 'No respondió'.
  const tablet = kitchenTablet(shift.demo, KITCHEN, { end: 'FAILED' });
  await sell(0);
  const uncertain = () => toasts.find(({ title }) => title === 'Puede no haber salido en Cocina');
  await waitFor(() => expect(uncertain()).toBeDefined());
  expect(uncertain()?.description).toContain('1× Cazuela, 1× Pisco sour');
  expect(papers).toEqual([]);
  // With the tablet off, the paper that follows can only come from the till.
  tablet.switchOff();
  uncertain()?.action?.onPress();
  await waitForPapers(papers, BOTH);
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('comes out at the till when the kitchen’s printer is off, and the next ones without a detour', async () => {
  const { papers } = pairTestPrinters(TILL);
  kitchenTablet(shift.demo, KITCHEN, { end: 'FAILED', errorMessage: 'No respondió' });
  await sell(0);
  await waitForPapers(papers, BOTH);
  await waitFor(() => expect(titles()).toContain(NO_ANSWER));
  await sell(1);
  // No waiting here: sale 0 has shown that the printer is off, so sale 1 doesn't go through the
  // queue first.
  expect(count(papers)).toBe(TWICE);
  expect(papers.join()).not.toContain('REPETIDA');
  // Nobody has to see to it.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('waits for the kitchen’s printer where nobody else can print it', async () => {
  pairTestPrinters();
  // A printer that didn't answer has printed nothing, so the job may go back into the queue. This
  // device has no printer to stand in, which is why it ends as PENDING.
  kitchenTablet(shift.demo, KITCHEN, { end: 'FAILED', errorMessage: 'No respondió' });
  await sell(0);
  await waitFor(() => expect(titles()).toContain('Cocina todavía no tomó la comanda'));
  expect(statuses()).toEqual(['PENDING']);
  // A second tablet for the same printer takes the waiting job, as if the kitchen had switched its
  // printer on.
  const { papers } = kitchenTablet(shift.demo, KITCHEN);
  await waitFor(() => expect(titles()).toContain('La comanda ya está en la cocina'));
  expect(count(papers)).toBe(BOTH);
});

it('tells who sells on a phone what no printer gets, as its branch sends nothing to other devices', async () => {
  shift.setBranch({ relayPrintWhenNoPrinter: false });
  // With a screen in the kitchen the dishes would be seen there, and the missing paper would need
  // no warning.
  shift.demo.state.kdsScreens.clear();
  pairTestPrinters();
  const { papers } = kitchenTablet(shift.demo, KITCHEN);
  await sell(0);
  // A timeout of 0 keeps the notice until somebody closes it.
  expect(toasts).toMatchObject([{ title: 'La comanda no sale en papel', timeout: 0 }]);
  expect(toasts[0]?.description).toContain('1× Cazuela, 1× Pisco sour. Avisá a la cocina.');
  // The service sends this one itself.
  await addRound(1);
  await waitForPapers(papers, BOTH);
  expect(toasts).toHaveLength(1);
});

it('asks a waiter, who can’t know, whether that kitchen has a screen, and only once', async () => {
  shift.setBranch({ relayPrintWhenNoPrinter: false });
  await shift.handOver('garzon@boldo.test');
  pairTestPrinters();
  await sell(0);
  await sell(1);
  // One notice per sale, as nobody has answered yet. After the answer, the third sale adds none.
  expect(titles()).toHaveLength(2);
  const answer = toasts.at(-1)?.action;
  expect(answer?.label).toBe('La cocina tiene pantalla');
  answer?.onPress();
  await sell(2);
  expect(titles()).toHaveLength(2);
});

it.each([
  ['stands among the service’s failures', undefined, ['FAILED'], []],
  ['waits here for people while the service can’t hear of it', 503, ['SENT'], ['failed']],
])(
  'what nobody takes in the kitchen, and breaks off at the till, %s',
  async (_where, status, atService, here) => {
    const { broken } = pairTestPrinters(TILL);
    // The till's own printer breaks off, so the ticket fails in both places.
    broken.add('caja');
    // With a 503 the failure can't be reported. The job stays SENT at the service, and this device
    // has to keep its own record of the failure.
    if (status) shift.demo.switches.add({ path: 'print-jobs/*/fail', answer: { status } });
    await sell(0);
    await waitFor(() => expect(titles()).toContain('No se pudo imprimir la comanda de COCINA'));
    // Both sides are compared together, so the failure is kept in exactly one place: with the
    // service, or in the open tickets of this device.
    await waitFor(async () =>
      expect([statuses(), (await openTickets()).map(({ state }) => state.is)]).toEqual([
        atService,
        here,
      ]),
    );
  },
);

it('tries again by itself until the service takes it', async () => {
  pairTestPrinters();
  // More refusals than there can be tries in half a second, so nothing gets through before the
  // switches are cleared.
  shift.demo.switches.add({
    method: 'POST',
    path: 'print-jobs',
    times: 99,
    answer: { status: 500 },
  });
  await sell(0);
  await act(() => pause(500));
  expect(statuses()).toEqual([]);
  shift.demo.switches.clear();
  await waitFor(() => expect(statuses()).toEqual(['PENDING']));
});

it('comes out at the till at once when the service refuses it', async () => {
  const { papers } = pairTestPrinters(TILL);
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', answer: { status: 500 } });
  await sell(0);
  // Needs no waiting, because bringNewTicket ends only after the till has stood in.
  expect(count(papers)).toBe(BOTH);
  expect(titles()).toContain(NO_ANSWER);
});

it('is taken out of the kitchen’s queue once it came out at the till, though the service stumbles on', async () => {
  const { papers } = pairTestPrinters(TILL);
  // The job does arrive, as the PENDING below shows, but the device doesn't learn of it. It has to
  // print here and mark the paper, because the kitchen may print the same dishes.
  stumbleAfter(shift.demo.switches, { method: 'POST', path: 'print-jobs', rest: 'print-jobs' });
  await sell(0);
  expect(count(papers)).toBe(BOTH);
  expect(papers[0]).toMatch(/PUEDE ESTAR.*REPETIDA/s);
  expect(statuses()).toEqual(['PENDING']);
  // The first look fails, too.
  await act(() => pause(200));
  shift.demo.switches.clear();
  await waitFor(async () => {
    // The key is the one under which the search for the lost paper is kept, 'queued ' and the
    // ticket's id, and `sell` uses the order's id for that. Finishing the look here saves the test
    // from waiting for its next turn.
    await finishLook(`queued ${sale(0).order.id}`);
    expect(statuses()).toEqual(['PRINTED']);
  });
});

it.each([
  ['at once', false],
  ['once the network is back, before the kitchen’s tablet', true],
])(
  'a phone that sends its ticket %s says that nobody takes it, and later that it came out after all',
  async (_when, isLate) => {
    pairTestPrinters();
    const { id } = sale(0).order;
    // The table's number is given so that the later notice can name it. The first notice doesn't.
    await act(() => bringNewTicket({ id, orderId: id, isLate, tableLabel: '4' }));
    const left = ['Cocina todavía no tomó la comanda'];
    // Compares the full list, so a second notice about the same ticket would fail the test too.
    await waitFor(() => expect(titles()).toEqual(left));
    expect(statuses()).toEqual(['PENDING']);
    kitchenTablet(shift.demo, KITCHEN);
    await waitFor(() =>
      expect(titles().at(-1)).toBe('La comanda de la mesa 4 ya está en la cocina'),
    );
  },
);

/** By what takes their place. */
function shownNotices() {
  // Holds only what is on the screen now, in contrast to `toasts`. A notice with the same
  // dedupeKey takes the place of the earlier one, and without a key the title serves as one. The
  // Map keeps a replaced notice where it was, so the order in which subjects first appeared stays.
  const shown = new Map<string, string>();
  setToastAdapter({
    add({ title, dedupeKey = title }) {
      shown.set(dedupeKey, title);
      return dedupeKey;
    },
    dismiss: (id) => shown.delete(id),
    isShown: (id) => shown.has(id),
  });
  return () => [...shown.values()];
}

it('takes back that a ticket may not have come out, once a phone without network can look', async () => {
  const shown = shownNotices();
  pairTestPrinters();
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  await sell(0);
  // The device's requests get lost while the tablet works on the demo's state directly. The paper
  // comes out, and this device can't hear of it.
  shift.demo.switches.add({ path: '**', times: 999, lose: 'request' });
  await waitForPapers(tablet.papers, BOTH);
  await waitFor(() => expect(shown()).toContain('Puede no haber salido en Cocina'));
  shift.demo.switches.clear();
  await waitFor(() => expect(shown()).toEqual([]));
});

it('no longer says that nobody takes a ticket once its dishes came out in another way', async () => {
  const shown = shownNotices();
  pairTestPrinters();
  await sell(0);
  await sell(1);
  await waitFor(() => expect(shown()).toEqual(['Cocina todavía no tomó 2 comandas']));
  // Jobs are listed in the order in which they were queued, so these belong to sale 0 and sale 1.
  const [first, second] = shift.demo.state.printJobs.values();
  Object.assign(first ?? {}, { status: 'CANCELLED' });
  // The notice for both tickets is raised again for the one that is left, and goes away with the
  // last.
  await waitFor(() => expect(shown()).toEqual(['Cocina todavía no tomó la comanda']));
  Object.assign(second ?? {}, { status: 'CANCELLED' });
  await waitFor(() => expect(shown()).toEqual([]));
});

it('tells of a ticket that nobody takes beside one that has not arrived, and of one that waits for its review', async () => {
  const shown = shownNotices();
  pairTestPrinters();
  await sell(0);
  const left = 'Cocina todavía no tomó la comanda';
  await waitFor(() => expect(shown()).toEqual([left]));
  // Without an order at the service the kitchen can't have got this ticket, which is another
  // matter than one that lies in the queue untaken. So it has a notice of its own.
  await act(() => bringNewTicket({ id: 'offline', orderId: null, dishes: sampleOrder() }));
  const both = [left, 'La comanda no llegó a la cocina'];
  expect(shown()).toEqual(both);
  shift.setBranch({ requiresReviewBeforeFulfillment: true });
  // The branch's settings were read for the earlier tickets. Without emptying the cache, the new
  // rule for reviews might not be seen.
  queryClient.clear();
  const { order } = sale(1);
  // Has to come after `sale`, which sets the status to PREPARING.
  order.status = 'PENDING';
  await act(() => bringNewTicket({ id: order.id, orderId: order.id }));
  expect(shown()).toEqual([...both, 'El pedido espera revisión']);
});

it('no longer says that a ticket comes out by itself once its printer has failed again', async () => {
  const shown = shownNotices();
  pairTestPrinters();
  const dead = { status: 'FAILED', errorMessage: 'No respondió' } as const;
  // The first failure is a clear one, so the ticket goes back into the queue and is said to be
  // waiting.
  kitchenTablet(shift.demo, KITCHEN, { ...dead, end: dead.status });
  await sell(0);
  await waitFor(() => expect(shown()).toEqual(['Cocina todavía no tomó la comanda']));
  // The printer fails again after the ticket was put back. The notice that it is still waiting has
  // to give way to one that people act on.
  for (const job of shift.demo.state.printJobs.values()) Object.assign(job, dead);
  await waitFor(() => expect(shown()).toEqual(['Puede no haber salido en Cocina']));
});

it('names all that a kitchen without paper may not have, until people have had it printed there', async () => {
  const shown = shownNotices();
  pairTestPrinters();
  kitchenTablet(shift.demo, KITCHEN, { end: 'FAILED' });
  await sell(0);
  await sell(1);
  await waitFor(() => expect(shown()).toContain('2 comandas pueden no haber salido en Cocina'));
  const [first, second] = shift.demo.state.printJobs.values();
  // People have had it printed in the kitchen. Only the service's status tells this device, which
  // then drops the ticket from the common notice: two, one, none.
  Object.assign(first ?? {}, { status: 'PRINTED' });
  await waitFor(() => expect(shown()).toContain('Puede no haber salido en Cocina'));
  Object.assign(second ?? {}, { status: 'PRINTED' });
  await waitFor(() => expect(shown()).toEqual([]));
});

it('goes on looking after a ticket when the app was closed meanwhile', async () => {
  const { papers } = pairTestPrinters(TILL);
  await sell(0);
  // Stops the watch over open tickets but leaves their records in storage, as closing the app
  // does.
  runClearUserHooks();
  // Outlasts the 1200 ms for taking a ticket. An empty till after that shows that the watch has
  // really stopped, so the paper below comes from bringOwedTickets.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(papers).toEqual([]);
  await bringOwedTickets();
  await waitForPapers(papers, BOTH);
});

it('an accepted web order comes out once at a till whose printer may be the kitchen’s, which asks', async () => {
  // A printer that is linked to no registered one and names no station, so the device can't tell
  // whether it is the kitchen's.
  const { papers } = pairTestPrinters({});
  const { order, items } = sale(0);
  Object.assign(order, { items, channel: 'ONLINE' });
  queueKitchenTicket(shift.demo, order);
  await act(() => bringNewTicket({ id: `${order.id}/accepted`, orderId: order.id }));
  expect(count(papers)).toBe(BOTH);
  // The service had its own paper for this order. As it ends PRINTED and the till has only one, it
  // was taken over and not printed twice.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
  expect(titles()).toEqual(['¿«Cocina» es esta impresora?']);
});

it('keeps tickets at the only printer of a till, and asks with each, until somebody answers', async () => {
  // The question opens in a window of the app, which needs a rendered frame to appear in.
  render(createElement(PhoneFrame, null, null));
  const { papers } = pairTestPrinters({});
  const question = '¿«Cocina» es esta impresora?';
  await sell(0);
  await sell(1);
  expect(titles()).toEqual([question, question]);
  toasts.at(-1)?.action?.onPress();
  // The window is open but not answered yet, so this sale still comes out here and asks as well.
  // That makes three notices and three papers.
  await sell(2);
  expect(titles()).toHaveLength(3);
  expect(papers).toHaveLength(3);
  // From this answer on the till's printer no longer stands for the kitchen, and its count stays
  // at three papers.
  fireEvent.press(await screen.findByRole('button', { name: 'No, está en otro equipo' }));
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  await sell(3);
  await waitForPapers(tablet.papers, BOTH);
  expect(titles()).toHaveLength(3);
  expect(papers).toHaveLength(3);
});

it.each([
  ['is this one', 'Sí', `${BOTH}, Cazuela, Cazuela`, ''],
  ['is elsewhere', 'No, está en otro equipo', BOTH, 'Cazuela, Cazuela'],
])(
  'asks at the kitchen’s printer once its registered one was deleted, and the new one %s',
  async (_where, answer, here, elsewhere) => {
    render(createElement(PhoneFrame, null, null));
    registerBar();
    // Registered after the bar and therefore listed before it. The station is the same as that of
    // the printer that is deleted next.
    register('Cocina nueva', 'COCINA');
    // The device's printer is still linked to this one, so its link now leads nowhere.
    Object.assign(shift.demo.state.printers.get(KITCHEN) ?? {}, { deletedAt: 'today' });
    shift.setBranch({ defaultKitchenPrinterId: printerId('Cocina nueva') });
    const { papers } = pairTestPrinters(TILL, KITCHEN_HERE);
    act(() => useThermalPrinters.setState({ kitchenId: 'cocina' }));
    const bar = kitchenTablet(shift.demo, BAR);
    await sell(0);
    // Before the answer, the drinks of this sale come out here too. The bar's tablet later has
    // only those of the two rounds.
    expect(count(papers)).toBe(BOTH);
    toasts.at(-1)?.action?.onPress();
    fireEvent.press(await screen.findByRole('button', { name: answer }));
    // A tablet for the new printer exists only where the answer says that it is elsewhere.
    // Otherwise the expected text is empty and the check on an empty list passes at once.
    const tablet = elsewhere ? kitchenTablet(shift.demo, printerId('Cocina nueva')) : null;
    // One round with a service that divides tickets and one with a service that doesn't; both have
    // to end in the same places.
    for (const [index, dividesKitchenTickets] of [true, false].entries()) {
      Object.assign(shift.demo.settings, { dividesKitchenTickets });
      await addRound(index + 1);
    }
    await waitForPapers(bar.papers, 'Pisco sour, Pisco sour');
    await waitForPapers(tablet?.papers ?? [], elsewhere);
    // Where the printer is the new one, two rounds add two Cazuelas to the first sale, which gives
    // three Cazuelas and one Pisco sour. Otherwise it stays at the first sale.
    expect(count(papers)).toBe(here.split(', ').sort().join(', '));
    expect(titles()).toEqual(['¿«Cocina nueva» es esta impresora?']);
  },
);

it('asks also where the device has another printer in another branch', async () => {
  // The second printer belongs to another branch, so it doesn't count as a choice for this one.
  const { from } = pairTestPrinters({}, { deviceId: 'playa', branchId: BRANCHES.beach });
  await sell(0);
  expect(from).toEqual(['caja']);
  expect(titles()).toEqual(['¿«Cocina» es esta impresora?']);
});

it('divides what is sold without a network, too', async () => {
  // Fills the cache with the menu while the service can be asked. The ticket below has no order
  // there, so the cached products and categories have to tell its stations.
  await Promise.all([
    queryClient.fetchQuery(allProductsQuery({ isActive: true })),
    queryClient.fetchQuery(categoriesQuery),
  ]);
  const { papers, from } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  const items = ['Cazuela de vacuno', 'Pisco sour'].map((name) =>
    sampleItem(name, { id: name, productId: productId(name) }),
  );
  await bringNewTicket({ id: 'offline', orderId: null, dishes: sampleOrder({ items }) });
  await waitFor(() => expect([...from].sort()).toEqual(['barra', 'caja']));
  expect(count(papers)).toBe(BOTH);
});

it('what joins a table’s order comes out where the office has moved it since the till read the menu', async () => {
  await Promise.all([
    queryClient.fetchQuery(allProductsQuery({ isActive: true })),
    queryClient.fetchQuery(categoriesQuery),
  ]);
  shift.demo.settings.queuesRounds = false;
  const { papers, from } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  const { order, items } = sale(0);
  const sour = { productNameSnapshot: 'Pisco sour', productId: productId('Pisco sour') };
  // Both dishes of the service's order are Pisco sours for COCINA, while the cached menu still has
  // that product at the bar. A paper from 'caja' shows that the order counts for more than the
  // cache.
  order.items = items.map((item) => ({ ...item, ...sour, printStation: 'COCINA' }));
  const dishes = sampleOrder({ items: [sampleItem('Pisco sour', { id: 'cart', ...sour })] });
  const ticket = { id: 'joined', orderId: order.id, dishes, isJoined: true };
  await act(() => bringNewTicket(ticket));
  await waitFor(() => expect(count(papers)).toBe('Pisco sour'));
  expect(from).toEqual(['caja']);
});

it('what somebody prints by hand goes to the kitchen, unless they want it here', async () => {
  const { papers } = pairTestPrinters(TILL);
  const { order, items } = sale(0);
  order.items = items;
  const { result } = renderHook(() => usePrintByHand(), { wrapper: shift.wrapper });
  await act(() => result.current.print(order.id));
  // Printing by hand takes the usual way into the kitchen's queue, so the till has no paper until
  // somebody asks for one.
  expect(statuses()).toEqual(['PENDING']);
  const [notice] = toasts;
  expect(notice).toMatchObject({ action: { label: 'Imprimir acá' } });
  notice?.action?.onPress();
  await waitForPapers(papers, BOTH);
  // The job is closed as well, or the kitchen would print the dishes again.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('tells whoever prints an order again that it came out, on each of its printers', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  await sell(0);
  expect(papers).toHaveLength(2);
  const { result } = renderHook(() => usePrintByHand(), { wrapper: shift.wrapper });
  await act(() => result.current.print(sale(0).order.id));
  // The second request only raises a notice. The copies come after its button is pressed, one on
  // each of the two printers.
  expect(papers).toHaveLength(2);
  expect(titles()).toEqual(['Esta comanda ya se imprimió']);
  await act(async () => toasts[0]?.action?.onPress());
  await waitForPapers(papers, TWICE);
});

/** This device prints for others as well. */
function drainHere() {
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  return drainPrintQueue(targets, stationServices(BRANCHES.center));
}

/** Whoever has sold what may be for another printer is given time for it. */
async function drainUntilNobodyTakesIt(from = 0) {
  // The clock stands 0, 6 and 12 seconds after `from`, so jobs that are left to others at first
  // are old enough by the last pass. The clock stays moved, and the caller restores it. A second
  // call needs a later `from`, such as 20 seconds, so that time doesn't run backwards.
  for (const later of [0, 6000, 12_000]) {
    setClockAhead(from + later);
    await drainHere();
  }
}

it('divides a round though the station of the same till sees it in the queue', async () => {
  const { papers, from } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  // Both run at once: the station may meet the service's undivided paper while the ticket for the
  // same round is still on its way. The second pass would print whatever was left over by mistake.
  await Promise.all([addRound(0), drainHere()]);
  await drainHere();
  expect([...from].sort()).toEqual(['barra', 'caja']);
  expect(count(papers)).toBe(BOTH);
});

it.each([
  ['a phone', []],
  ['a till that prints for the kitchen', [{ printerId: KITCHEN }]],
])(
  'a round of %s comes out once, though some of it had arrived long before',
  async (_device, printers) => {
    const { papers } = pairTestPrinters(...printers);
    const isHere = printers.length > 0;
    const kitchen = isHere ? papers : kitchenTablet(shift.demo, KITCHEN).papers;
    const { order, items } = sale(0);
    order.items = items;
    // Taken before the clock moves. It tells the ticket that papers made since then may be its
    // own, though they are two minutes old when it is brought.
    const sentAt = new Date().toISOString();
    // One paper for each dish, so neither of them covers the round alone and both have to be
    // found.
    for (const item of items) queueKitchenTicket(shift.demo, order, [item]);
    // Nobody answered, and it was sent again.
    const clock = setClockAhead(121_000);
    // The cart gives the dishes other ids than the service's items have, so they can't be matched
    // by id.
    const ofCart = items.map((item, index) => ({ ...item, id: `offline-${index}` }));
    const dishes = { ...order, items: ofCart } as unknown as PrintedOrder;
    const round = { id: 'r', orderId: order.id, dishes, roundLabel: 'RONDA', sentAt };
    await act(() => bringNewTicket(round));
    if (isHere) await drainHere();
    await waitFor(() => expect(count(kitchen)).toBe(BOTH));
    expect(kitchen.join()).not.toContain('REPETIDA');
    // A set, because only the end matters here and not the number of jobs.
    await waitFor(() => expect(new Set(statuses())).toEqual(new Set(['PRINTED'])));
    clock.mockRestore();
  },
);

it.each([
  ['right', 0],
  ['long', 181_000],
])('prints a round once that its account took %s before it was saved', async (_when, later) => {
  const { papers, from } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  const { order, items } = sale(0);
  const dishes = { ...order, items } as unknown as PrintedOrder;
  // The round names the order it belongs to as its account, but has no orderId yet. That is how
  // the service's paper can be known as the same round.
  const round = { id: 'saved', dishes, roundLabel: 'RONDA', accountId: order.id };
  queueKitchenTicket(shift.demo, order, items);
  const clock = setClockAhead(later);
  await act(() => bringNewTicket({ ...round, orderId: null }));
  expect([...from].sort()).toEqual(['barra', 'caja']);
  expect(count(papers)).toBe(BOTH);
  // The network is back, and the round is still to be sent again. A phone has sent another one.
  queueKitchenTicket(shift.demo, order, sale(1).items.slice(0, 1));
  await drainHere();
  // The station prints only the other phone's Cazuela. The round's own paper stays PENDING,
  // because its dishes are already out and the ticket hasn't been sent again yet.
  expect(statuses()).toEqual(['PENDING', 'PRINTED']);
  expect(count(papers)).toBe('Cazuela, Cazuela, Pisco sour');
  await act(() => bringNewTicket({ ...round, orderId: order.id }));
  // With its order known, the round closes its own paper without printing, so the count below
  // stays the same.
  expect(statuses()).toEqual(['PRINTED', 'PRINTED']);
  expect(count(papers)).toBe('Cazuela, Cazuela, Pisco sour');
  clock.mockRestore();
});

it.each([
  ['joins their account', 'the first one’s is out', { isJoined: true }],
  ['joins their account', 'the first one’s still waits', { isJoined: true }],
  ['was saved without a network', 'the first one’s is out', { isJoined: true, isLate: true }],
])(
  'a second dish of the same that %s has a paper of its own, where the service has none and %s',
  async (_how, first, ticket) => {
    // Read from the title, so the wording of the rows decides which case runs.
    const isOut = first.endsWith('out');
    shift.setBranch({ relayPrintWhenNoPrinter: isOut });
    shift.demo.settings.queuesRounds = false;
    const { papers } = pairTestPrinters(TILL);
    const { order, items } = sale(0);
    Object.assign(order, { items: items.slice(0, 1), channel: 'QR' });
    queueKitchenTicket(shift.demo, order);
    const early = isOut ? kitchenTablet(shift.demo, KITCHEN) : null;
    if (early) await waitForPapers(early.papers, 'Cazuela');
    const clock = setClockAhead(121_000);
    // Borrows the Cazuela of sale 1, so the order has two dishes of the same name with different
    // ids, '0-0' and '1-0'. The ticket below carries only the second.
    order.items.push(...sale(1).items.slice(0, 1));
    const dishes = { ...order, items: order.items.slice(1) } as unknown as PrintedOrder;
    await act(() => bringNewTicket({ id: 'second', orderId: order.id, dishes, ...ticket }));
    // By then it has looked for doubles.
    await act(() => pause(1000));
    const kitchen = early ?? kitchenTablet(shift.demo, KITCHEN);
    // Two in all: one would mean that the paper of the first dish was taken for the second's,
    // three that something came out twice.
    await waitFor(() => expect(count([...papers, ...kitchen.papers])).toBe('Cazuela, Cazuela'));
    expect([...papers, ...kitchen.papers].join()).not.toContain('REPETIDA');
    clock.mockRestore();
  },
);

it.each([
  [
    'divides what the branch accepts from the web by itself, too',
    'ONLINE',
    { onlineOrderConfirmMode: 'AUTO' },
    ['barra', 'caja'],
  ],
  [
    'does so with what guests order at their table',
    'QR',
    { onlineOrderConfirmMode: 'MANUAL_CASHIER', qrConfirmMode: 'AUTO' },
    ['barra', 'caja'],
  ],
  [
    'leaves it to the till that has accepted a web order to divide it',
    'ONLINE',
    { onlineOrderConfirmMode: 'MANUAL_CASHIER' },
    ['caja'],
  ],
] as const)('%s', async (_what, channel, rules, printers) => {
  shift.setBranch(rules);
  const { papers, from } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  const { order, items } = sale(0);
  Object.assign(order, { items, channel });
  // No ticket is brought here. The service alone has queued a paper, and this device comes across
  // it as a station.
  queueKitchenTicket(shift.demo, order);
  await drainUntilNobodyTakesIt();
  // Where people accept orders by hand, the station prints the service's paper undivided on one
  // printer. Where the branch accepts by itself, it divides the dishes between both.
  await waitFor(() => expect([...from].sort()).toEqual(printers));
  expect(count(papers)).toBe(BOTH);
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
  // People can have the service's paper all the same.
  for (const job of shift.demo.state.printJobs.values()) job.status = 'PENDING';
  // Starts at 20 seconds, after the 12 at which the first passes ended. The jobs were set back to
  // PENDING, and a request by people has to print although the dishes came out before.
  await drainUntilNobodyTakesIt(20_000);
  jest.mocked(Date.now).mockRestore();
  expect(count(papers)).toBe(TWICE);
});

/** Of what a colleague divides, this device sees only that. */
function queueDrinksElsewhere({ id, tenantId, items }: ReturnType<typeof sale>['order']) {
  // Queues only the drinks, marked as written by a device. For the ticket under test this is the
  // sign that somebody else is dividing the order.
  const drinks = items.filter(({ printStation }) => printStation === 'BARRA');
  const lines = drinks.map((item) => ({ name: item.productNameSnapshot, quantity: 1, item }));
  const payloadJson = { lines, isOfDevice: true };
  const job = { printerId: BAR, orderId: id, type: 'COMANDA_COCINA', payloadJson } as const;
  addPrintJob(shift.demo, tenantId, job);
}

it.each<[string, (order: ReturnType<typeof sale>['order']) => void, string[], string[]]>([
  [
    'comes out, marked, where the claim of its only station arrived twice',
    () => undefined,
    ['barra', 'caja'],
    ['PRINTED'],
  ],
  [
    'is left to a colleague who has reported it',
    () => {
      for (const job of shift.demo.state.printJobs.values()) job.status = 'PRINTED';
    },
    [],
    ['PRINTED'],
  ],
  ['is left to a colleague who divides it', queueDrinksElsewhere, [], ['SENT', 'PENDING']],
])('a web order that the branch accepts by itself %s', async (_what, goOn, printers, ends) => {
  registerBar();
  shift.setBranch({ onlineOrderConfirmMode: 'AUTO' });
  shift.demo.settings.dividesKitchenTickets = false;
  const path = 'print-jobs/*/send';
  // The claim reaches the service but its answer gets lost, and the repeated one is refused with a
  // 409. The device can't tell its own claim from a colleague's.
  shift.demo.switches.add({ method: 'POST', path, lose: 'answer', answer: { status: 409 } });
  const { papers, from } = pairTestPrinters({ printerId: KITCHEN }, AT_BAR);
  const { order, items } = sale(0);
  Object.assign(order, { items, channel: 'ONLINE' });
  queueKitchenTicket(shift.demo, order);
  await drainHere();
  await waitFor(() => expect(statuses()).toEqual(['SENT']));
  // Comes after the job is SENT, so the change happens while the device waits to see whether a
  // colleague goes on with it.
  goOn(order);
  // The wait for a colleague's report alone is 3000 ms here, more than waitFor allows by default.
  await waitFor(async () => expect(await openTickets()).toEqual([]), { timeout: 8000 });
  expect([...from].sort()).toEqual(printers);
  expect(count(papers)).toBe(printers.length > 0 ? BOTH : '');
  for (const paper of papers) expect(paper).toMatch(/PUEDE ESTAR.*REPETIDA/s);
  // Where a colleague divides it, both jobs stay as they are: SENT for the whole order and PENDING
  // for the drinks.
  await waitFor(() => expect(statuses()).toEqual(ends));
});

it('takes a web order’s own paper out of the queue that lists what its guests have given back', async () => {
  pairTestPrinters(TILL);
  const { order, items } = sale(0);
  Object.assign(order, { items, channel: 'ONLINE' });
  // Nothing is left of the Pisco sour, while the service's paper, queued next, still lists it.
  noteDishesLeft(order.id, { [items[1]?.id ?? '']: 0 });
  queueKitchenTicket(shift.demo, order);
  await act(() => bringNewTicket({ id: `${order.id}/accepted`, orderId: order.id }));
  // The tablet starts after the ticket was brought, so it can't have taken the old paper before
  // that was withdrawn.
  const { papers } = kitchenTablet(shift.demo, KITCHEN);
  await waitForPapers(papers, 'Cazuela');
  // Two jobs but a single Cazuela on paper: the service's own was reported without being printed,
  // and the corrected one came out.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED', 'PRINTED']));
});

it.each([
  ['takes its part of a web order from the paper of a kitchen where nobody may send it', false],
  ['does so also after the service has stumbled over that order', true],
])('%s', async (_what, stumbles) => {
  registerBar();
  shift.setBranch({ onlineOrderConfirmMode: 'AUTO' });
  shift.demo.settings.dividesKitchenTickets = false;
  const { papers } = pairTestPrinters({ ...AT_BAR, printerId: BAR });
  const { order, items } = sale(0);
  Object.assign(order, { items, channel: 'ONLINE' });
  queueKitchenTicket(shift.demo, order);
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  if (stumbles) {
    // The order can't be read, so the first pass can't divide it. The failure must not be
    // remembered in a way that makes the second pass skip it.
    shift.demo.switches.add({
      method: 'GET',
      path: 'pos-orders/*',
      answer: { status: 500 },
      times: 9,
    });
    await divideForCooks(targets, BRANCHES.center);
    shift.demo.switches.clear();
  }
  await divideForCooks(targets, BRANCHES.center);
  const kitchen = kitchenTablet(shift.demo, KITCHEN);
  // This device takes only the drinks, and the kitchen's tablet finds a paper without them.
  await waitFor(() =>
    expect([count(papers), count(kitchen.papers)]).toEqual(['Pisco sour', 'Cazuela']),
  );
});

it('prints a round once that the service queues a moment later', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  const { order, items } = sale(0);
  const dishes = { ...order, items } as unknown as PrintedOrder;
  // Not awaited yet, because the service's paper has to arrive while the ticket is looking for it.
  // At 600 ms it is within the 1000 ms of the search.
  const round = bringNewTicket({ id: 'late', orderId: order.id, dishes, roundLabel: 'RONDA' });
  await new Promise((resolve) => setTimeout(resolve, 600));
  queueKitchenTicket(shift.demo, order, items);
  await act(() => round);
  expect(count(papers)).toBe(BOTH);
  expect(papers[0]).not.toContain('REPETIDA');
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('marks a round that the service may have queued, too, while nobody can read its queue', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  shift.demo.switches.add({ method: 'GET', path: 'print-jobs', answer: { status: 500 } });
  await addRound(0);
  expect(count(papers)).toBe(BOTH);
  // The service's paper can't be seen, so a second one in the kitchen can't be ruled out, and the
  // mark warns the cooks.
  expect(papers[0]).toMatch(/PUEDE ESTAR.*REPETIDA/s);
  // What can be found later isn't printed again.
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('finds what the service has queued of a round though nobody can read the branch’s printers', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  const path = 'branches/*/settings';
  // Without the settings the branch's printers are unknown, but the queue can still be read. That
  // is enough to find the round, so the paper has no mark.
  shift.demo.switches.add({ method: 'GET', path, times: 9, answer: { status: 500 } });
  await addRound(0);
  expect(count(papers)).toBe(BOTH);
  expect(papers[0]).not.toContain('REPETIDA');
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('finds the kitchen though the service stumbles over the first question', async () => {
  const { papers } = pairTestPrinters(TILL);
  shift.demo.switches.add({ path: 'branches/*/settings', answer: { status: 500 } });
  await sell(0);
  // One failed question must not count as a house without a kitchen printer, or the till would
  // print what belongs in the kitchen.
  expect(papers).toEqual([]);
  expect(statuses()).toEqual(['PENDING']);
});

it('makes the bar wait for nothing while the service is slow to take the food', async () => {
  const { from } = pairTestPrinters(TILL, AT_BAR);
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs', delayMs: 1000 });
  const selling = sell(0);
  await waitFor(() => expect(from).toEqual(['barra']));
  // The drinks are out while the food's request is still under way, so the two printers don't wait
  // for each other.
  expect(statuses()).toEqual([]);
  await selling;
  expect(statuses()).toEqual(['PENDING']);
});

it('what nobody takes at one of two bars comes out at the till, and the next drinks at the other one', async () => {
  // The terrace comes first so that the bar ends up in front of it in the list. The first drinks
  // then go to the bar, which has no tablet.
  register('Terraza', 'BARRA');
  registerBar();
  const { papers } = pairTestPrinters(TILL);
  const kitchen = kitchenTablet(shift.demo, KITCHEN);
  const terrace = kitchenTablet(shift.demo, printerId('Terraza'));
  await sell(0);
  await waitForPapers(papers, 'Pisco sour');
  await waitFor(() => expect(titles()).toContain('Barra no respondió: salió acá, llevala'));
  // The bar is known to be silent by now, so the drinks go to the other printer of the same
  // station and not to the till.
  await sell(1);
  await waitForPapers(terrace.papers, 'Pisco sour');
  await waitForPapers(kitchen.papers, 'Cazuela, Cazuela');
  expect(count(papers)).toBe('Pisco sour');
});

/** What the branch accepts from the web by itself. */
function acceptWebOrder(index: number, dishes: string[]) {
  const { order, items } = sale(index);
  const ordered = items.filter(({ productNameSnapshot }) => dishes.includes(productNameSnapshot));
  // Only the chosen dishes stay in the order, so the service queues a paper for a single station.
  Object.assign(order, { items: ordered, channel: 'ONLINE' });
  queueKitchenTicket(shift.demo, order);
}

async function printForOthers() {
  // Dividing comes first: the pass after it may then take the parts as well as what needed no
  // dividing.
  await divideForCooks(toDrainTargets(useThermalPrinters.getState().printers), BRANCHES.center);
  await drainHere();
}

it('a kitchen gets web orders that the service queues for the printer that its own has replaced', async () => {
  shift.setBranch({ onlineOrderConfirmMode: 'AUTO' });
  // Listed first and with the same station, this printer gets the service's paper although no
  // device prints for it. The kitchen has to recognise the station.
  register('Cocina vieja', 'COCINA');
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  acceptWebOrder(0, ['Cazuela']);
  await printForOthers();
  await waitForPapers(papers, 'Cazuela');
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
});

it('each of two bars makes the web orders that the service queues for it, and leaves the others', async () => {
  shift.setBranch({ onlineOrderConfirmMode: 'AUTO' });
  registerBar();
  // Queued while the bar is the only printer of its station. The terrace is then put in front, so
  // the next order goes there, which leaves the first job PRINTED and the second PENDING.
  acceptWebOrder(0, ['Pisco sour']);
  register('Terraza', 'BARRA');
  acceptWebOrder(1, ['Pisco sour']);
  const { papers } = pairTestPrinters({ printerId: BAR });
  await printForOthers();
  expect(count(papers)).toBe('Pisco sour');
  await waitFor(() => expect(statuses()).toEqual(['PRINTED', 'PENDING']));
});

it.each<[string, () => unknown, string]>([
  ['for a moment to the other one, which may have sold it', () => undefined, ''],
  [
    'to nobody while that one is switched off',
    () =>
      Object.assign(shift.demo.state.printers.get(printerId('Terraza')) ?? {}, { isActive: false }),
    'Pisco sour',
  ],
  [
    'to nobody where the branch has chosen its printer',
    () => shift.setBranch({ defaultKitchenPrinterId: BAR }),
    'Pisco sour',
  ],
])('one of two bars leaves a round of drinks %s', async (_what, change, atOnce) => {
  register('Terraza', 'BARRA');
  registerBar();
  // Changes the house before the device is paired, so the round is judged by the new rules from
  // the start.
  change();
  const { papers } = pairTestPrinters({ printerId: BAR });
  const { order, items } = sale(0);
  Object.assign(order, { items, channel: 'POS' });
  // Leaves out the Cazuela, so the round has drinks only.
  queueKitchenTicket(shift.demo, order, items.slice(1));
  await drainHere();
  expect(count(papers)).toBe(atOnce);
  // Goes on at 6, 12 and 18 seconds. By then the other bar has had its time, and the count has to
  // be one, also in the rows where the round came out at once.
  await drainUntilNobodyTakesIt(6000);
  jest.mocked(Date.now).mockRestore();
  expect(count(papers)).toBe('Pisco sour');
});

it.each([
  ['at once', 'DIRECT', []],
  ['once no till does so that may have taken the money for it', 'PREPAY', [6000]],
] as const)('a kitchen divides what a kiosk sells %s', async (_when, kioskOrderFlow, waits) => {
  registerBar();
  shift.setBranch({ kioskConfirmMode: 'AUTO', kioskOrderFlow });
  shift.demo.settings.dividesKitchenTickets = false;
  const { papers } = pairTestPrinters(KITCHEN_HERE);
  const bar = kitchenTablet(shift.demo, BAR);
  const clock = setClockAhead(0);
  // However many in a row were paid at the kiosk.
  for (const index of [0, 1, 2, 3]) {
    // Four orders in a row, because a device that learned from the earlier ones to expect a till,
    // or not to, would treat the later ones differently.
    const { order, items } = sale(index);
    Object.assign(order, { items, channel: 'KIOSK' });
    queueKitchenTicket(shift.demo, order);
    await drainHere();
    for (const later of waits) {
      // While a till may still have taken the money, the kitchen must not even have a record of
      // its own for this order.
      expect(await findTicket(acceptedTicketId(order.id))).toBeNull();
      // The clock goes on from order to order, to 6, 12, 18 and 24 seconds, so a new order gets
      // its own wait and time doesn't stand still after the first.
      setClockAhead(later * (index + 1));
      await drainHere();
    }
    const times = (dish: string) =>
      Array(index + 1)
        .fill(dish)
        .join(', ');
    await waitForPapers(papers, times('Cazuela'));
    await waitForPapers(bar.papers, times('Pisco sour'));
  }
  clock.mockRestore();
});
