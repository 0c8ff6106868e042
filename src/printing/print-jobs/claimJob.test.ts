/*
 * Queues a kitchen job in the demo service of a fresh shift, makes the claim request fail in a
 * chosen way, and checks which `Claim` comes back.
 */
import '@/core/device/writeBehindStorage';
import { addPrintJob } from '#demo/flows/printJobs';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { startTestShift } from '#tests/startTestShift';
import { type Claim, claimJob } from './claimJob';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const path = 'print-jobs/*/send';

// 403 is sorted out by its status alone. The others hang on `mayPassLater`: 409 and 404 won't
// pass, so the job is taken, while a 500 or a lost answer leaves its holder unknown.
it.each<[Claim, object | null]>([
  ['ours', null],
  ['taken', { path, answer: { status: 409 } }],
  ['taken', { path, answer: { status: 404 } }],
  ['refused', { path, answer: { status: 403 } }],
  ['unanswered', { path, answer: { status: 500 } }],
  ['unanswered', { path, times: 9, lose: 'answer' }],
])('a job is %s after %j', async (claim, fault) => {
  const tenantId = shift.demo.state.branches.get(BRANCHES.center)?.tenantId ?? '';
  const { id } = addPrintJob(shift.demo, tenantId, {
    printerId: printerId('Cocina'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: { lines: [] },
  });
  // Without a fault the claim goes through, which is the `ours` row.
  if (fault) shift.demo.switches.add(fault as never);
  expect(await claimJob(id, BRANCHES.center)).toBe(claim);
});
