/*
 * Runs the queue's flush against a real key-value store and a fake service, on a clock that moves
 * only when a test moves it. Each test starts with one queued sale, A, sets what the service
 * refuses or lists, flushes, and then looks at the logged calls and at what is left in the queue.
 * Store, clock and the set of refused sales are shared by all tests, so the set-up empties the
 * queue and times are given as steps from the present one.
 */
import { ApiError, RateLimitError } from '@/core/api/apiError';
import '@/core/device/writeBehindStorage';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import type { SendRequest } from '../../requests/serverRecords';
import { listOfflineSales } from '../decisions/offlineSales';
import { soldAgain } from '../fitting/soldAgain';
import { KeyValueSyncStore } from '../storage/keyValueSyncStore';
import type { Obstacle, QueuedSale } from '../storage/queuedSale';
import { enqueueOfflineSale } from '../storage/saleWrites';
import { flushSyncQueue } from './flushSyncQueue';

const SECOND = 1000;
// This user has no tenantId, so the queued sales carry none either, and belongsTo accepts such a
// sale for whichever business is asked about.
useCurrentUserStore.setState({ user: { id: 'ana', firstName: 'Ana', lastName: 'Soto' } as User });
const store = new KeyValueSyncStore();
let time = Date.now();
/** What the service answers with instead of doing its work. */
let refuse: (call: string, offlineId: string) => Error | null = () => null;
/** What the service lists, of payments or orders. */
let payments: unknown[] = [];
/** What it calls each order. */
let orderName: string | null = null;
let calls: string[] = [];

/**
 * Logs a call by what follows pos-orders, or by the offline id in the body where nothing follows.
 * So creating sale A is logged as A, its payment as #A/payments, and a GET gets "look at" in
 * front. A GET is answered before refuse is asked, so that lookups work even while everything else
 * is refused.
 */
async function request(endpoint: string, method: string, body?: unknown) {
  const { offlineId = '' } = (body ?? {}) as { offlineId?: string };
  const call = endpoint.replace(/^pos-orders\/?/, '') || offlineId;
  calls.push(method === 'GET' ? `look at ${call}` : call);
  // Of orders, it lists one on a page.
  const page = Number(/^\?page=(\d+)/.exec(call)?.[1]);
  // One record a page makes as many pages as there are records, so a search has to turn pages to
  // find the second. Without a page in the call, the number is NaN and the plain answer below is
  // given.
  const meta = { page, totalPages: payments.length };
  if (page) return { items: payments.slice(page - 1, page), meta };
  if (method === 'GET') return { items: payments, orderName };
  const refusal = refuse(call, offlineId);
  if (refusal) throw refusal;
  // A created order gets its offline id with # in front; whatever else is posted gets P1, which is
  // why P1 turns up in the paths that complete a payment.
  return { id: endpoint === 'pos-orders' ? `#${offlineId}` : 'P1' };
}

/**
 * Outlives a single flush, as the caller owns it. A sale refused for lack of rights stays out of
 * later passes until a test clears this.
 */
const refused = new Set<string>();

const flush = () =>
  flushSyncQueue({ store, request, getTenantId: () => 'boldo', now: () => time, refused });

/** An order with a discount, a surcharge and a payment. */
const sell = (offlineId: string, tableId?: string) =>
  enqueueOfflineSale(store, {
    createDto: {
      sessionId: 'till',
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      tableId,
      offlineId,
      items: [],
    },
    offlineId,
    discount: { mode: 'FIXED', value: 500, reason: null },
    paymentMethodId: 'card',
    amount: 9850,
    surcharge: 350,
  });

/**
 * What is still queued, as id, retries and error. An empty list means that every sale went up.
 */
const left = async () => (await store.all()).map(({ id, retries, error }) => [id, retries, error]);

/**
 * The calls of one sale that meets no refusal: the order, its discount, its surcharge, a look at
 * the order, then the payment, created and completed.
 */
const stepsOf = (sale: string) => [
  sale,
  `#${sale}/adjustments`,
  `#${sale}/adjustments`,
  `look at #${sale}`,
  `#${sale}/payments`,
  `#${sale}/payments/P1/complete`,
];

beforeEach(async () => {
  // Answering null to a change removes the sale. This must come before A is sold anew, or sales
  // left by the test before would be sent as well.
  for (const { id } of await store.all()) await store.change(id, () => null);
  calls = [];
  payments = [];
  orderName = null;
  refuse = () => null;
  refused.clear();
  await sell('A');
});

it('sends each sale to its end before the next one', async () => {
  await sell('B');
  await flush();
  expect(calls).toEqual([...stepsOf('A'), ...stepsOf('B')]);
  expect(await left()).toEqual([]);
});

// The pauses are 5 and 10 seconds: nothing is sent after 4, but it is after 5; nothing after 9
// more, but it is after 10. With the third refusal the sale reaches MAX_RETRIES, so that even a
// minute later nothing is sent, and only then does it show its error.
it('tries three times with growing pauses, and then tells the reason', async () => {
  refuse = () => new ApiError(409, { errorCode: 'TABLE_ALREADY_OCCUPIED' });
  const tried = async (seconds: number) => {
    time += seconds * SECOND;
    await flush();
    // Taking the calls out of the log makes each count cover one flush only.
    return calls.splice(0).filter((call) => call === 'A').length;
  };
  expect([await tried(0), await tried(4), await tried(1)]).toEqual([1, 0, 1]);
  expect(await left()).toEqual([['A', 2, null]]);
  expect([await tried(9), await tried(1), await tried(60)]).toEqual([0, 1, 0]);
  expect(await left()).toEqual([['A', 3, 'La mesa ya tiene una cuenta abierta']]);
});

// Each finished step is stored with the sale. After the pause only the completion is sent again; a
// repeated order or payment would show up in the calls.
it('goes on where it stopped', async () => {
  const complete = '#A/payments/P1/complete';
  refuse = (call) => (call === complete ? new ApiError(500) : null);
  await flush();
  expect(await left()).toEqual([['A', 0, 'Error en el servidor: se vuelve a enviar sola']]);
  calls = [];
  refuse = () => null;
  time += 5 * SECOND;
  await flush();
  expect(calls).toEqual([complete]);
  expect(await left()).toEqual([]);
});

// B has its order but not its payment when the service stumbles, so C has to wait, or it would
// meet a table that is still taken. After the pause both go up in one pass.
it('has one sale at a table follow the other', async () => {
  await sell('B', 'table');
  await sell('C', 'table');
  refuse = (call) => (call === '#B/payments' ? new ApiError(500) : null);
  await flush();
  expect(calls).not.toContain('C');
  refuse = () => null;
  time += 5 * SECOND;
  await flush();
  expect(await left()).toEqual([]);
});

/**
 * It bears no offline id, so it can be matched to the queued payment only by its tender and
 * amount, here 9850 as text with decimals.
 */
const listed = { id: 'P1', paymentMethodId: 'card', amount: '9850.00' };
const closed = new ApiError(409, { errorCode: 'POS_ORDER_CLOSED' });
/**
 * Has its code under another key than the refusal above. Both have to be read, or the refunded
 * payment below would never leave the queue.
 */
const notPending = new ApiError(409, { code: 'PAYMENT_NOT_PENDING' });

// The columns are the case, the ends of the calls that are refused, the refusal, what the service
// lists, and the status left in the queue, where null means that the sale is gone. A refunded
// payment counts as paid, a voided one doesn't. The same code with status 400 is no conflict, so
// the list isn't believed and the sale stays pending.
it.each<[string, string, Error, unknown[], string | null]>([
  ['a closed order lacks it', 'payments', closed, [], 'failed'],
  ['a closed order has it open', 'complete', closed, [{ ...listed, status: 'PENDING' }], 'failed'],
  ['a closed order has it', 'complete', closed, [{ ...listed, status: 'COMPLETED' }], null],
  [
    'a closed order takes no discount any more, and has it',
    'adjustments|payments',
    closed,
    [{ ...listed, status: 'COMPLETED' }],
    null,
  ],
  ['a closed order gets no other name any more', 'order-name', closed, [], null],
  ['it was refunded', 'complete', notPending, [{ ...listed, status: 'REFUNDED' }], null],
  ['it was given up', 'complete', notPending, [{ ...listed, status: 'VOIDED' }], 'failed'],
  [
    'it is too much',
    'payments',
    new ApiError(409, { errorCode: 'POS_PAYMENT_OVERPAY' }),
    [],
    'pending',
  ],
  [
    'the code comes with another status',
    'payments',
    new ApiError(400, { errorCode: 'POS_ORDER_CLOSED' }),
    [{ ...listed, status: 'COMPLETED' }],
    'pending',
  ],
])('counts a payment as done only when the server has the money: %s', async (...given) => {
  const [, steps, refusal, items, status] = given;
  payments = items;
  orderName = 'Ya pagó $9.850';
  // A null name before means that the order had none, while a missing one would mean that nothing
  // was renamed. It makes the flush put the name back, which is the step that the case about the
  // name refuses.
  await store.change('A', (sale) => ({ ...sale, nameBefore: null }));
  refuse = (call) => (steps.split('|').some((step) => call.endsWith(step)) ? refusal : null);
  await flush();
  const shown = listOfflineSales(await store.all());
  expect(shown.map((sale) => sale.status)).toEqual(status ? [status] : []);
});

// Only the last record fits: the first has another tender, the second another amount, and the
// third is completed already and so can't be the one to complete.
it('completes a payment that the server has, though its list does not say which one it is', async () => {
  payments = [
    { ...listed, id: 'cash', paymentMethodId: 'cash', status: 'PENDING' },
    { ...listed, id: 'less', amount: '9000.00', status: 'PENDING' },
    { ...listed, id: 'done', status: 'COMPLETED' },
    { ...listed, id: 'open', status: 'PENDING' },
  ];
  const repeated = new ApiError(409, { errorCode: 'PAYMENT_DUPLICATE_OFFLINE_ID' });
  refuse = (call) => (call === '#A/payments' ? repeated : null);
  await flush();
  expect(calls.at(-1)).toBe('#A/payments/open/complete');
  expect(await left()).toEqual([]);
});

it.each<[string, Error, number]>([
  ['no answer', new Error('no network'), 3],
  ['a gate without a server', new ApiError(502), 1],
  ['a server that is away', new ApiError(503, { retryAfter: 120 }), 1],
  ['a gate that waits in vain', new ApiError(504), 1],
  ['a server that wants peace', new RateLimitError(120), 1],
  ['a session that has ended', new ApiError(401), 1],
])('ends the pass and costs no attempt: %s', async (_, outage, tries) => {
  // With A, ten sales wait. A pass that went on after an outage would log at least one call for
  // each, far more than the one or three expected.
  for (let sale = 0; sale < 9; sale++) await sell(`sale ${sale}`);
  refuse = () => outage;
  const { pauseMs } = await flush();
  // Seconds become milliseconds: a retryAfter of 120 asks for a pause of 120000, and an outage
  // that names no time asks for none.
  expect(pauseMs).toBe('retryAfter' in outage && outage.retryAfter ? 120 * SECOND : 0);
  expect(calls).toHaveLength(tries);
  expect((await left()).every(([, retries]) => retries === 0)).toBe(true);
});

// The pauses grow from 5 to 10 to 60 seconds, each checked one second early and then on time. Such
// a stumble is never counted as a retry, so the sale doesn't fail however long it lasts.
it('tries again by itself what the service stumbles over, and lets the others pass', async () => {
  await sell('B');
  refuse = (_, offlineId) => (offlineId === 'A' ? new ApiError(500) : null);
  const tried = async (seconds: number) => {
    time += seconds * SECOND;
    calls = [];
    await flush();
    return calls.includes('A');
  };
  expect([await tried(0), await tried(4), await tried(1)]).toEqual([true, false, true]);
  expect([await tried(9), await tried(1)]).toEqual([false, true]);
  expect([await tried(59), await tried(1)]).toEqual([false, true]);
  expect(await left()).toEqual([['A', 0, 'Error en el servidor: se vuelve a enviar sola']]);

  // With the four tries above these make 60. By then the sale names an obstacle that people can do
  // something about, yet it stays pending and is still sent each minute.
  for (let minute = 0; minute < 56; minute++) await tried(60);
  const shown = async () => listOfflineSales(await store.all());
  expect(await shown()).toMatchObject([{ status: 'pending', obstacle: 'dish' }]);
  refuse = () => null;
  expect(await tried(60)).toBe(true);
  expect(await left()).toEqual([]);
});

// Three stumbles have brought the pause to a minute. B going through shows that the service works
// again, so the next flush sends A though the clock hasn't moved.
it('sends what waits after a stumble as soon as the service takes another sale', async () => {
  refuse = () => new ApiError(500);
  for (const seconds of [0, 5, 10]) {
    time += seconds * SECOND;
    await flush();
  }
  refuse = () => null;
  await sell('B');
  await flush();
  expect(await left()).toEqual([['A', 0, 'Error en el servidor: se vuelve a enviar sola']]);
  await flush();
  expect(await left()).toEqual([]);
});

it('sells in another order what the service stumbles over for an hour, though it cannot cancel the first', async () => {
  // Only orders #0 and #A are refused, so an order created under a new id can be paid.
  refuse = (call) => (/^#[0A]\/(cancel|.*complete)$/.test(call) ? new ApiError(500) : null);
  const wait = async (minutes: number) => {
    for (let minute = 0; minute < minutes; minute++) {
      await flush();
      time += 60 * SECOND;
    }
  };
  // Nor what its cart was sent as before, which nobody can do anything about.
  await store.change('A', (sale) => ({ ...sale, replaced: [{ id: 'first', orderId: '#0' }] }));
  // In the first hour the cancelling of #0 holds the sale back, and A isn't even created. In the
  // second A has its order, but its payment can't be completed.
  await wait(60);
  expect(calls).not.toContain('A');
  await wait(60);
  expect(listOfflineSales(await store.all())).toMatchObject([
    { status: 'pending', obstacle: 'closed order' },
  ]);
  // The sale leaves #A for a new order. Its payment has to be created there again, as the id that
  // it had belongs to the old order.
  await store.change('A', soldAgain);
  calls = [];
  const told: unknown[] = [];
  setToastAdapter({ add: ({ title }) => String(told.push(title)) });
  await flush();
  expect(await left()).toEqual([]);
  // The kitchen would cook it twice.
  expect(told).toContain('La orden anterior de una venta no se pudo anular');
  // What was begun in the first order is begun anew.
  expect(calls.filter((call) => call.endsWith('/payments'))).toHaveLength(1);
});

it.each([
  [3, '', true],
  [2, ', with one that was added from here', true],
  [2, '', false],
])(
  'of an earlier order that has three dishes and was sent with %d%s, it cancels only its own',
  async (units, added, isOwn) => {
    // The order holds 2 + 1 = 3 dishes. Sent with 3, it is all our own; sent with 2, it is so only
    // if the third is known to have been added from here. Otherwise somebody else's dish is on it,
    // and it stays open with a notice while the sale itself goes up.
    const order = {
      id: '#0',
      orderNumber: 7,
      status: 'PENDING',
      items: [{ quantity: 2 }, { quantity: 1, offlineId: 'added' }],
    };
    const told: unknown[] = [];
    setToastAdapter({ add: ({ title }) => String(told.push(title)) });
    await store.change('A', (sale) => ({
      ...sale,
      replaced: [{ id: 'first', orderId: '#0', units, addedIds: added ? ['added'] : [] }],
    }));
    // Only the look at #0 gets this order. The shared fake would answer with the list of payments,
    // which tells nothing about quantities.
    const send: SendRequest = async (endpoint, method, body) =>
      endpoint === 'pos-orders/#0' && method === 'GET' ? order : request(endpoint, method, body);
    await flushSyncQueue({
      store,
      request: send,
      getTenantId: () => 'boldo',
      now: () => time,
      refused,
    });
    expect(calls.includes('#0/cancel')).toBe(isOwn);
    expect(told).toEqual(isOwn ? [] : ['La orden #7 sigue abierta']);
    expect(await left()).toEqual([]);
  },
);

// A gate's time-out ends the first pass at A. A then goes behind B, so the second pass gets B
// through before it meets A again. No retry is counted and no error is shown.
it('does not let one sale without an answer stand before the others', async () => {
  await sell('B');
  refuse = (call) => (call === 'A' ? new ApiError(504) : null);
  await flush();
  time += 5 * SECOND;
  await flush();
  expect(await left()).toEqual([['A', 0, null]]);
});

// The second flush doesn't ask again for A, as its id is in the refused set. Clearing that stands
// for another user, or new rights, and A goes up without a pause.
it('leaves what this user may not send to somebody else', async () => {
  await sell('B');
  refuse = (_, offlineId) => (offlineId === 'A' ? new ApiError(403) : null);
  await flush();
  await flush();
  expect(calls.filter((call) => call === 'A')).toHaveLength(1);
  expect(await left()).toEqual([['A', 0, 'La sube quien tenga permiso en su sucursal']]);
  refuse = () => null;
  refused.clear();
  await flush();
  expect(await left()).toEqual([]);
});

// Five refusals in five minutes would be more than MAX_RETRIES allows, but these count none. B
// shares neither fault and goes up in the first pass.
it.each([
  [404, 'BRANCH_NOT_FOUND', 'Eliminaron la sucursal: sube cuando la restauren'],
  [409, 'INSUFFICIENT_STOCK', 'El stock no alcanza: sube cuando se registre lo que llegó'],
])('waits after %d %s as long as it takes to mend it', async (status, errorCode, reason) => {
  await sell('B');
  refuse = (_, offlineId) => (offlineId === 'A' ? new ApiError(status, { errorCode }) : null);
  for (let minute = 0; minute < 5; minute++) {
    await flush();
    time += 60 * SECOND;
  }
  expect(await left()).toEqual([['A', 0, reason]]);
  refuse = () => null;
  await flush();
  expect(await left()).toEqual([]);
});

const crossCashier = new ApiError(409, { errorCode: 'CROSS_CASHIER_SETTLEMENT_DISABLED' });
const needsApproval = new ApiError(403, { errorCode: 'APPROVAL_REQUIRED' });
const tenderIsGone = new ApiError(409, { errorCode: 'PAYMENT_METHOD_NOT_ENABLED_FOR_BRANCH' });
const dishIsGone = new ApiError(409, { errorCode: 'PRODUCT_NOT_AVAILABLE_AT_BRANCH' });
const takenBy = { id: 'ana', name: 'Ana Soto' };

// The same refusal means different things by its step: a missing approval is about a price when
// the order is created, about the discount at the adjustments, and names no obstacle at the
// payment. A sale whose money was already taken over can't be helped by that again, so it gets
// another obstacle.
it.each<[string, Error, step: string, Partial<QueuedSale>, Obstacle | undefined]>([
  ['a colleague’s order takes no money from others', crossCashier, 'payments', {}, 'other till'],
  ['nor from whoever took that over', crossCashier, 'payments', { takenBy }, 'closed order'],
  ['a typed price needs a manager', needsApproval, 'A', {}, 'price'],
  ['its discount does', needsApproval, 'adjustments', {}, 'discount'],
  ['its sum does, and nobody can approve that here', needsApproval, 'payments', {}, undefined],
  ['its tender is gone', tenderIsGone, 'payments', {}, 'tender'],
  ['its dish is gone', dishIsGone, 'A', {}, 'dish'],
])('knows what people can do when %s', async (_case, refusal, step, change, obstacle) => {
  await store.change('A', (sale) => ({ ...sale, ...change }));
  refuse = (call) => (call.endsWith(step) ? refusal : null);
  await flush();
  expect(await store.all()).toMatchObject([{ retries: 0, error: expect.any(String) }]);
  expect((await store.all())[0]?.obstacle).toBe(obstacle);
});

// Unlike a stumble, a refused dish doesn't hold up the table: lunch and later dinner go up past
// it. Breakfast is sent once only, as the clock stands still between the two passes.
it('sells lunch at the table where somebody had breakfast that is off the menu by now', async () => {
  await sell('breakfast', 'table');
  await sell('lunch', 'table');
  refuse = (_, offlineId) =>
    offlineId === 'breakfast'
      ? new ApiError(409, { errorCode: 'PRODUCT_NOT_IN_ACTIVE_MENU' })
      : null;
  await flush();
  expect(await left()).toEqual([['breakfast', 0, expect.stringContaining('fuera de la carta')]]);
  await sell('dinner', 'table');
  await flush();
  expect((await left()).map(([id]) => id)).toEqual(['breakfast']);
  expect(calls.filter((call) => call === 'breakfast')).toHaveLength(1);
});

it.each([
  ['its deleted branch is back', new ApiError(404, { errorCode: 'BRANCH_NOT_FOUND' })],
  ['the service has got over a stumble', new ApiError(500)],
])('still cancels all that a cart was sent as before it changed once %s', async (_, refusal) => {
  const replaced = [
    { id: 'lost', tillIds: ['morning'] },
    { id: 'older' },
    { id: 'first', orderId: '#0' },
  ];
  await store.change('A', (sale) => ({ ...sale, replaced }));
  // The fake lists these as orders here, one a page: #older on the first, #lost on the second.
  payments = [
    { id: '#older', offlineId: 'older' },
    { id: '#lost', offlineId: 'lost' },
  ];
  refuse = () => refusal;
  await flush();
  refuse = () => null;
  calls = [];
  time += 5 * 60 * SECOND;
  await flush();
  const look = (page: number, till: string) => `look at ?page=${page}&limit=100&sessionId=${till}`;
  // The lost order is looked for at the till that it names, on two pages. The older one names
  // none, so the till of the sale's order is searched, and the first page is enough. The last has
  // the server's id and is cancelled without a look. Only after all three is A sent.
  expect(calls).toEqual([
    ...[look(1, 'morning'), look(2, 'morning'), '#lost/cancel'],
    ...[look(1, 'till'), '#older/cancel'],
    ...['#0/cancel', ...stepsOf('A')],
  ]);
});
