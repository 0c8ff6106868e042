/*
 * Checks that `queuePaper` leaves one job for each paper when requests or answers are lost, and
 * gives a readable error when it can't tell. One shift serves the whole test, so the number of
 * jobs runs on from step to step, from 1 to 6, and the steps can't be reordered.
 */
import { setClockAhead } from '#tests/setClockAhead';
import '@/core/device/writeBehindStorage';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { compareClocks } from '@/core/dates/serviceClock';
import { queuePaper } from './queuePaper';

expectFailures();

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

it('queues each paper once, whatever was lost on the way, and says why not', async () => {
  const { switches, state } = shift.demo;
  // Gives true or the error text, with the number of jobs that the service then holds. The text
  // tells one paper from another.
  const queue = async (text: string, id = printerId('Caja')) => {
    const document = { lines: [], total: '0', text };
    const paper = { kind: 'receipt', orderId: null, branchId: BRANCHES.center, document } as const;
    const queued = await queuePaper({ id }, paper);
    return [queued.ok || queued.error, state.printJobs.size];
  };
  // With the answer lost, the job exists and is found again, so the paper counts as queued. With
  // the request lost, nothing has arrived and the caller gets an error. That leaves one job after
  // both.
  for (const lose of ['answer', 'request'] as const) {
    switches.add({ method: 'POST', path: 'print-jobs', lose });
    expect((await queue(lose))[0] === true).toBe(lose === 'answer');
  }
  expect(state.printJobs.size).toBe(1);

  // Another device prints it meanwhile, and the network stays away for longer.
  switches.add({ method: 'POST', path: 'print-jobs', lose: 'answer' });
  // The lost POST still makes job 2, but losing the GET as well keeps the device from finding it,
  // so it has to report an error.
  switches.add({ method: 'GET', path: 'print-jobs', lose: 'request' });
  expect(await queue('late')).toEqual([expect.stringContaining('Sin conexión'), 2]);
  for (const job of state.printJobs.values()) job.status = 'PRINTED';
  // This attempt settles the earlier one: the job is recognised even though it is printed by now.
  // The next request for the same paper is a new wish and makes job 3.
  expect(await queue('late')).toEqual([true, 2]);
  expect(await queue('late')).toEqual([true, 3]);

  // Whoever asks for it half an hour later wants a copy.
  switches.add({ method: 'POST', path: 'print-jobs', lose: 'answer' });
  switches.add({ method: 'GET', path: 'print-jobs', lose: 'request' });
  expect(await queue('copy')).toEqual([expect.stringContaining('Sin conexión'), 4]);
  const clock = setClockAhead(30 * 60_000);
  // The attempt that made job 4 is too old to be taken up again, so job 5 is made.
  expect(await queue('copy')).toEqual([true, 5]);
  clock.mockRestore();
  compareClocks(Date.now());

  // A kitchen ticket is sent again after a while, when its guests have moved.
  const ticket = (changes: object) =>
    queuePaper(
      { id: printerId('Cocina') },
      { kind: 'kitchen', orderId: null, branchId: BRANCHES.center, document: changes },
    );
  switches.add({ method: 'POST', path: 'print-jobs', lose: 'answer' });
  switches.add({ method: 'GET', path: 'print-jobs', lose: 'request' });
  expect((await ticket({ lines: [], tableLabel: '3' })).ok).toBe(false);
  // Another table and an overdue mark don't make it another ticket: the sixth job is found and no
  // seventh is added.
  expect((await ticket({ lines: [], tableLabel: '4', isOverdue: true })).ok).toBe(true);
  expect(state.printJobs.size).toBe(6);

  // A printer that the service doesn't know gets an error of its own and no job.
  expect(await queue('lost', 'unknown')).toEqual([expect.stringContaining('No encontramos'), 6]);
});
