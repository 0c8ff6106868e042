/*
 * Exercises how this device brings a round to the kitchen when the service may or may not queue a
 * paper of its own for it. Each test pairs printers here and adds dishes to a shared demo order,
 * while the demo service queues the same dish later, not at all, or can't be asked. The outcome is
 * read from papers, notices or job states. Within a test, earlier rounds shape what is expected of
 * later ones.
 */
import '@/core/device/writeBehindStorage';
import { act, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { queueKitchenTicket } from '#demo/flows/printJobs';
import type { Order, OrderItem } from '#demo/records/sales';
import { printerId } from '#demo/seed/printers';
import { kitchenTablet } from '#tests/paper/kitchenTablet';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { SalesChannel } from '@/domain/orders/types';
import { keyValueStore } from '@/platform/keyValueStore';
import { pause } from '../transport/pause';
import { bringNewTicket } from './bringTicket';

// The tests' own delays are set against these: a paper queued after 50 or 400 ms still falls
// within 800, and a pause of 1000 outlasts it. Change one and the others have to follow.
jest.mock('./patience', () => ({
  ...jest.requireActual('./patience'),
  QUEUED_WITHIN_MS: 800,
  TAKEN_WITHIN_MS: 1200,
  LOOK_AGAIN_MS: 100,
  TRY_AGAIN_MS: 300,
}));
jest.spyOn(console, 'warn').mockImplementation();

const KITCHEN = printerId('Cocina');

let shift: Awaited<ReturnType<typeof startTestShift>>;
let titles: string[];
let order: Order;
/**
 * Isn't reset between tests, so no two dishes or rounds share an id.
 */
let count = 0;

beforeEach(async () => {
  titles = [];
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  shift = await startTestShift();
  shift.setBranch({ defaultKitchenPrinterId: KITCHEN });
  order = found([...shift.demo.state.orders.values()][0], 'an order');
  order.status = 'PREPARING';
});
afterEach(async () => {
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  useCurrentUserStore.getState().clearUser();
  await shift.end();
});

type Round = { queueAfter?: number; channel?: SalesChannel };

async function addRound({ queueAfter, channel = order.channel }: Round = {}) {
  const item: OrderItem = {
    ...found(order.items[0], 'a dish'),
    id: `dish ${count++}`,
    quantity: 1,
  };
  order.items.push(item);
  const queue = () => queueKitchenTicket(shift.demo, order, [item]);
  // The timer starts before the ticket is brought, so the paper can turn up while that is still
  // under way. A delay of 0 would queue one too; only undefined means none.
  if (queueAfter !== undefined) setTimeout(queue, queueAfter);
  const dishes = { ...order, channel, items: [item] } as unknown as PrintedOrder;
  const bookedAt = shift.demo.clock.iso();
  const id = `round ${item.id}`;
  // The label makes ticketContents treat the dishes as a part of the order, not as all of it.
  await act(() => bringNewTicket({ id, orderId: order.id, dishes, bookedAt, roundLabel: 'RONDA' }));
}

/** Whoever waits for the service's paper can't tell then, and says so on their own. */
const hideQueue = () =>
  shift.demo.switches.add({ method: 'GET', path: 'print-jobs', answer: { status: 500 } });

// First, as the device remembers what it has learned of its branch.
it('prints rounds at once that the service has no paper for, until one turns up', async () => {
  const { papers } = pairTestPrinters({ printerId: KITCHEN });
  // Empties the list as it reads, so each check sees only what came out since the one before.
  const marks = () => papers.splice(0).map((paper) => paper.includes('REPETIDA'));
  const statuses = () => [...shift.demo.state.printJobs.values()].map(({ status }) => status);
  for (const _first of [1, 2]) {
    await addRound();
    expect(marks()).toEqual([false]);
  }
  hideQueue();
  await addRound();
  expect(marks()).toEqual([false]);
  shift.demo.switches.clear();

  // The service had a bad day, and does so after all.
  await addRound({ queueAfter: 50 });
  await waitFor(() => expect(statuses()).toEqual(['PRINTED']));
  expect(marks()).toEqual([false]);
  hideQueue();
  await addRound();
  // The queue was just as unreadable for the third round, which bore no mark. Since then a paper
  // of the service has turned up, so this one may be a copy and has to say so.
  expect(marks()).toEqual([true]);
});

it('leaves what a till adds to guests’ orders to a service that prints it, though the branch prints those by hand', async () => {
  shift.setBranch({ qrAutoprintKitchenTicket: false });
  pairTestPrinters();
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  await addRound({ channel: 'QR', queueAfter: 400 });
  // Long enough for a second paper to show if this device had queued one besides the service's.
  await act(() => pause(1000));
  expect(tablet.papers).toHaveLength(1);
  // Most have none.
  await addRound({ channel: 'QR' });
  await waitFor(() => expect(tablet.papers).toHaveLength(2));
  expect(tablet.papers.join()).not.toContain('REPETIDA');
});

it('calls no kitchen silent for a paper that the service never had', async () => {
  const { papers } = pairTestPrinters({ printerId: printerId('Caja') });
  const tablet = kitchenTablet(shift.demo, KITCHEN);
  // Nobody knows whether it was there.
  hideQueue();
  await addRound();
  await waitFor(() => expect(tablet.papers).toHaveLength(1));
  await act(() => pause(300));
  expect([papers, titles]).toEqual([[], []]);
});

it('leaves a colleague’s round in the queue that is the same as what has joined an account', async () => {
  pairTestPrinters({ printerId: KITCHEN });
  const add = () => {
    const item = { ...found(order.items[0], 'a dish'), id: `dish ${count++}`, quantity: 1 };
    order.items.push(item);
    return item;
  };
  // Of what joins an account, the service has no paper.
  for (const _sale of [1, 2, 3]) {
    const item = add();
    const dishes = { ...order, items: [item] } as unknown as PrintedOrder;
    await act(() => bringNewTicket({ id: item.id, orderId: order.id, dishes, isJoined: true }));
  }
  // No ticket here goes with this job. It must stay PENDING although the printer here serves the
  // same kitchen and the dish equals the earlier ones in all but its id.
  queueKitchenTicket(shift.demo, order, [add()]);
  await act(() => pause(1000));
  expect([...shift.demo.state.printJobs.values()].map(({ status }) => status)).toEqual(['PENDING']);
});
