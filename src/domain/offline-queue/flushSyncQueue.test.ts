/*
 * Runs whole passes of the offline queue against a fake server and a clock that the tests move by
 * hand. Each test starts with one queued sale of four rows, sets which endpoints fail, flushes,
 * and then compares the requests made with the rows left. The store is shared, so the rows of the
 * test before are discarded first.
 */
import { ApiError } from '@/core/api/apiError';
import '@/core/session/writeBehindStorage';
import { flushSyncQueue } from './flushSyncQueue';
import { KeyValueSyncStore } from './keyValueSyncStore';
import { enqueueOfflineSale } from './saleWrites';
import { discardSyncItems, resetFailedSyncItems, resetSyncItems } from './syncQueue';

const SECOND = 1000;
const store = new KeyValueSyncStore();
/**
 * Pauses between attempts are measured against this clock, so adding seconds to it makes a row due
 * without real waiting.
 */
let time = Date.parse('2026-03-07T21:00:00Z');
/** Endpoints that fail, and with what. */
let failures: Record<string, Error> = {};
/** What the service lists of the payments. */
let payments: unknown[] = [];
let calls: string[] = [];

/**
 * A request is recorded before it may fail, so refused attempts count as calls too. Reads get the
 * payment list. Of the writes, only the order answers A1, the id that then appears in the
 * endpoints of its steps.
 */
async function request(endpoint: string, method: string) {
  calls.push(`${method} ${endpoint}`);
  if (method === 'GET') return { items: payments };
  const failure = failures[endpoint];
  if (failure) throw failure;
  return { id: endpoint === 'pos-orders' ? 'A1' : 'P1' };
}

const flush = () => flushSyncQueue({ store, request, getTenantId: () => 'boldo', now: () => time });

/** A sale with a discount and a surcharge: order, discount, surcharge, payment. */
const sell = (offlineId = 'sale') =>
  enqueueOfflineSale(store, {
    createDto: {
      sessionId: 'till',
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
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
 * Type, attempts and error of each queued row. An empty list means that everything was sent or
 * given up.
 */
const left = async () =>
  (await store.all()).map(({ entityType, retries, error }) => [entityType, retries, error]);

beforeEach(async () => {
  calls = [];
  failures = {};
  await discardSyncItems(
    store,
    (await store.all()).map(({ id }) => id),
  );
  await sell();
});

it('sends a sale in the order that the server needs', async () => {
  await flush();
  expect(calls).toEqual([
    'POST pos-orders',
    'POST pos-orders/A1/adjustments',
    'POST pos-orders/A1/adjustments',
    'POST pos-orders/A1/payments',
    'POST pos-orders/A1/payments/P1/complete',
  ]);
  expect(await left()).toEqual([]);
});

it('tries an order three times with growing pauses, and its steps only after it', async () => {
  failures = { 'pos-orders': new Error('no network') };
  // Moves the clock, flushes, and answers how many requests that made. The splice also empties the
  // record, so each answer covers one pass.
  const tried = async (seconds: number) => {
    time += seconds * SECOND;
    await flush();
    return calls.splice(0).length;
  };
  // The first failure sets a pause of 5 seconds: nothing is sent after 4, and one request goes out
  // at exactly 5. The second failure sets 10 seconds, so 9 is too early and 1 more is enough.
  // After the third the order has failed, and even 60 seconds bring no request.
  expect([await tried(0), await tried(4), await tried(1)]).toEqual([1, 0, 1]);
  // The steps were held back, not tried, so their attempts stay at 0 while the order's count
  // grows.
  expect((await left()).map(([, retries]) => retries)).toEqual([2, 0, 0, 0]);
  expect([await tried(9), await tried(1), await tried(60)]).toEqual([0, 1, 0]);
  const orderFailed = 'La orden asociada falló al sincronizar';
  expect(await left()).toEqual([
    ['order', 3, 'Failed after 3 retries'],
    ['adjustment', 3, orderFailed],
    ['adjustment', 3, orderFailed],
    ['payment', 3, orderFailed],
  ]);

  failures = {};
  // The order and its three steps had all failed, and resetting only some would leave the others
  // stuck.
  expect(await resetFailedSyncItems(store)).toBe(4);
  await flush();
  expect(await left()).toEqual([]);
});

it('fails what depends on a discount that failed, and sends it once the discount is given up', async () => {
  failures = { 'pos-orders/A1/adjustments': new ApiError(403) };
  // A minute per pass is longer than the pauses of 5 and 10 seconds, so each pass makes a real
  // attempt. The order goes out in the first one.
  for (let pass = 0; pass < 3; pass++) {
    await flush();
    time += 60 * SECOND;
  }
  const gaveUp = 'Failed after 3 retries';
  expect(await left()).toEqual([
    ['adjustment', 3, gaveUp],
    ['adjustment', 3, gaveUp],
    ['payment', 3, 'El descuento asociado falló al sincronizar'],
  ]);

  const [discount, surcharge, payment] = (await store.all()).map(({ id }) => id);
  // With both adjustments gone the payment has nothing left to wait for. It goes out although the
  // adjustments endpoint still fails.
  await discardSyncItems(store, [discount ?? 0, surcharge ?? 0]);
  await resetSyncItems(store, [payment ?? 0]);
  await flush();
  expect(await left()).toEqual([]);
});

it('does not wait for an order that the cashier has discarded', async () => {
  // The first row is the order. Its steps still carry the placeholder for the server's id, which
  // now nothing can fill in, so they fail without a request.
  await discardSyncItems(
    store,
    (await store.all()).slice(0, 1).map(({ id }) => id),
  );
  await flush();
  expect(calls).toEqual([]);
  expect(new Set((await left()).map(([, , error]) => error))).toEqual(
    new Set(['La orden asociada no está en la cola']),
  );
});

it('only completes a payment that has been created', async () => {
  // Creation succeeds and completion fails. The server's payment id is kept in the queued row, so
  // the second flush skips creation and the customer is not charged twice.
  const complete = 'pos-orders/A1/payments/P1/complete';
  failures = { [complete]: new ApiError(502) };
  await flush();
  expect(await left()).toEqual([['payment', 1, null]]);
  calls = [];
  failures = {};
  // Exactly the pause after a first failure, which is enough for the row to be due.
  time += 5 * SECOND;
  await flush();
  expect(calls).toEqual([`POST ${complete}`]);
  expect(await left()).toEqual([]);
});

it('completes a payment that the service has, though its list does not say which one it is', async () => {
  const payment = { paymentMethodId: 'card', amount: '9850.00' };
  // Only the last one fits: the first has another payment method and the second is already
  // completed. The amount comes as the text "9850.00" and must still match 9850.
  payments = [
    { ...payment, id: 'cash', paymentMethodId: 'cash', status: 'PENDING' },
    { ...payment, id: 'done', status: 'COMPLETED' },
    { ...payment, id: 'open', status: 'PENDING' },
  ];
  // The conflict names no payment id, which forces the look into the list.
  failures = {
    'pos-orders/A1/payments': new ApiError(409, { errorCode: 'PAYMENT_DUPLICATE_OFFLINE_ID' }),
  };
  await flush();
  expect(calls.at(-1)).toBe('POST pos-orders/A1/payments/open/complete');
  expect(await left()).toEqual([]);
});

// The last column holds the attempts of the rows left. Empty means the payment was taken as done,
// 1 means a counted failure, and 0 means it stays queued at no cost, as after a lost session. A
// closed order counts as done only with status 409, not with 400.
it.each([
  ['has been closed', new ApiError(409, { errorCode: 'POS_ORDER_CLOSED' }), []],
  ['says so under its older field', new ApiError(409, { code: 'PAYMENT_NOT_PENDING' }), []],
  ['refuses for another reason', new ApiError(409, { errorCode: 'POS_PAYMENT_OVERPAY' }), [1]],
  ['means something else by it', new ApiError(400, { errorCode: 'POS_ORDER_CLOSED' }), [1]],
  ['no longer knows the session', new ApiError(401), [0]],
])(
  'counts a payment as done only when the server has it: the order %s',
  async (_, failure, attempts) => {
    failures = { 'pos-orders/A1/payments': failure };
    await flush();
    expect((await left()).map(([, retries]) => retries)).toEqual(attempts);
  },
);

it('spares the attempts of the others when the line is dead', async () => {
  // Together with the sale queued before the test this makes ten orders. Three requests without an
  // answer end the pass, so seven orders keep all their attempts.
  for (let sale = 0; sale < 9; sale++) await sell(`sale ${sale}`);
  failures = { 'pos-orders': new Error('no network') };
  await flush();
  expect(calls).toHaveLength(3);
});
