/*
 * Plays shifts against the demo service to see when `mayEndCooking` asks before somebody delivers,
 * completes, cancels or calls ready an order. Each test starts a shift for one person, changes the
 * demo's records directly or through the API, and compares the message that reaches the mocked
 * `showDialog` with a pattern. No dialog means that the action may go on; otherwise the answer
 * decides. The owner is asked from what the kitchen's screens show, the waiter and the cashier
 * from what the order tells.
 */
import '@/core/device/writeBehindStorage';
import { setLineStatus } from '#demo/flows/kitchenLines';
import { moveOrder } from '#demo/flows/orderBook';
import type { Order, OrderStatus } from '#demo/records/sales';
import { productId, variantId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { setClockAhead } from '#tests/setClockAhead';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { BranchSettings } from '@/domain/branches/types';
import { unfinishedOnScreens } from '@/domain/kitchen/screens/unfinishedOnScreens';
import { showDialog } from '@/ui/dialog/showDialog';
import { ALREADY_SERVED } from './alreadyServed';
import { mayEndCooking } from './mayEndCooking';
import { namesOfUnits } from './namesOfUnits';
import { withOfflineMark } from './offlineMark';
import { fetchOrderById } from './ordersApi';
import { setUnfinishedDishes } from './unfinishedDishes';

// Jest lifts this above the imports, so `mayEndCooking` gets the mock, too. It answers no until a
// test sets another answer; `mockClear` forgets the calls but keeps the answer.
jest.mock('@/ui/dialog/showDialog', () => ({ showDialog: jest.fn(async () => false) }));
jest.spyOn(console, 'error').mockReturnValue();

type Shift = Awaited<ReturnType<typeof startTestShift>>;

const WAITER = 'garzon@boldo.test';
const CASHIER = 'caja@boldo.test';
const OWNER = 'duena@boldo.test';
/**
 * Well beyond the 10 minutes of which the question about early pickups speaks.
 */
const AN_HOUR_AGO = new Date(Date.now() - 3_600_000).toISOString();

/**
 * Anchored only at the start: the dish and its count have to lead, and the words after the full
 * stop may change.
 */
const ADDED = /^Se agregó 1× Cazuela de vacuno\. /;
const COOKING = /^En cocina falta terminar 1× Cazuela de vacuno\. /;

beforeAll(() => {
  // Roles have to count here, because the owner and a waiter are asked different things about the
  // same order.
  setPermissionEnforcement(true);
  setUnfinishedDishes(unfinishedOnScreens);
});
afterAll(() => setPermissionEnforcement(false));

/**
 * What somebody has seen of an order, as the names of its units. It matters when this is taken:
 * before a line grows, the new unit is missing from it.
 */
const everything = ({ items }: Order) => new Set(items.flatMap(namesOfUnits));

it.each<
  [string, who: string, question: RegExp | null, change: (shift: Shift, order: Order) => unknown]
>([
  ['as the screens show it', OWNER, COOKING, () => {}],
  ['as far as a waiter can tell', WAITER, ADDED, () => {}],
  [
    'also when the order has changed in another way since',
    WAITER,
    ADDED,
    (_shift, order) => {
      // Only the time moves, by a minute: a later change that says nothing of the dish must not
      // hide that it was added.
      order.updatedAt = new Date(Date.now() + 60_000).toISOString();
    },
  ],
  [
    'also where the service adds it to an equal one',
    WAITER,
    /^Se agregó 2× Cazuela de vacuno\. /,
    async (_shift, order) => {
      // From here no line is younger than an hour, so the question can't depend on a recent
      // `createdAt`. The unit that the line gains below makes the 2× of the question.
      orderedLongAgo(order);
      await fetchOrderById(order.id);
      const added = order.items.at(-1);
      if (added) added.quantity += 1;
    },
  ],
  [
    'unless the order became ready later',
    WAITER,
    null,
    async ({ demo }, order) => {
      order.status = 'PREPARING';
      // Reads the order while it is still PREPARING. It becomes READY only afterwards, with the
      // added dish already in it, so there is nothing left to ask.
      await fetchOrderById(order.id);
      moveOrder(demo, order, 'READY');
    },
  ],
  [
    'also while a screen can not be read',
    OWNER,
    ADDED,
    ({ demo }) => {
      // With boards that answer 500, the owner falls back on what the order tells: `ADDED` instead
      // of `COOKING`.
      demo.switches.add({ path: 'kds-screens/*/board', answer: { status: 500 }, times: 9 });
    },
  ],
  [
    'unless a cook has finished it',
    OWNER,
    null,
    ({ demo }, { items }) => {
      // Finishes the lines on the screens and not the order, which is enough for the owner.
      for (const { id } of items) setLineStatus(demo, id, 'READY');
    },
  ],
  [
    'also where the screens don’t follow whoever calls it ready',
    OWNER,
    COOKING,
    ({ demo }) => demo.state.kitchenLines.clear(),
  ],
  ['unless there are none', WAITER, null, ({ setBranch }) => setBranch({ kdsEnabled: false })],
  [
    'unless the kitchen gets it on paper',
    WAITER,
    null,
    ({ setBranch }) => setBranch({ defaultKitchenPrinterId: printerId('Cocina') }),
  ],
  [
    'also where its printer is only for tickets that people ask for',
    WAITER,
    ADDED,
    ({ setBranch }) =>
      setBranch({
        defaultKitchenPrinterId: printerId('Cocina'),
        autoprintKitchenTicket: false,
      }),
  ],
])(
  'asks whoever delivers or completes about the dish that they added: %s',
  async (_when, who, question, change) => {
    const shift = await startTestShift(who);
    const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'READY');
    if (!order) throw new Error('The lunch has no order that is ready.');
    // Comes before the dish is posted, so that this dish alone is recent.
    orderedLongAgo(order);
    const name = 'Cazuela de vacuno';
    const dish = { productId: productId(name), variantId: variantId(name), quantity: 1 };
    await apiClient.post(`pos-orders/${order.id}/modify`, {
      json: { addItems: [{ ...dish, unitPrice: '1' }] },
    });
    await change(shift, order);

    // Neither action is carried out, so both can be tried on the same order.
    for (const action of ['deliver', 'complete']) {
      jest.mocked(showDialog).mockClear();
      const mayEnd = await mayEndCooking(queryClient, order, action, everything(order));
      expect(mayEnd).toBe(question === null);
      // Compares the whole list of calls, so a second dialog would fail as well.
      expect(jest.mocked(showDialog).mock.calls).toEqual(
        question ? [[expect.objectContaining({ message: expect.stringMatching(question) })]] : [],
      );
    }
    await shift.end();
  },
);

it('asks whoever cancels an order about one more of a dish, where the service adds it to its line', async () => {
  const shift = await startTestShift(WAITER);
  const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PENDING');
  const [line] = order?.items ?? [];
  if (!order || !line) throw new Error('The lunch has no order that waits.');
  // Taken before the line grows. The question then names just the unit that is missing here, 1×,
  // and not the line's whole quantity.
  const known = everything(order);
  line.quantity += 1;
  jest.mocked(showDialog).mockClear();
  expect(await mayEndCooking(queryClient, order, 'cancel', known)).toBe(false);
  const message = expect.stringMatching(`^Recién se agregó 1× ${line.productNameSnapshot}`);
  expect(showDialog).toHaveBeenCalledWith(expect.objectContaining({ message }));
  await shift.end();
});

describe('nobody has begun an order', () => {
  const UNBEGUN = /^En cocina falta terminar /;
  const NOT_READY = /^El pedido todavía no figura listo en cocina\. /;
  const EARLY = /^El pedido entró hace menos de 10 minutos, y puede estar en cocina\. /;
  const WHEN_COOKED: BranchSettings = { posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' };

  function ordersIn({ demo }: Shift, status: OrderStatus) {
    const { state } = demo;
    // Without lines no cook has touched anything. All sales of the till get the same status, so a
    // second call in one shift moves the same orders on.
    state.kitchenLines.clear();
    const orders = [...state.orders.values()].filter(({ channel }) => channel === 'POS');
    for (const order of orders) order.status = status;
    return orders;
  }

  async function isAsked(order: Order | undefined, action: string, isReady = false) {
    if (!order) throw new Error('The lunch has too few orders.');
    // `isReady` is what the person answers in the dialog.
    jest.mocked(showDialog).mockClear().mockResolvedValue(isReady);
    const mayEnd = await mayEndCooking(queryClient, order, action, everything(order));
    // Calls are lists of arguments, so the first item after flattening is the first argument of
    // the first dialog, or undefined if nobody was asked.
    const [question] = jest.mocked(showDialog).mock.calls.flat();
    // Holds for each use of this helper: without a question the action may go on, and with one the
    // answer decides.
    expect(mayEnd).toBe(question === undefined || isReady);
    return question?.message ?? null;
  }

  type Case = [
    who: string,
    status: OrderStatus,
    action: string,
    question: RegExp | null,
    change?: (shift: Shift, order: Order) => unknown,
  ];

  // The owner's question is the same for each unfinished status, while the cashier's depends on
  // it: a pickup is asked about only while it is recent, and a PENDING order by its status.
  it.each<Case>([
    [OWNER, 'PENDING', 'complete', UNBEGUN],
    [OWNER, 'PREPARING', 'complete', UNBEGUN],
    [OWNER, 'AWAITING_PICKUP', 'complete', UNBEGUN],
    [OWNER, 'AWAITING_PICKUP', 'deliver', UNBEGUN],
    [OWNER, 'PREPARING', 'ready', null],
    [OWNER, 'DELIVERED', 'complete', null],
    [OWNER, 'PENDING', 'complete', null, ({ setBranch }) => setBranch({ kdsEnabled: false })],
    [OWNER, 'PENDING', 'complete', null, ({ demo }) => demo.state.kdsScreens.clear()],
    [OWNER, 'PENDING', 'complete', null, (_shift, order) => markServed(order)],
    [
      OWNER,
      'PENDING',
      'complete',
      UNBEGUN,
      ({ demo, setBranch }) => {
        // Clearing the screens alone ends the question, as a case above shows. With review before
        // fulfillment switched on, it has to come back.
        demo.state.kdsScreens.clear();
        setBranch({ requiresReviewBeforeFulfillment: true });
      },
    ],
    [CASHIER, 'PENDING', 'complete', NOT_READY],
    [CASHIER, 'PREPARING', 'complete', NOT_READY],
    [CASHIER, 'PREPARING', 'ready', null],
    [CASHIER, 'READY', 'complete', null],
    [CASHIER, 'AWAITING_PICKUP', 'complete', EARLY],
    [CASHIER, 'AWAITING_PICKUP', 'deliver', EARLY],
    [CASHIER, 'AWAITING_PICKUP', 'complete', null, (_shift, order) => orderedLongAgo(order)],
    [CASHIER, 'PENDING', 'complete', null, ({ setBranch }) => setBranch({ kdsEnabled: false })],
    [
      CASHIER,
      'PENDING',
      'complete',
      null,
      ({ setBranch }) => setBranch({ posOrderCompletionMode: 'MANUAL' }),
    ],
  ])(
    '%s asks of one that is %s before "%s": %s',
    async (...[who, status, action, question, change]) => {
      const shift = await startTestShift(who);
      shift.setBranch(WHEN_COOKED);
      const [order] = ordersIn(shift, status);
      if (order) {
        // Comes before `change`, which may make the order old again.
        orderedNow(order);
        await change?.(shift, order);
      }
      const message = await isAsked(order, action);
      if (question) expect(message).toMatch(question);
      else expect(message).toBeNull();
      await shift.end();
    },
  );

  it.each([OWNER, CASHIER])(
    'and %s is not asked all day where the screens are only read',
    async (who) => {
      const shift = await startTestShift(who);
      shift.setBranch(WHEN_COOKED);
      const [first, second, third] = ordersIn(shift, 'PENDING');
      // Once it wasn't ready: they do use them.
      for (const [order, isReady] of [
        [first, true],
        [second, false],
        [first, true],
        [first, true],
        [second, true],
      ] as const) {
        // A repeated yes for the same order counts once: the first order gets three, and still the
        // second is asked about.
        expect(await isAsked(order, 'complete', isReady)).not.toBeNull();
      }
      // By now two different orders were called ready against the screens, which silences the
      // question for a third.
      expect(await isAsked(third, 'complete')).toBeNull();

      // The silence ends by the next day.
      const tomorrow = setClockAhead(24 * 3_600_000);
      expect(await isAsked(third, 'complete', false)).not.toBeNull();
      // Otherwise the tests that follow would run a day ahead.
      tomorrow.mockRestore();
      await shift.end();
    },
  );

  it('and pickups that are ready early leave the question about other orders', async () => {
    const shift = await startTestShift(CASHIER);
    shift.setBranch(WHEN_COOKED);
    const pickups = ordersIn(shift, 'AWAITING_PICKUP').slice(0, 3);
    // Only recent pickups raise the question, whatever age the demo gave them.
    for (const order of pickups) orderedNow(order);
    const questions = [];
    // One after the other, since each answer decides whether the next order is asked about.
    for (const order of pickups) questions.push(await isAsked(order, 'complete', true));
    expect(questions).toEqual([expect.any(String), expect.any(String), null]);
    // Turns the same orders into PENDING ones. Two answers have silenced the question about early
    // pickups, but the one about orders that aren't ready is silenced apart from it.
    const [sale] = ordersIn(shift, 'PENDING');
    expect(await isAsked(sale, 'complete')).toMatch(NOT_READY);
    await shift.end();
  });
});

function orderedAt(order: Order, time: string) {
  // Lines have a time of their own: if only the order grew old, its dishes would still look new.
  for (const ordered of [order, ...order.items]) ordered.createdAt = time;
}
const orderedLongAgo = (order: Order) => orderedAt(order, AN_HOUR_AGO);
/**
 * Reads the clock at each call, unlike `AN_HOUR_AGO`, which is fixed when the tests load.
 */
const orderedNow = (order: Order) => orderedAt(order, new Date().toISOString());

function markServed(order: Order) {
  const mark = { soldAt: AN_HOUR_AGO, isOnPaper: false };
  // The mark travels in the notes of each line, so an order that is still PENDING can tell that
  // its dishes were served.
  for (const item of order.items) item.notes = withOfflineMark(ALREADY_SERVED, mark);
}
