/*
 * Runs `printRoundOnce` against the demo service with a queue prepared for each case, and checks
 * how often this device prints and what status the jobs are left with. The expected statuses cover
 * the whole queue, so a shift is started and ended around each test.
 */
import '@/core/device/writeBehindStorage';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import { formatKitchenTicket } from '../documents/formatKitchenTicket';
import type { PrintJobStatus } from './PrintJob';
import { printRoundOnce } from './printRoundOnce';

const KITCHEN = printerId('Cocina');
const round = sampleOrder({ id: 'order', items: [sampleItem('Pisco sour')] });
const another = sampleOrder({ id: 'order', items: [sampleItem('Cazuela')] });

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Queues a ticket as the service would for a later round. The label matters: without one,
 * `printRoundOnce` takes the ticket for the order's first and doesn't match it, which the last
 * case of the table uses by passing null.
 */
function queue(order: typeof round, status: PrintJobStatus, roundLabel: string | null = 'RONDA') {
  const payloadJson = formatKitchenTicket(order, { roundLabel });
  const type = 'COMANDA_COCINA';
  const tenantId = shift.demo.state.branches.get(BRANCHES.center)?.tenantId ?? '';
  const { id } = addPrintJob(shift.demo, tenantId, {
    printerId: KITCHEN,
    orderId: order.id,
    type,
    payloadJson,
  });
  Object.assign(shift.demo.state.printJobs.get(id) ?? {}, { status });
}

// A PENDING job is claimed, printed and reported. SENT means that another device is at work, so
// nothing is printed. A FAILED job is printed without a claim and keeps its status here. In the
// last two cases no job matches, by its dishes or for want of a label, so the device prints and
// leaves the queue as it was.
it.each<[string, () => void, boolean, PrintJobStatus[]]>([
  ['waits for a station', () => queue(round, 'PENDING'), true, ['PRINTED']],
  ['is on its way to paper elsewhere', () => queue(round, 'SENT'), false, ['SENT']],
  ['failed elsewhere', () => queue(round, 'FAILED'), true, ['FAILED']],
  ['is not queued, though others are', () => queue(another, 'PENDING'), true, ['PENDING']],
  ['looks like the first ticket', () => queue(round, 'PRINTED', null), true, ['PRINTED']],
])('a round that %s comes out once', async (_case, prepare, isPrintedHere, statuses) => {
  prepare();
  const print = jest.fn(async () => true);
  await printRoundOnce({ round, printerId: KITCHEN, print });
  expect(print).toHaveBeenCalledTimes(isPrintedHere ? 1 : 0);
  expect([...shift.demo.state.printJobs.values()].map(({ status }) => status)).toEqual(statuses);
});

// Only a 409 means that another station has the job, and then the paper comes from there: zero
// prints here. A 403 says nothing of the kind, so this device prints. With a silent queue, the
// pause of 2.5 seconds wins the race and it prints without a job.
it.each([
  ['a station claims it first', { path: 'print-jobs/*/send', answer: { status: 409 } }, 0],
  ['nobody may claim it', { path: 'print-jobs/*/send', answer: { status: 403 } }, 1],
  ['the queue is silent', { path: 'print-jobs', times: 9, lose: 'silence' }, 1],
] as const)('when %s, the kitchen gets the round all the same', async (_case, fault, count) => {
  queue(round, 'PENDING');
  shift.demo.switches.add(fault);
  const print = jest.fn(async () => true);
  await printRoundOnce({ round, printerId: KITCHEN, print });
  expect(print).toHaveBeenCalledTimes(count);
});
