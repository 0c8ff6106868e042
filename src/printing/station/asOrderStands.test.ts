/*
 * Checks when a late kitchen ticket gets the mark that it may be repeated, because cooks may have
 * made its dishes from their screens. Each row starts a shift of its own, changes one order of the
 * demo data, and hands asOrderStands a job made by hand together with the order reader of the
 * station. Permissions are enforced throughout, since some rows turn on what the cashier may not
 * read.
 */
import '@/core/device/writeBehindStorage';
import { setLineStatus } from '#demo/flows/kitchenLines';
import type { Order } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { sampleItem, sampleOrder } from '#tests/paper/sampleOrder';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { formatKitchenTicket } from '../documents/formatKitchenTicket';
import type { PrintJob } from '../print-jobs/PrintJob';
import { asOrderStands } from './asOrderStands';
import { stationServices } from './stationServices';

beforeAll(() => setPermissionEnforcement(true));
afterAll(() => setPermissionEnforcement(false));

type Shift = Awaited<ReturnType<typeof startTestShift>>;

const OWNER = 'duena@boldo.test';
const CASHIER = 'caja@boldo.test';

/**
 * Only the first line becomes ready: one dish that was made is enough to mark the whole ticket.
 */
function cook({ demo }: Shift, { items }: Order) {
  for (const { id } of items.slice(0, 1)) setLineStatus(demo, id, 'READY');
}

const close = (_shift: Shift, order: Order) => closeAfter(order, 10);

/**
 * The time between creation and last update is what sets the cashier's rows apart: after 10
 * minutes the order counts as cooked, after 0.5 it doesn't.
 */
function closeAfter(order: Order, minutes: number) {
  const updatedAt = new Date(Date.parse(order.createdAt) + minutes * 60_000).toISOString();
  Object.assign(order, { status: 'COMPLETED', updatedAt });
}

// A mark of undefined means that the ticket carries no such field, not that it is false.
it.each<
  [
    what: string,
    mark: true | undefined,
    who: string,
    change: (shift: Shift, order: Order) => unknown,
    seconds?: number,
  ]
>([
  ['ready there', true, OWNER, cook],
  ['ready there, of a ticket that comes in time', undefined, OWNER, cook, 5],
  ['not touched', undefined, OWNER, () => {}],
  ['gone from there as cooked', true, OWNER, close],
  ['gone, for who can’t read the screens', true, CASHIER, close],
  [
    'gone as soon as it was ordered, for the same',
    undefined,
    CASHIER,
    (_shift, order) => closeAfter(order, 0.5),
  ],
  [
    'gone to its guests',
    true,
    OWNER,
    (_shift, order) => Object.assign(order, { status: 'DELIVERED' }),
  ],
  [
    'gone as paid',
    undefined,
    OWNER,
    (shift, order) => {
      close(shift, order);
      shift.setBranch({ posOrderCompletionMode: 'AUTO_ON_PAYMENT' });
    },
  ],
  [
    'on no screen',
    undefined,
    OWNER,
    (shift, order) => {
      close(shift, order);
      shift.demo.state.kdsScreens.clear();
    },
  ],
])('a late ticket may be repeated where cooks go by their screens: %s', async (...row) => {
  const [_what, mark, who, change, seconds = 60] = row;
  const shift = await startTestShift(who);
  shift.setBranch({ posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
  shift.demo.state.kitchenLines.clear();
  const order = [...shift.demo.state.orders.values()].find(({ items }) => items.length > 1);
  if (!order) throw new Error('Nobody has ordered.');
  // Comes after the branch and its lines are set up, so that a row can replace the completion mode
  // or take the screens away.
  change(shift, order);
  const items = order.items.map((item) => sampleItem(item.productNameSnapshot, item));
  // With the usual 60 seconds the job is past the 20 seconds from which the order is looked up.
  // With 5 it is returned as it was queued, even though a dish is ready.
  const job = {
    orderId: order.id,
    attempts: 0,
    createdAt: new Date(Date.now() - seconds * 1000).toISOString(),
    payloadJson: formatKitchenTicket(sampleOrder({ items })),
  } as unknown as PrintJob;

  const ticket = await asOrderStands(job, stationServices(BRANCHES.center).readOrder);
  expect(ticket?.mayBeRepeated).toBe(mark);
  // The mark takes nothing off the paper: dishes that may be made already are still listed.
  expect(ticket?.lines).toHaveLength(items.length);
  await shift.end();
});
