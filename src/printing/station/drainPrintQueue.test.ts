/*
 * Drains a print queue against the demo service and checks what comes out, how often, in which
 * order and what the service is told. Most tests queue jobs, run drain with the services of
 * station, and compare the paper array with the jobs' statuses. Faults come in two ways: switches
 * make the service refuse, stay silent or lose a call, and replaced services make the device or
 * its printer fail. Time is moved by drainAt or by fake timers. The modules under test remember
 * claims and papers between drains, and several tests depend on that memory within themselves.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { writePaper } from '#demo/flows/kitchenPapers';
import { addPrintJob } from '#demo/flows/printJobs';
import type { Order } from '#demo/records/sales';
import { RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { paperText } from '#tests/paper/paperText';
import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { formatTime } from '@/core/dates/dates';
import { steadyNow } from '@/core/dates/deviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import { noteDishesLeft } from '@/domain/orders/dishesLeft';
import { formatKitchenTicket, type KitchenTicketModel } from '../documents/formatKitchenTicket';
import type { ReceiptModel } from '../documents/formatReceipt';
import { ownTickets } from '../kitchen-tickets/ownTickets';
import { paperDish } from '../kitchen-tickets/TicketRecord';
import { noteOnPaper, oweTicket, settleTicket } from '../kitchen-tickets/ticketRecords';
import { linkThermalPrinter } from '../paired-printers/thermalPrinters';
import { createPrintJob } from '../print-jobs/createPrintJob';
import { OF_DEVICE } from '../print-jobs/jobTypes';
import type { PrintJob, PrintJobType } from '../print-jobs/PrintJob';
import { resolvePrintJob, retryPrintJob } from '../print-jobs/printJobsApi';
import { reportLeftPapers } from '../print-jobs/reportPaper';
import { encodeKitchen } from '../tickets/encodeKitchen';
import { failEarly } from '../transport/mayBeOnPaper';
import { pause } from '../transport/pause';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { OrderNow } from './asOrderStands';
import type { DrainServices } from './DrainServices';
import { drainPrintQueue } from './drainPrintQueue';
import { toDrainTargets } from './drainTargets';
import { useListenerStatus } from './listenerStatus';
import { stationServices } from './stationServices';
import { unheardClaims } from './unheardClaims';

/**
 * Its cutter matters: with one, no pause for tearing off is expected. The test that counts such
 * pauses uses a copy without it.
 */
const till: ThermalPrinter = {
  deviceId: 'till',
  name: 'Caja',
  cols: 48,
  hasAutoCutter: true,
  printerId: printerId('Caja'),
};

// Many tests make calls fail on purpose, and what is logged about that would bury the real
// failures.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * What came out, in order. The replaced print functions push to it, and beforeEach empties it.
 * Some tests empty it themselves between two steps.
 */
let paper: string[];

beforeEach(async () => {
  shift = await startTestShift();
  paper = [];
});
afterEach(() => shift.end());

/**
 * The array is new at each call, but its entries are the service's own records. Tests change a job
 * with Object.assign on them, and the service then answers accordingly.
 */
const jobs = () => [...shift.demo.state.printJobs.values()];
const statuses = () => jobs().map(({ status }) => status);

/**
 * It has no order and is a receipt unless told otherwise, so nothing about an order has to be read
 * before it comes out. The order's name is what identifies it on paper.
 */
const addJob = (orderName: string, type: PrintJobType = 'TICKET_CLIENTE') =>
  createPrintJob({
    printerId: printerId('Caja'),
    orderId: null,
    type,
    payloadJson: { orderName, lines: [], total: '1000' },
  });

/**
 * These are the real services of the active branch, except that receipts go to the paper array and
 * pauses take no time. What a test passes is spread last and wins. Claims and reports still go to
 * the demo service unless they are replaced.
 */
const station = (changes: Partial<DrainServices> = {}): DrainServices => ({
  ...stationServices(useCurrentUserStore.getState().activeBranchId),
  printReceipt: async ({ orderName }: ReceiptModel) => void paper.push(String(orderName)),
  sleep: async () => {},
  ...changes,
});

const drain = (services = station()) => drainPrintQueue(toDrainTargets([till]), services);

/**
 * This is the call by which a station claims a job. Its answers decide who prints: 409 means that
 * another station has it, 403 that this user may not claim, and a lost answer leaves the station
 * in doubt.
 */
const SEND = { method: 'POST', path: 'print-jobs/*/send' };

// First, as the card keeps what it heard last, and other tests leave stations behind that go on asking.
it.each([
  ['the printer has no paper', null, /^Ticket cliente: Sin papel/],
  ['it can’t read the queue', { method: 'GET', path: 'print-jobs' }, /^No se pudo leer la cola: /],
  ['nobody answers its claim', SEND, /^Ticket cliente: El servicio no respondió/],
])('says on its card why nothing comes out: %s', async (_case, call, lastError) => {
  const { result } = renderHook(useListenerStatus);
  await addJob('Pedido');
  if (call) shift.demo.switches.add({ ...call, answer: { status: 503 } });
  // On a busy machine a claim may go unanswered, too.
  const claim = call ? station().claim : async () => 'ours' as const;
  // The printer refuses in each case, but that shows only in the first. The other two stop
  // earlier, at the queue or at the claim, and the card must name that reason instead.
  await drain(station({ claim, printReceipt: () => Promise.reject(new Error('Sin papel')) }));
  await waitFor(() => expect(result.current.lastError).toMatch(lastError));
});

it('waits for people to tear off what came out, and for nothing else', async () => {
  for (const name of ['Mesa 1', 'Mesa 2', 'Mesa 3']) await addJob(name);
  // The first claim is refused, as if another station had Mesa 1. That job brings no paper here,
  // so nobody has to tear anything off for it.
  shift.demo.switches.add({ method: 'POST', path: 'print-jobs/*/send', answer: { status: 409 } });
  const sleep = jest.fn(async () => {});
  const [target] = toDrainTargets([{ ...till, hasAutoCutter: false }]);
  if (target) await drainPrintQueue([target], station({ sleep }));
  expect(paper).toEqual(['Mesa 2', 'Mesa 3']);
  // Three jobs, two papers, one pause of 2.5 seconds. A pause for each job, or one for each paper,
  // would give more calls.
  expect(sleep.mock.calls).toEqual([[2500]]);
});

it('prints the others where nobody can tell whether one is to come out, and that one later', async () => {
  // The awaits inside the array run one after the other, so Mesa 1 is queued before Mesa 2, and
  // only the first job is kept for its id.
  const [first] = [await addJob('Mesa 1'), await addJob('Mesa 2')];
  const isSeenTo = async ({ id }: PrintJob) => {
    if (id === first.id) throw new Error('The device can’t be read.');
    return false;
  };
  // The failing look concerns Mesa 1 alone. It must neither stop the drain nor count as an answer:
  // the next drain, with the real isSeenTo, still finds the job and prints it.
  await drain(station({ isSeenTo }));
  expect(paper).toEqual(['Mesa 2']);
  await drain();
  expect(paper).toEqual(['Mesa 2', 'Mesa 1']);
});

it('prints once what this device can’t look into for long', async () => {
  await addJob('Pedido');
  const isSeenTo = () => Promise.reject(new Error('The device can’t be read.'));
  // The device can't tell at any of these moments. At 8 seconds the station still holds the paper
  // back, at 9 it prints without knowing, and at 20 it doesn't print again.
  expect(await drainAt([0, 8000, 9000, 20_000], station({ isSeenTo }))).toEqual([0, 0, 1, 1]);
  expect(statuses()).toEqual(['PRINTED']);
});

it('shares a queue with another station without printing anything twice', async () => {
  for (let index = 0; index < 8; index++) await addJob(`Pedido ${index}`);
  // Both drains start before either has claimed anything, so both see the 8 jobs. That makes 16
  // outcomes: each job is printed by one drain and skipped by the other.
  const [first, second] = await Promise.all([drain(), drain()]);
  expect(first.printed + second.printed).toBe(8);
  expect(first.skipped + second.skipped).toBe(8);
  expect(new Set(paper).size).toBe(8);
  expect(paper).toHaveLength(8);
});

/** Drains at these moments, in milliseconds, and answers how many papers there are then. */
async function drainAt(moments: readonly number[], services = station()) {
  // The real function is kept before the spy replaces it. The mock adds to it, and would otherwise
  // call itself without end.
  const { now } = Date;
  const clock = jest.spyOn(Date, 'now');
  const counts: number[] = [];
  // Each moment counts from the real present, not from the moment before: [0, 8000, 9000] means 8
  // and 9 seconds from now, not 17.
  for (const passed of moments) {
    // It goes on: one that stands looks like one that somebody sets back.
    clock.mockImplementation(() => now() + passed);
    await drain(services);
    counts.push(paper.length);
  }
  clock.mockRestore();
  return counts;
}

it.each([
  ['got no answer', { lose: 'answer' }, 9000],
  ['never arrived', { lose: 'request', times: 9 }, 9000],
  ['is refused, as the user may not', { answer: { status: 403 }, times: 99 }, 9000],
  ['was sent twice', { lose: 'answer', answer: { status: 409 } }, 60_000],
] as const)('prints once a job whose claim %s', async (_case, change, patience) => {
  await addJob('Pedido');
  shift.demo.switches.add({ ...SEND, ...change });
  // With a patience of 9000 this drains at 0, 7, 9, 18 and 27 seconds, with 60 000 at 0, 58, 60,
  // 120 and 180. Nothing may come out two seconds early, one paper is due on time, and the later
  // drains would show a second one.
  const moments = [0, patience - 2000, patience, 2 * patience, 3 * patience];
  expect(await drainAt(moments)).toEqual([0, 0, 1, 1, 1]);
  expect(statuses()).toEqual(['PRINTED']);
});

it('prints the test that somebody at another device asks the service for', async () => {
  // A test page doesn't pass through the replaced printReceipt, so it is read from the paired
  // printer and not from the paper array.
  const { papers } = pairTestPrinters(till);
  await apiClient.post(`printers/${till.printerId}/test`);
  await drain();
  expect(papers).toEqual([expect.stringContaining('PRUEBA DE IMPRESION')]);
  expect(statuses()).toEqual(['PRINTED']);
});

it('tells of a paper once the service no longer stumbles, and prints it once', async () => {
  await addJob('Mesa 1');
  // The paper comes out, but the report about it fails once. The job therefore stays SENT until a
  // later drain tells the service again, and that must not print Mesa 1 a second time.
  shift.demo.switches.add({ path: 'print-jobs/*/printed', answer: { status: 500 } });
  await drain();
  expect(statuses()).toEqual(['SENT']);
  await addJob('Mesa 2');
  await drain();
  await waitFor(() => expect(statuses()).toEqual(['PRINTED', 'PRINTED']));
  expect(paper).toEqual(['Mesa 1', 'Mesa 2']);
});

it('tells of all others, too, where the service stumbles over one paper each time', async () => {
  const [{ id }] = [await addJob('Mesa 1'), await addJob('Mesa 2')];
  // Mesa 1 can't be reported nine times over, while the second switch refuses one more report.
  // After the drain both papers are still owed to the service. The next round has to go on past
  // Mesa 1 to reach Mesa 2.
  shift.demo.switches.add({ path: `print-jobs/${id}/printed`, answer: { status: 500 }, times: 9 });
  shift.demo.switches.add({ path: 'print-jobs/*/printed', answer: { status: 500 } });
  await drain();
  expect(statuses()).toEqual(['SENT', 'SENT']);
  await reportLeftPapers();
  expect(statuses()).toEqual(['SENT', 'PRINTED']);
});

it.each([
  ['it never got', { answer: { status: 503 }, times: 4 }, 9000],
  ['it answered to nobody', { lose: 'answer' }, 9000],
  ['it got at the second try', { answer: { status: 503 } }, 5000],
] as const)(
  'prints once a job whose claim %s, while it hears of no paper',
  async (_case, change, at) => {
    await addJob('Pedido');
    shift.demo.switches.add({ ...SEND, ...change });
    // Neither way of telling the service about a paper works during this whole test. What keeps
    // the job from coming out again at 10, 20 and 30 seconds is then what the station itself
    // remembers.
    for (const path of ['print-jobs/*/printed', 'print-jobs/*/resolve']) {
      shift.demo.switches.add({ path, answer: { status: 503 }, times: 99 });
    }
    expect(await drainAt([0, at, 10_000, 20_000, 30_000])).toEqual([0, 1, 1, 1, 1]);
  },
);

it('leaves a job to the station that has it', async () => {
  await addJob('Pedido');
  shift.demo.switches.add({ ...SEND, answer: { status: 409 } });
  const onEvent = jest.fn();
  await drain(station({ onEvent }));
  // The refusal comes from a switch, so the demo's job isn't touched and stays PENDING. Losing a
  // job to another station is ordinary, so no event may tell people of it.
  expect([paper, statuses()]).toEqual([[], ['PENDING']]);
  expect(onEvent).not.toHaveBeenCalled();
});

it('prints what a station took and never printed, also for somebody who may not claim it', async () => {
  await addJob('Pedido');
  shift.demo.switches.add({ ...SEND, answer: { status: 403 }, times: 99 });
  await drain();
  // Now it looks as if a station had claimed the job and then fallen silent.
  for (const job of jobs()) Object.assign(job, { status: 'SENT' });
  // The drain at 9 seconds is the first to see the job as SENT. A minute from there ends at 69
  // seconds, so the one at 68 prints nothing and the one at 70 does.
  expect(await drainAt([9000, 68_000, 70_000])).toEqual([0, 0, 1]);
});

it('leaves it there also when people have it printed once more', async () => {
  await addJob('Pedido');
  const [job] = jobs();
  // The other station is played by the claim itself: it marks the job as SENT and answers that it
  // is taken, each time it is asked.
  const takenElsewhere = station({
    claim: async () => {
      Object.assign(job ?? {}, { status: 'SENT' });
      return 'taken';
    },
  });
  await drainAt([0], takenElsewhere);
  Object.assign(job ?? {}, { status: 'PRINTED' });
  await drainAt([60_000], takenElsewhere);
  Object.assign(job ?? {}, { status: 'PENDING' });
  // The job was put back, and the other station has taken it again at 70 seconds. Its minute must
  // start anew there. Counted from the first claim at 0, it would be over by now and a second
  // paper would come out here.
  expect(await drainAt([70_000, 80_000], takenElsewhere)).toEqual([0, 0]);
});

it('asks no more for a job whose claim got no answer once somebody has seen to it', async () => {
  await addJob('Pedido');
  // The claim's answer is lost, so the station doesn't know whether the job is its own and
  // remembers the claim as unheard.
  shift.demo.switches.add({ ...SEND, lose: 'answer' });
  await drain();
  for (const job of jobs()) Object.assign(job, { status: 'PRINTED' });
  const { now } = Date;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() + 9000);
  await drain();
  // By 9 seconds the station would print what it got no answer about. As the job is PRINTED by
  // now, it must drop the claim as well, or it would go on waking up for it.
  expect([paper, unheardClaims.nextDueAt()]).toEqual([[], null]);
  clock.mockRestore();
});

it('prints what it knows of when the service falls silent, within 15 seconds on any clock', async () => {
  // Timers and Date are faked, so seconds pass only when the test advances them. The two that are
  // left out go on as usual.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] });
  const start = steadyNow();
  const silence = () => new Promise<never>(() => {});
  const bar: ThermalPrinter = { ...till, deviceId: 'bar', name: 'Barra', printerId: 'bar' };
  // The jobs are built by hand, with just a few fields, as the service is to be silent from here
  // on. The cast hides what they lack.
  const listed = (printer: ThermalPrinter, orderNames: readonly string[]) =>
    orderNames.map((orderName) => ({
      type: 'TICKET_CLIENTE',
      printerId: printer.printerId,
      attempts: 0,
      maxAttempts: 3,
      id: `silent ${orderName}`,
      payloadJson: { orderName, lines: [], total: '1000' },
    })) as unknown as PrintJob[];
  const listPending = jest.fn(silence as DrainServices['listPending']);
  // The first look at the queue is answered for the till and the second for the bar, in the order
  // of the targets below. Each later one hangs, so the station has only these four jobs to go by.
  listPending.mockResolvedValueOnce(listed(till, ['Mesa 1', 'Mesa 2', 'Mesa 3']));
  listPending.mockResolvedValueOnce(listed(bar, ['Mesa 4']));
  const services = station({ listPending, claim: silence, listClaimed: silence });
  services.printReceipt = async ({ orderName }, { name }) =>
    void paper.push(`${name}: ${orderName}`);
  // Each report takes three seconds. For the till's three papers in a row that would be nine, too
  // much to wait for within the 15 seconds that the test allows.
  services.sealPrinted = () => pause(3000);
  const targets = toDrainTargets([till, bar]);
  // It isn't awaited, as calls that never settle may keep it from ending. The test moves time on
  // instead and looks at the paper.
  void drainPrintQueue(targets, services);
  await jest.advanceTimersByTimeAsync(6000);
  const hour = 3_600_000;
  // The device's clock jumps back an hour in the middle of the wait. Whoever measured the patience
  // by Date.now would now wait an hour longer, so nextDueAt is compared with steadyNow.
  jest.setSystemTime(Date.now() - hour);
  await jest.advanceTimersByTimeAsync((unheardClaims.nextDueAt() ?? 0) - steadyNow());
  void drainPrintQueue(targets, services);
  // The time left is counted from the start, so however long the steps before took, the test ends
  // up at 15 seconds in all.
  await jest.advanceTimersByTimeAsync(start + 15_000 - steadyNow());
  expect(paper).toEqual(['Caja: Mesa 1', 'Caja: Mesa 2', 'Caja: Mesa 3', 'Barra: Mesa 4']);
  // The hour is given back, and steadyNow is read once under the right time, before real timers
  // return. Later tests use the same clock.
  jest.setSystemTime(Date.now() + hour);
  steadyNow();
  jest.useRealTimers();
});

it('waits for what a slow service says of an order only at the first of its own papers', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] });
  // The request itself gets an answer, but its body never arrives, so whatever waits for an order
  // waits until it gives up.
  const silence = { json: () => new Promise(() => {}) };
  const get = jest.spyOn(apiClient, 'get').mockReturnValue(silence as never);
  // Each paper belongs to an order of its own, so nothing learned about one helps the next. If the
  // station waited for each of them in turn, the wait would add up four times.
  const queued = ['Cazuela', 'Pastel de choclo', 'Charquicán', 'Humitas'].map((name) => ({
    type: 'COMANDA_COCINA',
    printerId: till.printerId,
    id: name,
    orderId: name,
    attempts: 0,
    payloadJson: { lines: [{ name, quantity: 1 }] },
    createdAt: new Date().toISOString(),
  }));
  const services = station({
    listPending: async () => queued as unknown as PrintJob[],
    listClaimed: async () => [],
    claim: async () => 'ours',
    sealPrinted: async () => {},
    printKitchen: async ({ lines }) => void paper.push(String(lines[0]?.name)),
  });
  void drain(services);
  // Five seconds have to do for all four papers, the wait at the first one included. Their order
  // in the queue must hold as well.
  await jest.advanceTimersByTimeAsync(5000);
  expect(paper).toEqual(queued.map(({ id }) => id));
  get.mockRestore();
  jest.useRealTimers();
});

it('prints a kitchen ticket once that arrived twice because its line broke, and a copy when asked for one', async () => {
  const { clock, state } = shift.demo;
  const [orderId = null, otherId = null] = state.orders.keys();
  // OF_DEVICE marks the payload as one that a device has written, unlike the service's own papers
  // further down. The job is put straight into the demo's queue, as a repeated request would do
  // it.
  const send = (of = orderId, orderName = 'Mesa 1') =>
    addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId: of,
      type: 'COMANDA_COCINA',
      payloadJson: { orderName, lines: [], ...OF_DEVICE },
    });
  const printKitchen = async ({ orderName }: KitchenTicketModel) =>
    void paper.push(String(orderName));
  send();
  send();
  send(otherId, 'Mesa 2');
  await drain(station({ printKitchen }));
  // Three jobs gave two papers: the second Mesa 1 is an echo of the first. The splice takes Mesa 2
  // out and leaves the single Mesa 1 for the next comparison.
  expect(paper.splice(1)).toEqual(['Mesa 2']);
  send();
  await drain(station({ printKitchen }));
  expect(paper).toEqual(['Mesa 1']);
  // Somebody looks in vain for the paper, and has the same job printed again.
  Object.assign([...state.printJobs.values()][0] ?? {}, { status: 'PENDING' });
  // This is the first job itself and not another one like it, so it isn't an echo. Whoever puts a
  // job back wants its paper.
  await drain(station({ printKitchen }));
  expect(paper).toHaveLength(2);
  // A minute later on the service's clock, the same ticket in a new job is a wish for a copy and
  // no longer an echo.
  clock.set(new Date(clock.now().getTime() + 60_000));
  send();
  await drain(station({ printKitchen }));
  expect(paper).toEqual(['Mesa 1', 'Mesa 1', 'Mesa 1']);
  // Without an order, nobody can tell two guests who want the same from an echo.
  send(null);
  send(null);
  await drain(station({ printKitchen }));
  // Both jobs without an order come out, so three papers become five. The two receipts below bring
  // them to seven.
  expect(paper).toHaveLength(5);
  // Two guests of a table may each want a receipt.
  for (const _guest of ['Ana', 'Luis']) {
    addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId,
      type: 'TICKET_CLIENTE',
      payloadJson: { lines: [], total: '1000' },
    });
  }
  await drain();
  expect(paper).toHaveLength(7);
  // The echoes that were held back also end as PRINTED. Otherwise they would stay in the queue and
  // be looked at again by each drain.
  expect(new Set(statuses())).toEqual(new Set(['PRINTED']));
});

describe('a paper of the service’s own', () => {
  const printKitchen = async ({ lines }: KitchenTicketModel) =>
    void paper.push(lines.map(({ name }) => name).join());

  /** Of an order for kitchen and bar. */
  function queueOrder() {
    const { printers, orders } = shift.demo.state;
    const [order] = orders.values();
    const [model] = order?.items ?? [];
    if (!order || !model) throw new Error('An order without dishes.');
    // Each dish is called like the station that makes it, so the paper's text shows at once whose
    // dishes it lists.
    order.items = ['Cocina', 'Barra'].map((printStation) => ({
      ...model,
      id: printStation,
      productNameSnapshot: printStation,
      printStation: printStation.toUpperCase(),
    }));
    // The till's printer belongs to the bar, and the paper still lists the kitchen's dish. That
    // makes it a paper with dishes for others.
    Object.assign(printers.get(printerId('Caja')) ?? {}, { printStation: 'BARRA' });
    addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId: order.id,
      type: 'COMANDA_COCINA',
      payloadJson: writePaper(shift.demo.state, order),
    });
    return order;
  }

  it('is left to whoever has sold it, who sends each printer its part', async () => {
    const order = queueOrder();
    await drain(station({ printKitchen }));
    expect(statuses()).toEqual(['PENDING']);
    // The kitchen's own printer is gone, and all is made in one place.
    Object.assign(shift.demo.state.printers.get(printerId('Cocina')) ?? {}, { isActive: false });
    // Without a station, no dish belongs to another printer any more. The cached answers have to
    // go as well, or the station would still judge by the old stations and printers.
    for (const item of order.items) item.printStation = null;
    await queryClient.invalidateQueries();
    await drain(station({ printKitchen }));
    expect(paper).toEqual(['Cocina,Barra']);
  });

  it('is left to them by a till, too, that has just started and is long reading its menu', async () => {
    queueOrder();
    const menu = allProductsQuery({ isActive: true });
    queryClient.removeQueries({ queryKey: menu.queryKey });
    shift.demo.switches.add({ method: 'GET', path: 'products', delayMs: 3000 });
    // The menu is being read but not awaited, so the drain runs during those three seconds. It has
    // to leave the paper alone even though the menu isn't there yet.
    const reading = queryClient.prefetchQuery(menu);
    await drain(station({ printKitchen }));
    expect(statuses()).toEqual(['PENDING']);
    // The slow request is seen to its end here, so that it doesn't run on into the next test.
    await reading;
  });

  it('is left to them by a cook, too, who may not see what each printer is for', async () => {
    for (const item of queueOrder().items) item.printStation = 'COCINA';
    pairTestPrinters(till);
    // The device's own link says that this printer is the bar's. The user who takes over next
    // can't ask the service for that, and both dishes are the kitchen's, so the link has to be
    // enough.
    linkThermalPrinter(till.deviceId, { id: printerId('Caja'), printStation: 'BARRA' });
    await shift.handOver('cocina@boldo.test');
    await drain(station({ printKitchen }));
    expect(statuses()).toEqual(['PENDING']);
  });

  it('is left to this device’s own ticket of the same account for no longer than that takes', async () => {
    const { id, items } = queueOrder();
    for (const item of items) item.printStation = null;
    let isOut = () => {};
    // The promise stands for the device's own ticket of this order while it is being printed. It
    // settles only when the test calls isOut, so the first drain surely falls into that time.
    const ticket = new Promise<void>((resolve) => {
      isOut = resolve;
    });
    const telling = ownTickets.during(id, ticket);
    await drain(station({ printKitchen }));
    expect(paper).toEqual([]);
    isOut();
    // Once the own ticket is done, the order is no longer held, and the service's paper comes out
    // in the next drain.
    await telling;
    await drain(station({ printKitchen }));
    expect(paper).toEqual(['Cocina,Barra']);
  });

  it('says that it may be repeated where it lists what came out before, and not what was ordered again', async () => {
    const { state } = shift.demo;
    const order = [...state.orders.values()][0];
    const [model] = order?.items ?? [];
    if (!order || !model) throw new Error('An order without dishes.');
    const marks: unknown[] = [];
    const services = station({
      printKitchen: async ({ mayBeRepeated }) => void marks.push(mayBeRepeated),
    });
    const queue = (items: (typeof order)['items'], more = {}) =>
      addPrintJob(shift.demo, RESTAURANT, {
        printerId: printerId('Caja'),
        orderId: order.id,
        type: 'COMANDA_COCINA',
        payloadJson: { ...writePaper(state, { ...order, items }), ...more },
      });
    for (const id of ['first', 'again']) {
      const dish = { ...model, id, printStation: null };
      // The order grows by one dish of the same name at a time, and each paper lists just the new
      // one. The ids differ, so the second is a new wish and not a repetition.
      order.items = id === 'first' ? [dish] : [...order.items, dish];
      queue([dish]);
      await drain(services);
    }
    // This paper lists both dishes, which have come out before, so now the mark is due. The first
    // two papers had none.
    queue(order.items);
    await drain(services);
    expect(marks.splice(0)).toEqual([undefined, undefined, true]);
    // A till has sent a round for which the service had no paper in time.
    const late = { ...model, id: 'late', printStation: null };
    order.items = [...order.items, late];
    // The same dish is queued twice, first as a device's paper and then as the service's own. The
    // first is its first paper, the second may repeat it.
    queue([late], OF_DEVICE);
    await drain(services);
    queue([late]);
    await drain(services);
    expect(marks).toEqual([undefined, true]);
  });

  // The columns are the dishes ordered, how many of the other one are left, and whether the mark
  // is due. With sold 1 and other 1 the paper may be for the other, so it has none. With sold 2
  // the device has printed one, and the second is still wanted. If the other one was given back,
  // only the dish already printed remains.
  it.each([
    ['not of another one', { sold: 1, other: 1 }, 1, false],
    ['not of one that the service has added to its line', { sold: 2 }, 1, false],
    ['of that one itself', { sold: 1 }, 1, true],
    ['where the other one was given back', { sold: 1, other: 1 }, 0, true],
  ])(
    'says so, too, of a dish that this device has sold and printed: %s',
    async (which, ordered, othersLeft, isMarked) => {
      const { state } = shift.demo;
      const order = [...state.orders.values()][0];
      const [model] = order?.items ?? [];
      if (!order || !model) throw new Error('An order without dishes.');
      const dish = (name: string, quantity = 1) => {
        // All dishes share the model's name and differ only in id and quantity. The id also holds
        // the case's name, so one case's records say nothing about the dishes of the next.
        return { ...model, id: `${name}, ${which}`, quantity, printStation: null };
      };
      order.items = Object.entries(ordered).map(([name, quantity]) => dish(name, quantity));
      noteDishesLeft(order.id, { [dish('other').id]: othersLeft });
      const soldAt = new Date(Date.now() - 60_000).toISOString();
      // The device's own ticket goes through its whole life first: it is owed, its dish is noted
      // as on paper, and then it is settled. The later paper is judged by this record.
      await oweTicket({ id: which, orderId: order.id, soldAt });
      await noteOnPaper(which, [paperDish(dish('sold'))]);
      await settleTicket(which);
      // The paper's dish has an id that is neither of the two in the order, so it can't be matched
      // to one of them by that.
      addPrintJob(shift.demo, RESTAURANT, {
        printerId: printerId('Caja'),
        orderId: order.id,
        type: 'COMANDA_COCINA',
        payloadJson: writePaper(state, { ...order, items: [dish('either')] }),
      });
      const marks: boolean[] = [];
      const printMark = async ({ mayBeRepeated = false }) => void marks.push(mayBeRepeated);
      await drain(station({ printKitchen: printMark }));
      expect(marks).toEqual([isMarked]);
    },
  );

  it('comes out, marked, where nothing can be read of its order or of this device', async () => {
    const order = queueOrder();
    for (const item of order.items) item.printStation = null;
    const marks: unknown[] = [];
    // The device can't say what it has printed, and the order that comes back holds nothing
    // usable.
    const services = station({
      isOnPaperHere: () => Promise.reject(new Error('The device can’t be read.')),
      readOrder: async () => ({ ordered: [{}], items: [] }) as unknown as OrderNow,
      printKitchen: async ({ lines, mayBeRepeated }) =>
        void marks.push(lines.length, mayBeRepeated),
    });
    await drain(services);
    // Both lines come out, as a dish too many does less harm than one that nobody cooks. The mark
    // tells the cook of the doubt.
    expect([marks, statuses()]).toEqual([[2, true], ['PRINTED']]);
  });

  it('loses a field that nobody can read, and no dish', async () => {
    const lines = [
      { name: 'Cazuela', quantity: '2.00', note: null, options: ['Sin sal', { name: 'Sin maní' }] },
      { quantity: 1 },
      { name: 'Flan', note: 'Con vela' },
      { name: 'Flan de coco', quantity: '2x', note: false },
      { name: 'Flan de nuez', quantity: '' },
    ];
    addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId: [...shift.demo.state.orders.keys()][0] ?? null,
      type: 'COMANDA_COCINA',
      payloadJson: { tableLabel: 4, orderName: 7, deliveryAddress: { street: 'Lira' }, lines },
    });
    const services = station({
      printKitchen: async (ticket) => void paper.push(...paperText(encodeKitchen(ticket, 48), 48)),
    });
    await drain(services);
    expect(statuses()).toEqual(['PRINTED']);
    const text = paper.join('\n');
    expect(text).toContain('MESA 4');
    // A quantity of "2.00" or "2x" is read as 2. Where it is absent or empty, the dish comes out
    // once with a note to look at the order. A line without a name still takes its place on the
    // paper, and an address that is an object sends the reader to the order.
    expect(text.match(/.*(Cazuela|Flan|ilegible|Con vela).*/g)).toEqual([
      'Entregar en: ilegible, mira la orden',
      '2 x Cazuela',
      '- ilegible, mira la orden',
      '1 x ilegible, mira la orden',
      '1 x Flan',
      '* Nota: cantidad ilegible, mira la orden -',
      '* Con vela',
      '2 x Flan de coco',
      '1 x Flan de nuez',
      '* Nota: cantidad ilegible, mira la orden',
    ]);
  });

  it('has its order read once, while it is being claimed', async () => {
    for (const item of queueOrder().items) item.printStation = null;
    // A paper that is a minute old has its order looked up, so there is a read to count.
    for (const job of jobs()) job.createdAt = new Date(Date.now() - 60_000).toISOString();
    const { claim, readOrder } = station();
    let hearRead = () => {};
    const isRead = new Promise<void>((resolve) => {
      hearRead = resolve;
    });
    // The first read lets the claim below go on, and the mock counts how many there are.
    const read = jest.fn((orderId: string) => {
      hearRead();
      return readOrder(orderId);
    });
    const services = station({
      readOrder: read,
      claim: async (jobId) => {
        // The claim is answered only after the read has begun. A station that read the order after
        // its claim would hang here, so the test shows that both run side by side.
        await isRead;
        return claim(jobId);
      },
      printKitchen: async () => void paper.push('Comanda'),
    });
    await drain(services);
    expect([paper, read.mock.calls.length]).toEqual([['Comanda'], 1]);
  });

  it('leaves out what guests have given back, and never what they have ordered again', async () => {
    const { state } = shift.demo;
    const order = [...state.orders.values()][1];
    const [model] = order?.items ?? [];
    if (!order || !model) throw new Error('An order without dishes.');
    const dish = (id: string, name: string, quantity = 1) => ({
      ...model,
      id,
      productNameSnapshot: name,
      variantNameSnapshot: null,
      measureQuantity: null,
      options: [],
      quantity,
      printStation: null,
    });
    const flan = dish('flan', 'Flan');
    // The third paper lists the first flan again. The order has three Cazuelas and two flans under
    // different ids.
    const rounds = [[dish('soup', 'Cazuela', 3), flan], [{ ...flan, id: 'other flan' }], [flan]];
    order.items = rounds.slice(0, 2).flat();
    // Guests have kept two of three Cazuelas and given back the first flan, while the other flan
    // is still wanted.
    noteDishesLeft(order.id, { soup: 2, flan: 0 });
    for (const items of rounds) {
      addPrintJob(shift.demo, RESTAURANT, {
        printerId: printerId('Caja'),
        orderId: order.id,
        type: 'COMANDA_COCINA',
        payloadJson: writePaper(state, { ...order, items }),
      });
    }
    const services = station({
      printKitchen: async ({ lines }) =>
        void paper.push(lines.map(({ name, quantity }) => `${quantity} ${name}`).join()),
    });
    await drain(services);
    // The first paper keeps one flan, as one is still due and its name doesn't tell which. With
    // that, the flan that guests wait for is out. The second and third paper have nothing left to
    // add, and are cancelled instead of printed.
    expect([paper, statuses()]).toEqual([
      ['2 Cazuela,1 Flan'],
      ['PRINTED', 'CANCELLED', 'CANCELLED'],
    ]);
  });

  /** What the kitchen reads of a paper whose order has these dishes, some of which were given back. */
  async function printed(dishes: readonly Dish[], onPaper = dishes) {
    // This is the second order of the demo, whose dishes are replaced by those of the case. They
    // have no station, so the paper isn't held back as one for other printers.
    const { state } = shift.demo;
    const order = [...state.orders.values()][1];
    const [model] = order?.items ?? [];
    if (!order || !model) throw new Error('An order without dishes.');
    const idOf = (index: number) => `${expect.getState().currentTestName} ${index}`;
    const asItem = (
      { name, quantity = 1, notes = null, choice, isInline }: Dish,
      index: number,
    ) => ({
      ...model,
      id: idOf(index),
      productNameSnapshot: name,
      variantNameSnapshot: null,
      measureQuantity: null,
      quantity,
      notes,
      printStation: null,
      options: choice
        ? [
            {
              ...sampleOption(choice),
              ticketPriority: isInline ? 1 : 2,
            } as (typeof model.options)[number],
          ]
        : [],
    });
    order.items = dishes.map(asItem);
    // What was given back has zero left. The other dishes aren't mentioned at all, so they count
    // as ordered.
    const gone = dishes.flatMap(({ isBack }, index) => (isBack ? [[idOf(index), 0]] : []));
    noteDishesLeft(order.id, Object.fromEntries(gone));
    addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId: order.id,
      type: 'COMANDA_COCINA',
      payloadJson: writePaper(state, { ...order, items: onPaper.map(asItem) }),
    });
    const write = (line: KitchenTicketModel['lines'][number]) =>
      [line.quantity, line.name, line.note].filter(Boolean).join(' ');
    await drain(
      station({ printKitchen: async ({ lines }) => void paper.push(...lines.map(write)) }),
    );
    return paper;
  }

  type Dish = {
    name: string;
    quantity?: number;
    notes?: string | null;
    choice?: string;
    /** The choice stands under its dish. */
    isInline?: boolean;
    isBack?: boolean;
  };
  // Its choice takes a line of its own on the paper, like a dish. A dish called Papas can
  // therefore be confused with the Papas of this Lomo, which the cases below play through.
  const back = { name: 'Lomo', choice: 'Papas', isBack: true };

  // Each case gives the expected lines, the order, and the paper where it lists less than the
  // order. In the first, a Lomo with Papas was given back and two Papas were ordered, of which the
  // paper lists one. That line must stay: it is a dish of its own and not the choice of the Lomo
  // that is gone.
  it.each<[string, string[], Dish[], Dish[]?]>([
    [
      'called like an option of one, and more of it was ordered since',
      ['1 Papas'],
      [back, { name: 'Papas', quantity: 2 }],
      [{ name: 'Papas' }],
    ],
    [
      'with a note, called like an option of one',
      ['1 Papas Sin sal'],
      [back, { name: 'Papas', notes: 'Sin sal' }],
    ],
    [
      'with the same option as one',
      ['1 Papas', '1 Lomo'],
      [back, { ...back, isBack: false }],
      [{ ...back, isBack: false }],
    ],
    [
      'called the same, and wanted otherwise',
      ['1 Flan'],
      [{ name: 'Flan', notes: 'Sin crema', isBack: true }, { name: 'Flan' }],
    ],
    [
      'called the same, and more of it was ordered since',
      ['1 Flan'],
      [
        { name: 'Flan', isBack: true },
        { name: 'Flan', quantity: 2 },
      ],
      [{ name: 'Flan' }],
    ],
    [
      'whose option is called like one',
      ['1 Lomo'],
      [
        { name: 'Lomo', choice: 'Papas', isInline: true },
        { name: 'Papas', isBack: true },
      ],
    ],
  ])(
    'keeps a dish beside those that guests have given back: %s',
    async (_which, ...[expected, dishes, onPaper]) => {
      expect(await printed(dishes, onPaper)).toEqual(expected);
    },
  );
});

describe('a kitchen ticket that has waited', () => {
  const minutes = (count: number) => count * 60_000;
  // The ticket goes through the real encoder at 48 columns, so the tests can look for the words a
  // cook would read, such as the heading of a late or repeated ticket.
  const printKitchen = async (ticket: KitchenTicketModel) =>
    void paper.push(paperText(encodeKitchen(ticket, 48), 48).join('\n'));

  async function printAfter(
    age: number,
    changes: Partial<Order>,
    { attempts = 0, items = [sampleItem('Cazuela')], type = 'COMANDA_COCINA' as PrintJobType } = {},
  ) {
    // The order has a table in the demo, while its ticket is written for "Patio". The label on
    // paper thus shows whether the station has looked the order up or used what the ticket says.
    const order = [...shift.demo.state.orders.values()].find(({ tableId }) => tableId);
    Object.assign(order ?? {}, changes);
    const { id } = await createPrintJob({
      printerId: printerId('Caja'),
      orderId: order?.id ?? null,
      type,
      payloadJson: formatKitchenTicket(sampleOrder({ items }), { tableLabel: 'Patio' }),
    });
    // The job is made older after it was queued, as the service sets the time itself.
    const createdAt = new Date(Date.now() - age).toISOString();
    Object.assign(shift.demo.state.printJobs.get(id) ?? {}, { createdAt, attempts });
    await drain(station({ printKitchen }));
    return paper.join();
  }

  it('names the table where its guests sit now, and how late it is', async () => {
    // A new ticket is printed with the label it came with. At five minutes it names the order's
    // own table by its number, and at eleven it is also called late, with the time it was sold.
    expect(await printAfter(0, {})).toMatch(/^(?!.*(ATRASADA|REPETIDA)).*MESA PATIO/s);
    paper = [];
    expect(await printAfter(minutes(5), {})).toMatch(/^(?!.*ATRASADA).*MESA \d/s);
    paper = [];
    const soldAt = formatTime(sampleOrder().createdAt);
    expect(await printAfter(minutes(11), {})).toMatch(
      new RegExp(`ATRASADA: .*${soldAt}.*MESA \\d`, 's'),
    );
  });

  it('is not called late because the clock of its station runs an hour ahead', async () => {
    // The service's clock is set back an hour, which is the same as a station that runs an hour
    // ahead. A ticket of 61 minutes by the device is then one minute old by the service, far from
    // late.
    shift.demo.clock.set(new Date(Date.now() - minutes(60)));
    expect(await printAfter(minutes(61), {})).toMatch(/^(?!.*ATRASADA).*MESA \d/s);
  });

  it.each(['CANCELLED', 'REFUNDED'] as const)(
    'is discarded when its order was called off: %s',
    async (status) => {
      expect(await printAfter(minutes(1), { status })).toBe('');
      // The job doesn't stay in the queue: it is closed as CANCELLED, so no other station prints
      // it either.
      expect(statuses()).toEqual(['CANCELLED']);
    },
  );

  it('is discarded also when the service hears of that only later', async () => {
    shift.demo.switches.add({ path: 'print-jobs/*/resolve', answer: { status: 503 } });
    expect(await printAfter(minutes(1), { status: 'CANCELLED' })).toBe('');
    // The service missed the news once, so the job still counts as claimed here. The station
    // remembers what it owes, and reportLeftPapers delivers it.
    expect(statuses()).toEqual(['SENT']);
    await reportLeftPapers();
    expect(statuses()).toEqual(['CANCELLED']);
  });

  it('leaves out what was taken off its order, unless the server may have written it anew', async () => {
    const order = [...shift.demo.state.orders.values()].find(({ tableId }) => tableId);
    const { id, productId, quantity = 0 } = order?.items[0] ?? {};
    const off = { id: 'off', productId: 'off' };
    // Four dishes, four fates. The Cazuela is in the order with two fewer, so the order's number
    // is printed. Charquicán is in it neither by id nor by product, and is left out. Helado has an
    // unknown id but a product of the order, so it may be the same line written anew. The Pisco
    // sour has an id from a device that was offline, which the order can't know.
    const items = [
      sampleItem('Cazuela', { id, productId, quantity: quantity + 2 }),
      sampleItem('Charquicán', off),
      sampleItem('Helado', { id: 'anew', productId }),
      sampleItem('Pisco sour', { id: 'offline-1', productId: 'off' }),
    ];
    const ticket = await printAfter(minutes(1), {}, { items });
    expect(ticket.match(/^\d+ x .*/gm)).toEqual([
      `${quantity} x Cazuela`,
      '1 x Helado',
      '1 x Pisco sour',
    ]);
    paper = [];
    // With its only dish gone from the order, the ticket has nothing to say, and no empty paper
    // comes out.
    expect(await printAfter(minutes(1), {}, { items: [sampleItem('Flan', off)] })).toBe('');
  });

  it('is printed without a look where the order does not come in time', async () => {
    shift.demo.switches.add({ path: 'pos-orders/*', lose: 'silence', times: 9 });
    // The order was called off, but the station can't know that in time. A ticket too many is
    // better than a kitchen that waits, so it comes out with the label it was written with.
    expect(await printAfter(minutes(1), { status: 'CANCELLED' })).toContain('MESA PATIO');
  });

  it.each([
    ['somebody has tried to print it before', { attempts: 1 }],
    ['another app asks for it again', { type: 'REIMPRESION_COMANDA' }],
  ] as const)('may be repeated when %s', async (_case, job) => {
    // The ticket is brand new, so the mark comes from the job's attempts or type and not from its
    // age.
    expect(await printAfter(0, {}, job)).toContain('PUEDE ESTAR REPETIDA');
  });

  it.each([
    ['nobody knows who has claimed it', { lose: 'request', times: 9 }, 9000],
    ['nobody here may claim it', { answer: { status: 403 }, times: 9 }, 9000],
    [
      'another station has claimed it, and tells nothing',
      { lose: 'answer', answer: { status: 409 } },
      60_000,
    ],
  ] as const)('may be repeated when %s', async (_case, change, patience) => {
    shift.demo.switches.add({ ...SEND, ...change });
    expect(await printAfter(0, {})).toBe('');
    // The first drain prints nothing, as the claim is in doubt. At the end of the patience the
    // paper comes out with its mark, and the drain at twice that time must not bring another.
    await drainAt([patience, 2 * patience], station({ printKitchen }));
    expect(paper).toHaveLength(1);
    expect(paper.join()).toContain('PUEDE ESTAR REPETIDA');
  });

  // failEarly says that nothing has reached the printer. A plain rejection leaves open whether
  // some of it is on paper.
  const off = () => failEarly(new Error('Apagada'));
  const broken = () => Promise.reject(new Error('Se cortó'));

  // One break in the line is enough for the mark, before or after a time when the printer was off.
  // Two failures that surely left no paper don't need it.
  it.each([
    ['was off twice', [off, off], false],
    ['was off, and then broke off', [off, broken], true],
    ['broke off, and then was off', [broken, off], true],
  ])('is put back when its printer %s', async (_case, failures, mayBeRepeated) => {
    let print: DrainServices['printKitchen'] = printKitchen;
    // The print function is looked up at each call, so the loop below can change how the printer
    // fails without building new services.
    const services = station({ printKitchen: (...ticket) => print(...ticket) });
    await createPrintJob({
      printerId: printerId('Caja'),
      orderId: null,
      type: 'COMANDA_COCINA',
      payloadJson: formatKitchenTicket(sampleOrder({ items: [sampleItem('Cazuela')] })),
    });
    for (const failure of failures) {
      print = failure;
      await drain(services);
      // Someone puts the failed job back after each try, so the next drain takes it up again.
      for (const { id } of jobs()) await retryPrintJob(id);
    }
    print = printKitchen;
    await drain(services);
    expect(paper).toHaveLength(1);
    expect(paper.join().includes('PUEDE ESTAR REPETIDA')).toBe(mayBeRepeated);
  });

  it.each([
    ['not when the line broke for a moment', 1000, { lose: 'request', times: 9 }, false],
    ['when the house was without a network', minutes(1), { lose: 'request', times: 9 }, true],
    ['when the service stumbled', 5000, { answer: { status: 500 } }, true],
  ] as const)(
    'may be repeated where its till could not take it back: %s',
    async (_why, age, fault, mayBeRepeated) => {
      // The queue can't be read at first, so the ticket gets older without anybody here having
      // seen it. The till that sent it may have printed it elsewhere meanwhile.
      shift.demo.switches.add({ method: 'GET', path: 'print-jobs', ...fault });
      expect(await printAfter(age, {})).toBe('');
      shift.demo.switches.clear();
      await drain(station({ printKitchen }));
      expect(paper).toHaveLength(1);
      // One second with a broken line isn't enough for a doubt, but a minute is. Where the service
      // answered with an error, five seconds are enough.
      expect(paper.join().includes('PUEDE ESTAR REPETIDA')).toBe(mayBeRepeated);
    },
  );
});

it('reads past the jobs that no station prints, and takes ten at a time', async () => {
  const empty = { printerId: printerId('Caja'), orderId: null, payloadJson: {} };
  // Their payload is empty, so no station can print them and they stay in the queue. They were
  // added first and stand in the way of the twelve real ones.
  for (let index = 0; index < 25; index++) {
    addPrintJob(shift.demo, RESTAURANT, { ...empty, type: 'TICKET_CLIENTE' });
  }
  for (let index = 0; index < 12; index++) await addJob(`Pedido ${index}`);
  await drain();
  // One drain prints ten at most and leaves two for the next, though it has read past the 25
  // others to find them.
  expect(paper).toHaveLength(10);
  const isPage = ({ query }: { query: object }) => 'status' in query && query.status === 'PENDING';
  // The last one tells that there are no more.
  expect(shift.demo.switches.received.filter(isPage)).toHaveLength(3);
  await drain();
  expect(paper).toHaveLength(12);
  // The unprintable jobs are neither failed nor cancelled: they remain as they were.
  expect(statuses().filter((status) => status === 'PENDING')).toHaveLength(25);
});

it('prints what has waited for longest first, though it is on the last page', async () => {
  const names = Array.from({ length: 14 }, (_, index) => `Pedido ${index}`);
  const start = Date.now();
  for (const [index, name] of names.entries()) {
    const { id } = await addJob(name);
    // Pedido 0 is 20 minutes old and Pedido 13 is seven, one minute apart each, so the names are
    // in the order of their age.
    const createdAt = new Date(start - (20 - index) * 60_000).toISOString();
    Object.assign(shift.demo.state.printJobs.get(id) ?? {}, { createdAt });
  }
  // The service lists the newest first here, so what has waited for longest comes at the very end.
  const newestFirst = () =>
    jobs()
      .filter(({ status }) => status === 'PENDING')
      .reverse();
  const listPending: DrainServices['listPending'] = async (_printer, limit, page) =>
    newestFirst().slice((page - 1) * limit, page * limit);
  // Ten of fourteen come out and four are left. The first ten must already be the oldest, so the
  // station has to read all pages before it prints.
  expect(await drain(station({ listPending }))).toMatchObject({ printed: 10, left: 4 });
  await drain(station({ listPending }));
  expect(paper).toEqual(names);
});

it('reads on where the service sends fewer jobs at a time than it was asked for', async () => {
  // A page shorter than asked for no longer means that the queue ends there. The one printable job
  // comes after 60 others and is only found by reading on.
  shift.demo.settings.sendsShortPages = true;
  const unprinted = { printerId: printerId('Caja'), orderId: null, payloadJson: {} };
  for (let index = 0; index < 60; index++) {
    addPrintJob(shift.demo, RESTAURANT, { ...unprinted, type: 'TICKET_CLIENTE' });
  }
  await addJob('Pedido');
  await drain();
  expect(paper).toEqual(['Pedido']);
});

it.each([
  ['a new job', { attempts: 0, maxAttempts: 3 }, [600, 1200]],
  ['a job without a limit', { attempts: 0, maxAttempts: 0 }, [600, 1200]],
  ['a job at its limit', { attempts: 3, maxAttempts: 3 }, []],
])('gives up a printer that is not reached: %s', async (_case, counts, waits) => {
  const { id } = await addJob('Pedido');
  Object.assign(shift.demo.state.printJobs.get(id) ?? {}, counts);
  const sleep = jest.fn(async () => {});
  const printReceipt = async () => failEarly(new Error('Apagada'));
  // With rand at 0 the waits have no random part: 600 and then 1200 ms between three tries. A job
  // that has used up its attempts gets a single try and no wait, and a limit of 0 counts as none.
  await drain(station({ printReceipt, sleep, rand: () => 0 }));
  expect(sleep.mock.calls).toEqual(waits.map((wait) => [wait]));
  expect(jobs()).toMatchObject([{ status: 'FAILED', errorMessage: 'Apagada' }]);
});

it('prints a receipt of another sender that lacks its head', async () => {
  const { papers } = pairTestPrinters(till);
  // The receipt has no order name, one line that is null, and a number as its table. The null line
  // is passed over, the rest is printed.
  addPrintJob(shift.demo, RESTAURANT, {
    printerId: printerId('Caja'),
    orderId: null,
    type: 'TICKET_CLIENTE',
    payloadJson: { lines: [{ name: 'Flan', quantity: 1 }, null], tableLabel: 4, total: '1000' },
  });
  // The real printReceipt is needed here, as the replaced one would only note the order's name.
  const { printReceipt } = stationServices(null);
  await drain(station({ printReceipt }));
  expect(papers).toEqual([expect.stringMatching(/COMPROBANTE.*MESA 4.*Flan.*1\.000/s)]);
  expect(statuses()).toEqual(['PRINTED']);
});

it('fails a paper that can’t be written, and says so', async () => {
  // A dish without a name on a receipt can't be filled in, unlike on a kitchen ticket. The paper
  // has to fail with words that people understand.
  addPrintJob(shift.demo, RESTAURANT, {
    printerId: printerId('Caja'),
    orderId: null,
    type: 'TICKET_CLIENTE',
    payloadJson: { lines: [{ quantity: 1 }], total: '1000' },
  });
  const { printReceipt } = stationServices(null);
  // As it is stored.
  const listPending = async () => jobs();
  await drain(station({ printReceipt, listPending }));
  expect(jobs()).toMatchObject([
    { status: 'FAILED', errorMessage: 'El documento llegó incompleto: no se puede imprimir.' },
  ]);
});

it('tells people of a claimed paper also when the station itself stumbles, and prints the others', async () => {
  for (const name of ['Mesa 1', 'Mesa 2']) await addJob(name);
  const services = station();
  const printReceipt: DrainServices['printReceipt'] = async (receipt, printer) =>
    receipt.orderName === 'Mesa 1'
      ? failEarly(new Error('Ocupada'))
      : services.printReceipt(receipt, printer);
  // Mesa 1 fails early and would be tried again after a pause, but the pause itself throws. The
  // job is claimed by then, so it has to end as FAILED with a hint that it may be out, and Mesa 2
  // still gets its turn.
  await drain({ ...services, printReceipt, sleep: () => Promise.reject(new Error('No timer')) });
  const errorMessage = expect.stringContaining('Puede haber salido');
  expect(jobs()).toMatchObject([{ status: 'FAILED', errorMessage }, { status: 'PRINTED' }]);
  expect(paper).toEqual(['Mesa 2']);
});

it('fails one paper of a printer that is off, and prints the others once it is back', async () => {
  await addJob('Mesa 1');
  await drain();
  for (const name of ['Mesa 2', 'Mesa 3', 'Mesa 4']) await addJob(name);
  const printReceipt = async () => failEarly(new Error('Apagada'));
  // It is counted, as a printer that is off should be asked whether it is back rather than be sent
  // one paper after the other.
  const reach = jest.fn(async () => Promise.reject(new Error('Apagada')));
  await drain(station({ printReceipt, reach }));
  await drain(station({ printReceipt, reach }));
  // Only Mesa 2 was spent on finding out that the printer is off. The other two stay PENDING,
  // unclaimed, for when it is back.
  expect(statuses()).toEqual(['PRINTED', 'FAILED', 'PENDING', 'PENDING']);
  expect(reach).toHaveBeenCalledTimes(2);
  await drain();
  // Mesa 2 isn't among them: a receipt that has failed waits for people. The next test shows that
  // a kitchen ticket is treated otherwise.
  expect(paper).toEqual(['Mesa 1', 'Mesa 3', 'Mesa 4']);
});

it('prints the kitchen’s first paper, too, once its printer is back, unless people have seen to it', async () => {
  const off = async () => failEarly(new Error('Apagada'));
  const reach = jest.fn(off);
  const printKitchen = async ({ orderName }: KitchenTicketModel) =>
    void paper.push(String(orderName));
  const queue = (orderName: string) =>
    addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId: null,
      type: 'COMANDA_COCINA',
      payloadJson: { orderName, lines: [] },
    });
  // In the first round nobody cares for the failed ticket, so it comes out before the second one.
  // In the other round it was resolved by hand, and only Pedido 2 may be printed.
  for (const isSeenTo of [false, true]) {
    const first = queue('Pedido 1');
    await drain(station({ printKitchen: off, reach }));
    queue('Pedido 2');
    await drain(station({ printKitchen: off, reach }));
    // Only the last two are compared, as the jobs of the first round are still in the demo's list
    // during the second.
    expect(statuses().slice(-2)).toEqual(['FAILED', 'PENDING']);
    if (isSeenTo) await resolvePrintJob(first.id, true);
    await drain(station({ printKitchen }));
    expect(paper.splice(0)).toEqual(isSeenTo ? ['Pedido 2'] : ['Pedido 1', 'Pedido 2']);
  }
  // One that fails again is left to people.
  queue('Pedido 3');
  // The printer can be reached each time, and the paper still fails. After that the station stops
  // bringing it back by itself, so the last drain prints nothing, even with a printer that works.
  for (const _time of [1, 2, 3]) {
    await drain(station({ printKitchen: off, reach: async () => {} }));
  }
  await drain(station({ printKitchen }));
  expect([paper, statuses().at(-1)]).toEqual([[], 'FAILED']);
});

it.each([
  ['can’t be read', { method: 'GET', path: 'print-jobs' }, 'at its return'],
  ['has not heard of its failure', { path: 'print-jobs/*/fail' }, 'before'],
])('prints it, too, where the queue %s as its printer comes back', async (_case, call, when) => {
  const off = async () => failEarly(new Error('Apagada'));
  const printKitchen = async () => void paper.push('Comanda');
  // The same fault is used at two moments: before the ticket fails, so that the service never
  // hears of the failure, or once the printer is back, so that the queue can't be read then.
  const stumble = () => shift.demo.switches.add({ ...call, answer: { status: 503 }, times: 9 });
  addPrintJob(shift.demo, RESTAURANT, {
    printerId: printerId('Caja'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: { lines: [] },
  });
  if (when === 'before') stumble();
  await drain(station({ printKitchen: off }));
  if (when === 'before') shift.demo.switches.clear();
  else {
    stumble();
    // The printer is back, but this drain can't read the queue. It must not forget the failed
    // ticket over that, or the next drain would have nothing to bring back.
    await drain(station({ printKitchen, reach: async () => {} }));
    shift.demo.switches.clear();
  }
  await drain(station({ printKitchen, reach: async () => {} }));
  expect([paper, statuses()]).toEqual([['Comanda'], ['PRINTED']]);
});

it('leaves to people what may be on paper', async () => {
  await addJob('Pedido');
  const printReceipt = jest.fn(async () => Promise.reject(new Error('Se cortó.')));
  await drain(station({ printReceipt }));
  // The error doesn't come from failEarly, so part of the receipt may be on paper. A second try
  // could print it twice, so there is none, and the message says what may have happened.
  expect(printReceipt).toHaveBeenCalledTimes(1);
  const errorMessage = expect.stringMatching(/^Se cortó\. Puede haber salido/);
  expect(jobs()).toMatchObject([{ status: 'FAILED', errorMessage }]);
});

it('prints what cooks wait for now before what piled up while the station was off for days, and nothing that is over', async () => {
  const { state } = shift.demo;
  const start = shift.demo.clock.now().getTime();
  // Ages are counted on the service's clock, which also dates the new jobs.
  const daysAgo = (days: number) => new Date(start - days * 86_400_000).toISOString();
  const [order] = state.orders.values();
  const add = (orderName: string, createdAt: string, type: PrintJobType = 'COMANDA_COCINA') => {
    const { id } = addPrintJob(shift.demo, RESTAURANT, {
      printerId: printerId('Caja'),
      orderId: null,
      type: type as 'COMANDA_COCINA',
      payloadJson: { orderName, lines: [], ...(type === 'TICKET_CLIENTE' && { total: '1000' }) },
    });
    return Object.assign(state.printJobs.get(id) ?? {}, { createdAt });
  };
  // Twelve old receipts are more than one drain prints. If they were taken in order of age, the
  // cooks would wait for them.
  for (let index = 0; index < 12; index++) add('Recibo', daysAgo(20), 'TICKET_CLIENTE');
  Object.assign(add('Ya comieron', daysAgo(20)), { orderId: order?.id });
  // It has been tried before, so someone has likely put it back and is waiting. It goes before the
  // new ticket despite its age.
  Object.assign(add('Otra vez', daysAgo(2)), { attempts: 1 });
  add('Para el viernes', daysAgo(2));
  add('Mesa 1', daysAgo(0));
  Object.assign(order ?? {}, { status: 'COMPLETED' });
  const printKitchen = async ({ orderName }: KitchenTicketModel) =>
    void paper.push(String(orderName));
  await drain(station({ printKitchen }));
  await drain(station({ printKitchen }));
  // The ticket that was tried again comes first, then the one of today, then the one of two days
  // ago. The twelve receipts and the ticket of the completed order are the 13 that are cancelled.
  expect(paper).toEqual(['Otra vez', 'Mesa 1', 'Para el viernes']);
  expect(statuses().filter((status) => status === 'CANCELLED')).toHaveLength(13);
});

/** Pseudo-random, so that a failure can be repeated. */
function createRandom(seed: number) {
  // The seed must not be a multiple of the modulus, as the state would then be zero and stay
  // there. With 20 the state runs between 1 and 2 147 483 646, so the answers lie strictly between
  // 0 and 1. The products stay below 2 to the power of 53, so they are exact.
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

// Last, as its dead stations give up their claims seconds later, and whoever drains then prints what they had.
it('loses no ticket to a bad printer and a station that keeps restarting', async () => {
  const random = createRandom(20);
  const names = Array.from({ length: 100 }, (_, index) => `Pedido ${index}`);
  for (const name of names) await addJob(name);

  const printReceipt: DrainServices['printReceipt'] = async ({ orderName }) => {
    // One paper in five fails, with an error that leaves open whether it came out. Such a job ends
    // as FAILED and isn't tried again by the station.
    if (random() < 0.2) throw new Error('Sin papel');
    paper.push(String(orderName));
  };

  /** Dies at any moment: between the server's answer and the next step, or right after a print. */
  function drainUntilCrash() {
    // Between 1 and 25 calls, as the random number is never 0. With 0 the station would be dead
    // before its first step.
    let callsLeft = Math.ceil(random() * 25);
    return new Promise<void>((crash) => {
      const mortal =
        <Arguments extends unknown[], Result>(call: (...args: Arguments) => Promise<Result>) =>
        async (...args: Arguments): Promise<Result> => {
          // A claim is given up after a while, and whoever is dead must not go on then.
          if (callsLeft <= 0) return new Promise(() => {});
          // The call is carried out before the station dies, so the service or the printer has
          // done its part and only the answer is lost. That is the hard case: a job is claimed or
          // on paper, and nobody noted it.
          const result = await call(...args);
          callsLeft--;
          if (callsLeft > 0) return result;
          crash();
          return new Promise(() => {});
        };
      const { listPending, claim, sealPrinted, sealFailed } = station();
      const services = station({
        listPending: mortal(listPending),
        claim: mortal(claim),
        sealPrinted: mortal(sealPrinted),
        sealFailed: mortal(sealFailed),
        printReceipt: mortal(printReceipt),
      });
      // A drain may also end before its calls are used up. The promise is resolved then too, or
      // the test would wait forever.
      void drain(services).then(() => crash());
    });
  }

  const restarts = 10;
  for (let restart = 0; restart < restarts; restart++) await drainUntilCrash();
  // No station dies any more, but the printer is still bad. The loop ends once each job is
  // printed, failed or still held by a dead station.
  while (statuses().includes('PENDING')) await drain(station({ printReceipt }));

  const isLost = (name: string) => {
    const job = jobs().find(({ payloadJson }) => (payloadJson as ReceiptModel).orderName === name);
    // A job without paper is fine as long as people can see it, as FAILED or as SENT. It would be
    // lost only if it had no paper and the service called it done.
    return !paper.includes(name) && !['FAILED', 'SENT'].includes(String(job?.status));
  };
  expect(names.filter(isLost)).toEqual([]);
  // This counts the papers that came out more than once. Each restart can cause at most one: the
  // paper that was out when the station died before telling.
  expect(paper.length - new Set(paper).size).toBeLessThanOrEqual(restarts);
  expect(paper.length).toBeGreaterThan(70);

  // Somebody puts back what failed, and what nobody knows about is shown to them.
  for (const { id, status } of jobs()) if (status === 'FAILED') await retryPrintJob(id);
  while (statuses().includes('PENDING')) await drain();
  const unknown = jobs().filter(({ status }) => status !== 'PRINTED');
  // What isn't printed by now must be SENT, claimed by a station that died. The comparison also
  // demands that there is at least one, so the deaths did hit a claim.
  expect(new Set(unknown.map(({ status }) => status))).toEqual(new Set(['SENT']));
  expect(unknown.length).toBeLessThanOrEqual(restarts);
  expect(paper.length - new Set(paper).size).toBeLessThanOrEqual(restarts);
});
