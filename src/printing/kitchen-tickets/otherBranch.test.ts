/*
 * Runs tickets through `bringNewTicket` and `bringTicket` against the demo service while the
 * device's printer, its session and the order belong to different branches. Each test arranges
 * `shift.demo.state`, pairs test printers, and then reads `papers` for what came out here; the
 * table of cases also reads the service's queue through `jobs`. A paper printed away from its
 * order's branch must name that branch after "SUCURSAL", and one printed at home must not.
 */
import '@/core/device/writeBehindStorage';
import { found } from '#demo/engine/refusal';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { stationId } from '#demo/seed/stations';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { noteBranchName } from '@/domain/branches/branchNames';
import { keyValueStore } from '@/platform/keyValueStore';
import { readHouse } from '../places/readHouse';
import { placeOfReceipt } from '../places/whereItPrints';
import { bringNewTicket, bringTicket } from './bringTicket';
import { findTicket, oweTicket, wantHere } from './ticketRecords';

jest.spyOn(console, 'warn').mockImplementation();

const KITCHEN = printerId('Cocina');
const OF_BEACH = printerId('Cocina de Concón');

/**
 * Replaced before each test, so the helpers below may read it only once a test runs. That is why
 * the table of cases holds functions and not their results.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeEach(async () => {
  shift = await startTestShift();
  noteBranchName(BRANCHES.center, 'Boldo Centro');
  noteBranchName(BRANCHES.beach, 'Boldo Concón');
});
afterEach(async () => {
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

function registerAtBeach() {
  const { printers } = shift.demo.state;
  const printer = found(printers.get(KITCHEN) ?? null, 'the printer');
  printers.set(OF_BEACH, { ...printer, id: OF_BEACH, branchId: BRANCHES.beach });
}

const takeScreenAway = () => shift.demo.state.kdsScreens.delete(stationId('Parrilla'));

/** An order of the branch at the beach. */
function orderAtBeach() {
  // Changed in place, so the service itself answers with the order as it stands here. Without a
  // table, `nextStep` has no move to another one to look up.
  const order = found([...shift.demo.state.orders.values()][0] ?? null, 'an order');
  Object.assign(order, { locationId: BRANCHES.beach, tableId: null, status: 'PREPARING' });
  return order.id;
}

/**
 * Printer ids, one for each job, so a second paper for the same printer would show as well.
 */
const jobs = () => [...shift.demo.state.printJobs.values()].map((job) => job.printerId);

it.each([
  ['goes to the printers there', registerAtBeach, { here: 0, queued: [OF_BEACH] }],
  ['is left to the screens there', () => {}, { here: 0, queued: [] }],
  ['comes out here and says whose it is, without either', takeScreenAway, { here: 1, queued: [] }],
])(
  'an order of a branch in which no printer of this device stands %s',
  async (_way, setUp, out) => {
    setUp();
    const id = orderAtBeach();
    const { papers } = pairTestPrinters({ branchId: BRANCHES.center, printerId: KITCHEN });
    await changeBranch(BRANCHES.beach);
    await bringNewTicket({ id, orderId: id });
    expect({ here: papers.length, queued: jobs() }).toEqual(out);
    if (out.here) expect(papers[0]).toMatch(/SUCURSAL: BOLDO.*CONCON/s);
    // Customers stand beside whoever charges.
    expect(placeOfReceipt(await readHouse(BRANCHES.beach))).toMatchObject({ at: 'here' });

    // Now it has to come out here in all three cases, also where the queue or the screens had it.
    // The third case has printed once already, hence the last paper is read.
    await wantHere(found(await findTicket(id), 'the ticket'));
    await bringTicket(id);
    expect(papers.at(-1)).toMatch(/SUCURSAL: BOLDO.*CONCON/s);
  },
);

it('a ticket comes out where it belongs though its device has gone on to another branch', async () => {
  const [id = ''] = shift.demo.state.orders.keys();
  const { papers } = pairTestPrinters({ branchId: BRANCHES.center, printerId: KITCHEN });
  // On record before the branch changes, so the ticket has to keep to its own branch and not
  // follow the session.
  await oweTicket({ id, orderId: id });
  await changeBranch(BRANCHES.beach);
  await bringTicket(id);
  expect(papers).toHaveLength(1);
  expect(papers[0]).not.toContain('SUCURSAL');
});

it('a waiter, who may not look for screens, gets tickets from a printer of another branch', async () => {
  await shift.handOver('garzon@boldo.test');
  // With no printer registered, only the paired one is left. Screens that can't be confirmed don't
  // hold the paper back: `wayToOtherBranch` answers null unless they are known to exist.
  shift.demo.state.printers.clear();
  const [id = ''] = shift.demo.state.orders.keys();
  const { papers } = pairTestPrinters({ branchId: BRANCHES.beach });
  await bringNewTicket({ id, orderId: id });
  expect(papers).toHaveLength(1);
  expect(papers[0]).toMatch(/SUCURSAL: BOLDO.*CENTRO/s);
});
