/*
 * Checks that an online order's kitchen ticket comes out once, whichever way the order became a
 * sale and whatever failed meanwhile. Tests run the real hooks against a demo service and collect
 * what the test printers put out in `papers`. A `Way` mounts its hook first and answers a function
 * that presses the button, so failures can be switched on between the two. After the press the
 * switches are cleared and `bringOwedTickets` or the station's queue catches up. `shift` and
 * `toasts` are made anew before each test, and stored records are wiped after it.
 */
import { setClockAhead } from '#tests/setClockAhead';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { placeOnlineOrder } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { BranchSettings } from '@/domain/branches/types';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { bringOwedTickets } from '@/printing/kitchen-tickets/bringTicket';
import { changeTicket, openTickets } from '@/printing/kitchen-tickets/ticketRecords';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { drainPrintQueue } from '@/printing/station/drainPrintQueue';
import { toDrainTargets } from '@/printing/station/drainTargets';
import { stationServices } from '@/printing/station/stationServices';
import { pause } from '@/printing/transport/pause';
import { useCollectPrepayFlow } from './acceptance/useCollectPrepayFlow';
import { useOnlineOrderAcceptance } from './acceptance/useOnlineOrderAcceptance';
import { useConfirmTransferFlow } from './online/useConfirmTransferFlow';
import { useAcceptForPickup } from './pickup-review/useAcceptForPickup';

// Jest lifts these mocks above the imports, so their factories can't use anything that this module
// declares.
jest.mock('expo-router', () => ({ useNavigation: () => ({ isFocused: () => false }) }));
jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));
jest.spyOn(console, 'warn').mockImplementation();
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];

beforeEach(async () => {
  toasts = [];
  // `push` answers the new length, so the toasts get the ids "1", "2" and so on, and the list
  // keeps the order in which they were shown.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
  // Receipts are off unless a test turns them on, so that counting papers counts kitchen tickets.
  shift.setBranch({ defaultKitchenPrinterId: null, autoprintReceiptOnPayment: false });
});
afterEach(async () => {
  // Ticket records and noted payments outlive a hook. Left in the store, they could bring papers
  // into the next test.
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

/** Answers what presses the button. */
type Way = (order: OnlineOrder) => () => Promise<unknown>;

const inbox: Way = ({ id }) => {
  const { result } = renderHook(() => useOnlineOrderAcceptance(), shift);
  return () => act(() => result.current.accept(id));
};
/**
 * No method is chosen beforehand, and `collect` does nothing without one, so the methods have to
 * load first. Choosing and charging are separate `act` calls because `collect` sees the chosen
 * method only after a new render. It returns no promise, hence the wait for `isPending`.
 */
const charge: Way = (order) => {
  const { result } = renderHook(() => useCollectPrepayFlow(order), shift);
  return async () => {
    await waitFor(() => expect(result.current.methods.length).toBeGreaterThan(0));
    act(() => result.current.select(result.current.methods[0]?.id ?? ''));
    act(() => result.current.collect());
    await waitFor(() => expect(result.current.isPending).toBe(false));
  };
};
const transfer: Way = (order) => {
  const { result } = renderHook(() => useConfirmTransferFlow(order), shift);
  return () => act(() => result.current.confirm());
};
const pickup: Way = ({ id }) => {
  const { result } = renderHook(() => useAcceptForPickup(), shift);
  // A rejection becomes a string as well, so a press during an outage resolves and the test can go
  // on.
  return () => act(() => result.current.accept(id).then(String, String));
};

/**
 * The last column is the end of the request's path that makes the order a sale. `stumbleAfter`
 * uses it to lose the answer to just that step.
 */
const WAYS: [string, Way, string][] = [
  ['accepted in the inbox', inbox, 'convert'],
  ['charged as it came from a kiosk', charge, 'collect-prepay'],
  ['let go once its transfer had come', transfer, 'confirm-transfer'],
  ['accepted as its customer came for it', pickup, 'batch-accept'],
];

async function placeOrder(changes = {}) {
  const items = [{ product: 'Barros Luco' }];
  // Changes replace whole fields: `items` given by a test takes the place of the default dish and
  // isn't added to it.
  const { id } = placeOnlineOrder(shift.demo, { items, channel: 'KIOSK', ...changes });
  return fetchOnlineOrder(id);
}

const titles = () => toasts.map(({ title }) => title);
const REPEATED = 'PUEDE ESTAR REPETIDA';

/**
 * Looks into the demo's state instead of asking over the network, so it tells the truth during an
 * outage too.
 */
const isSold = ({ id }: OnlineOrder) =>
  Boolean(shift.demo.state.onlineOrders.get(id)?.convertedToPosOrderId);

/** The service does what it was asked for, and stumbles over that and over all that follows. */
function stumbleAfter(order: OnlineOrder, step: string) {
  const stumble = { answer: { status: 500 } };
  shift.demo.switches.add({ path: `online-orders/**${step}`, lose: 'answer', ...stumble });
  // Holds back until the order is sold, so whatever the hook reads before that still gets its
  // answer.
  shift.demo.switches.add({ path: '**', times: 999, when: () => isSold(order), ...stumble });
}

async function endOutage() {
  shift.demo.switches.clear();
  await act(bringOwedTickets);
}

it.each(WAYS)(
  'an order that was %s gets its ticket after an outage, once',
  async (_what, way, step) => {
    const { papers } = pairTestPrinters({});
    const order = await placeOrder();
    const press = way(order);
    stumbleAfter(order, step);
    await press();
    expect(isSold(order)).toBe(true);
    // The service is still down here. The ticket has to stay owed, neither printed blind nor given
    // up.
    await bringOwedTickets();
    expect(papers).toEqual([]);
    await endOutage();
    await waitFor(() => expect(papers).toEqual([expect.stringContaining('Barros Luco')]));
    // Pressing again on an order that is already a sale must not owe a second ticket.
    await press();
    await bringOwedTickets();
    expect(papers).toHaveLength(1);
  },
);

it.each([
  ['as they pay', false],
  ['once it is known that they have paid', true],
])('who orders at a kiosk gets a receipt %s', async (_when, isUnheard) => {
  shift.setBranch({ autoprintReceiptOnPayment: true });
  const { papers } = pairTestPrinters({});
  const order = await placeOrder();
  const press = charge(order);
  // Here the press itself stays unanswered, so the receipt has to come from the hook's later
  // reading of the paid order, not from the end of `collect`.
  if (isUnheard) stumbleAfter(order, 'collect-prepay');
  await press();
  await endOutage();
  // The kitchen ticket lands in the same list, and the total tells the receipt from it.
  const receipts = () => papers.filter((paper) => /TOTAL/.test(paper));
  await waitFor(() => expect(receipts()).toEqual([expect.stringContaining('Barros Luco')]));
});

const KITCHEN = printerId('Cocina');

const BOTH = [{ printerId: KITCHEN }, { deviceId: 'barra', station: 'Barra' }];
/**
 * In alphabetical order, since the papers are sorted before they are compared.
 */
const DIVIDED = ['barra: Pisco sour', 'caja: Barros Luco'];
const SCREEN: Partial<BranchSettings> = {
  kdsEnabled: true,
  defaultKitchenPrinterId: null,
  relayPrintWhenNoPrinter: false,
};

/** The station of the same device, which is faster than its till. */
const drainHere = () =>
  drainPrintQueue(
    toDrainTargets(useThermalPrinters.getState().printers),
    stationServices(BRANCHES.center),
  );

/**
 * `printers` are the arguments for `pairTestPrinters`, `isPaperless` removes the printers that the
 * service knows, and `isStation` lets the till work through the print queue before it brings owed
 * tickets.
 */
type House = {
  printers?: Parameters<typeof pairTestPrinters>;
  settings?: Partial<BranchSettings>;
  isPaperless?: true;
  isStation?: true;
};

it.each<[string, House, string[]]>([
  ['the kitchen’s printer', { printers: BOTH.slice(0, 1) }, ['caja: Barros Luco, Pisco sour']],
  [
    'a printer, and a tablet in the kitchen',
    { printers: [{ printerId: printerId('Caja') }] },
    ['cocina: Barros Luco, Pisco sour'],
  ],
  ['printers for kitchen and bar', { printers: BOTH }, DIVIDED],
  ['the same, which prints for others as well', { printers: BOTH, isStation: true }, DIVIDED],
  ['nothing but a kitchen screen', { settings: SCREEN, isPaperless: true }, []],
])(
  'after an outage each dish comes out once at a till with %s',
  async (_house, { printers = [], settings, isPaperless, isStation }, expected) => {
    // The settings come last, so `SCREEN` can take the kitchen's printer away again.
    shift.setBranch({ defaultKitchenPrinterId: KITCHEN, ...settings });
    if (isPaperless) shift.demo.state.printers.clear();
    const { papers, from } = pairTestPrinters(...printers);
    // Compared by identity: `slice` keeps the same object, so both houses built from `BOTH` go
    // without a tablet. The others get one, also the house with a screen, where a paper from it
    // would be one too many.
    const tablet = printers[0] === BOTH[0] ? { papers: [] } : kitchenTablet(shift.demo, KITCHEN);
    const items = [{ product: 'Barros Luco' }, { product: 'Pisco sour' }];
    const order = await placeOrder({ items });
    const press = inbox(order);
    stumbleAfter(order, 'convert');
    await press();
    shift.demo.switches.clear();
    // The queue goes first, so a dish that it has printed would show up twice if the owed ticket
    // brought it again.
    if (isStation) await act(drainHere);
    await act(bringOwedTickets);
    // Reduces a paper to its dishes in printed order. One with both gives "caja: Barros Luco,
    // Pisco sour".
    const dishes = (paper: string) => (paper.match(/Barros Luco|Pisco sour/g) ?? []).join(', ');
    const all = () => [
      ...papers.map((paper, index) => `${from[index]}: ${dishes(paper)}`),
      ...tablet.papers.map((paper) => `cocina: ${dishes(paper)}`),
    ];
    await waitFor(() => expect(all().sort()).toEqual(expected));
    // A late duplicate needs time to appear. Where nothing is expected, the wait above passes at
    // once, and this pause is what gives a wrong paper its chance.
    await act(() => pause(500));
    expect(all()).toHaveLength(expected.length);
  },
);

it('prints once what the service has in its queue, though nobody can read its printers', async () => {
  shift.setBranch({ defaultKitchenPrinterId: KITCHEN });
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  const press = inbox(await placeOrder());
  shift.demo.switches.add({ path: 'printers', times: 99, answer: { status: 500 } });
  await press();
  await waitFor(() => expect(papers).toHaveLength(1));
  // With the printers readable again, the queue must have nothing left that would print a second
  // copy.
  shift.demo.switches.clear();
  await act(drainHere);
  expect(papers).toHaveLength(1);
});

it('tells people of a ticket whose order nobody can read after its acceptance, and brings it', async () => {
  const { papers } = pairTestPrinters({});
  const order = await placeOrder();
  const press = inbox(order);
  const answer = { status: 500 };
  // Only reading fails, and only after the sale. The acceptance is answered, so its toast comes
  // first and the one about the ticket follows.
  shift.demo.switches.add({
    method: 'GET',
    path: '**',
    times: 999,
    when: () => isSold(order),
    answer,
  });
  await press();
  await waitFor(() =>
    expect(titles()).toEqual(['Pedido aceptado', 'La comanda no llegó a la cocina']),
  );
  await endOutage();
  await waitFor(() => expect(papers).toHaveLength(1));
  // This till heard that its own acceptance went through, so there is no doubt to print on the
  // ticket.
  expect(papers[0]).not.toContain(REPEATED);
});

describe('with a colleague, whose device prints as well', () => {
  // The request is lost on its way, so the order stays unsold, but the till can't tell that from a
  // lost answer. With `refusal` it knows that nothing was sold.
  const line = { path: 'online-orders/*/convert', lose: 'request' } as const;
  const refusal = {
    path: line.path,
    answer: { status: 409, body: { errorCode: 'NO_OPEN_SESSION' } },
  };
  let papers: string[];
  let order: OnlineOrder;
  let press: () => Promise<unknown>;
  let clock: jest.SpyInstance;

  beforeEach(async () => {
    clock = jest.spyOn(Date, 'now');
    // The service has no paper that one of them could claim.
    shift.demo.state.printers.clear();
    papers = pairTestPrinters({}).papers;
    order = await placeOrder();
    press = inbox(order);
  });
  // Goes straight to the service, past the hooks, as another device would.
  const acceptElsewhere = () => apiClient.post(`online-orders/${order.id}/convert`);
  // Takes minutes: 3 becomes 180000 ms. The spy on `Date.now` is restored after each test, so the
  // shift in time doesn't reach the next one.
  const wait = (minutes: number) => setClockAhead(minutes * 60_000);
  afterEach(() => clock.mockRestore());

  it('nothing comes out of an order that was not accepted', async () => {
    shift.demo.switches.add(line);
    await press();
    await endOutage();
    wait(3);
    await act(bringOwedTickets);
    // It isn't enough that nothing printed: the record has to be gone, or a later sale could still
    // bring it out.
    expect(await openTickets()).toEqual([]);
    expect(papers).toEqual([]);
  });

  // The first two cases differ in time alone. A sale one minute after the lost press may be this
  // till's own, so its ticket prints with the mark; after three minutes it counts as the
  // colleague's. A refusal leaves no such doubt, so even one minute brings nothing.
  it.each([
    [
      'marks the ticket of one that a colleague may have accepted',
      line,
      1,
      [expect.stringContaining(REPEATED)],
    ],
    ['leaves the ticket to a colleague who has accepted it since', line, 3, []],
    ['leaves the ticket of one that was refused here to whoever accepts it', refusal, 1, []],
  ])('%s', async (_what, failure, minutes, expected) => {
    shift.demo.switches.add(failure);
    await press();
    // The clock moves before the colleague accepts, so the sale is dated that long after the press
    // here.
    wait(minutes);
    await acceptElsewhere();
    await endOutage();
    // Once no ticket is open, nothing more can come, so an empty `papers` is final.
    await waitFor(async () => expect(await openTickets()).toEqual([]));
    expect(papers).toEqual(expected);
  });

  it('brings the ticket of one that was refused in the morning and is accepted in the afternoon', async () => {
    shift.demo.switches.add(refusal);
    await press();
    // Sets the record of the first press back by five hours, 18000000 ms, as if it had been made
    // in the morning. The old record must not keep the new acceptance from printing.
    const soldAt = new Date(Date.now() - 5 * 3_600_000).toISOString();
    await changeTicket(`web order ${order.id}`, (known) => known && { ...known, soldAt });
    await press();
    await waitFor(() => expect(papers).toEqual([expect.stringContaining('Barros Luco')]));
  });

  // Nothing fails here. The mark is there because the colleague's device may have printed the
  // ticket already.
  it('marks the ticket of one that a colleague has accepted a moment before', async () => {
    await acceptElsewhere();
    await press();
    await waitFor(() => expect(papers).toEqual([expect.stringContaining(REPEATED)]));
  });

  it('takes over what a colleague has claimed and can’t accept', async () => {
    const row = shift.demo.state.onlineOrders.get(order.id);
    // Written into the demo's state directly, so the first press meets a claim that it can't take.
    Object.assign(row ?? {}, { claimedBy: 'a colleague' });
    await press();
    expect(toasts).toMatchObject([{ description: expect.stringContaining('volvé a aceptarlo') }]);
    expect(isSold(order)).toBe(false);
    // The first refusal was remembered by the order's id, so this press skips the claim and
    // converts at once. Nobody knows what the colleague has printed, hence the mark.
    await press();
    await waitFor(() => expect(papers).toEqual([expect.stringContaining(REPEATED)]));
    // On a screen the second toast takes the place of the first through a shared `dedupeKey`, but
    // the adapter of these tests records both.
    expect(titles()).toEqual(['No se puede tomar', 'Pedido aceptado']);
  });
});
