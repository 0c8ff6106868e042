/*
 * Drives KeyValueSyncStore against the app's key-value storage and checks both what callers are
 * told and what is left on the device. A second instance plays a restarted app or another window,
 * because instances share the device but not their memory. Every test starts with empty storage,
 * but the list of keys already reported to the user lives in a module and outlasts each test. A
 * test that counts notices therefore needs damaged keys that no earlier test has used.
 */
import '@/core/device/writeBehindStorage';
import { setToastAdapter } from '@/core/notices/addToast';
import { keyValueStore } from '@/platform/keyValueStore';
import { KeyValueSyncStore } from './keyValueSyncStore';
import { FRESH } from './queuedSale';
import { enqueueOfflineOpenTab } from './saleWrites';

const QUEUE = '@kova/sync-queue';

const sell = (store: KeyValueSyncStore, offlineId: string) =>
  enqueueOfflineOpenTab(store, {
    offlineId,
    discount: null,
    createDto: {
      sessionId: 'till',
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId,
      items: [],
    },
  });

/**
 * Sorted by creation time; sales with equal times keep the order in which the store holds them.
 */
const idsIn = async (store: KeyValueSyncStore) => (await store.all()).map(({ id }) => id);

/** What a restarted app would find. */
const onDevice = () => idsIn(new KeyValueSyncStore());

const notices = jest.fn();
setToastAdapter({ add: notices });

/** Holds the next write of this kind back until the answer is called. */
function delayNext(method: 'setItem' | 'multiSet') {
  const write = keyValueStore[method] as (...given: unknown[]) => Promise<void>;
  let finish = () => {};
  // Only the next call is held; later ones go straight through, so another sale can be stored
  // meanwhile.
  jest.spyOn(keyValueStore, method).mockImplementationOnce(async (...given: unknown[]) => {
    await new Promise<void>((resolve) => {
      finish = resolve;
    });
    await write(...given);
  });
  // The wrapper looks up finish when it is called. Returning finish itself would hand out the
  // empty function, since the real one exists only once the write has begun.
  return () => finish();
}

beforeEach(async () => {
  await keyValueStore.multiRemove(await keyValueStore.getAllKeys());
  notices.mockClear();
});
// This also puts isShared back, and without real timers a later test could wait forever.
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

it('tells the truth about a sale that the device was too slow to store', async () => {
  jest.useFakeTimers();
  const store = new KeyValueSyncStore();
  await sell(store, 'first');
  const finish = delayNext('setItem');
  // The expectation is attached before the clock moves, so the rejection finds a handler.
  const slow = expect(sell(store, 'slow')).rejects.toThrow('La venta NO se guardó');
  const next = sell(store, 'next');
  // Exactly the store's limit for one operation: the slow sale fails, its signal is aborted, and
  // the lock passes to the next one.
  await jest.advanceTimersByTimeAsync(20_000);
  await Promise.all([slow, next]);
  // The late write now lands after all. Its signal is aborted, so the store queues a removal of
  // that record; advancing by 0 lets it run.
  finish();
  await jest.advanceTimersByTimeAsync(0);
  expect(await idsIn(store)).toEqual(['first', 'next']);
  expect(await onDevice()).toEqual(['first', 'next']);
});

it('lets two windows sell, send and discard side by side', async () => {
  jest.replaceProperty(keyValueStore, 'isShared', true);
  const told = jest.fn();
  const [here, there] = [new KeyValueSyncStore(), new KeyValueSyncStore(told)];
  // This window has now read an empty device. Later it knows B, which it sold itself, so A alone
  // is new to it and it is told once.
  await idsIn(there);
  await sell(here, 'A');
  await sell(there, 'B');
  told.mockClear();
  expect(await idsIn(there)).toEqual(['A', 'B']);
  expect(told).toHaveBeenCalledTimes(1);

  await here.change('B', () => null);
  // The window still has B in memory, but on a shared device it reads the record first, finds
  // none, and doesn't write the sale back.
  expect(await there.change('B', (sale) => ({ ...sale, retries: 1 }))).toBeNull();
  expect(await onDevice()).toEqual(['A']);
});

describe('a damaged record', () => {
  it('is put aside, and costs no other sale', async () => {
    const store = new KeyValueSyncStore();
    for (const sale of ['A', 'B', 'C']) await sell(store, sale);
    const text = (await keyValueStore.getItem(`${QUEUE}/sale/B`)) ?? '';
    // Without its end the text is no JSON, which marks it as torn rather than as another
    // version's.
    await keyValueStore.setItem(`${QUEUE}/sale/B`, text.slice(0, -9));
    expect(await onDevice()).toEqual(['A', 'C']);
    // The first reading moved the record to a key that readings skip, so the second finds nothing
    // to report.
    expect(await onDevice()).toEqual(['A', 'C']);
    expect(notices).toHaveBeenCalledTimes(1);
    const copy = (await keyValueStore.getAllKeys()).find((key) => key.includes('unreadable'));
    expect(await keyValueStore.getItem(copy ?? '')).toBe(text.slice(0, -9));
  });

  it('is told of once, even when the device has no room for the copy', async () => {
    // A shared device is read anew each time; otherwise the second and third rounds would be
    // answered from memory.
    jest.replaceProperty(keyValueStore, 'isShared', true);
    await keyValueStore.setItem(`${QUEUE}/sale/full`, '{"id":"fu');
    jest.spyOn(keyValueStore, 'multiSet').mockRejectedValue(new Error('disk full'));
    const store = new KeyValueSyncStore();
    for (let reading = 0; reading < 3; reading++) expect(await idsIn(store)).toEqual([]);
    expect(notices).toHaveBeenCalledTimes(1);
  });

  it('does not take a newer sale with it when the copy takes long', async () => {
    jest.useFakeTimers();
    await keyValueStore.setItem(`${QUEUE}/sale/A`, '{"id":"A');
    const store = new KeyValueSyncStore();
    const finish = delayNext('multiSet');
    const slow = expect(store.all()).rejects.toThrow('no respondió');
    await jest.advanceTimersByTimeAsync(20_000);
    await slow;
    // The new sale overwrites the torn record under the same key. When the copy is finally
    // written, the aborted signal keeps the store from removing that key, and A with it.
    await sell(store, 'A');
    finish();
    await jest.advanceTimersByTimeAsync(0);
    expect(await onDevice()).toEqual(['A']);
  });
});

it('reads a sale of another version, which knew less of it or more', async () => {
  const payment = { offlineId: 'pay', paymentMethodId: 'cash', amount: 9850, tip: null };
  const sale = {
    ...{ id: 'A', tenantId: null, createdAt: '2026-03-07T21:00:00.000Z', retries: 3 },
    ...{ nextRetryAt: null, postponedAt: null, error: 'Rechazada', adjustments: [] },
    ...{ payments: [payment], obstacle: 'the weather', shown: { lines: 3 }, colour: 'red' },
  };
  await keyValueStore.setItem(`${QUEUE}/sale/A`, JSON.stringify(sale));
  const [read] = await new KeyValueSyncStore().all();
  expect(read).toMatchObject({ id: 'A', payments: [{ amount: 9850 }], colour: 'red' });
  // The record has no needsDecision, but its 3 retries reach MAX_RETRIES, so reading adds it.
  expect(read?.needsDecision).toBe(true);
  // An unknown obstacle and a malformed shown are dropped alone, without making the sale
  // unreadable.
  expect(read?.obstacle).toBeUndefined();
  expect(read?.shown).toBeUndefined();
  expect(notices).not.toHaveBeenCalled();
  // Once people have decided, it goes out by itself, also after a restart.
  await new KeyValueSyncStore().change('A', (sale) => ({ ...sale, ...FRESH }));
  // FRESH also sets retries to 0; with 3 left on the device, reading would ask for a decision
  // again.
  expect((await new KeyValueSyncStore().find('A'))?.needsDecision).toBeUndefined();
});

it('leaves a sale that only a newer version can read to that one', async () => {
  const key = `${QUEUE}/sale/new`;
  // Whole JSON, but without required fields such as createdAt: unreadable here, yet not torn, so
  // it stays in place.
  const text = JSON.stringify({ id: 'new', paid: { cash: '9850' } });
  await keyValueStore.setItem(key, text);
  const store = new KeyValueSyncStore();
  expect([await idsIn(store), await onDevice()]).toEqual([[], []]);
  // Its cart is still there, because the app was closed before that was emptied.
  await sell(store, 'new');
  expect(await keyValueStore.getItem(key)).toBe(text);
  expect(notices).toHaveBeenCalledTimes(1);

  // As an open tab, whose guests pay here, right after the start.
  await keyValueStore.setItem(key, JSON.stringify({ id: 'new', payments: [] }));
  await sell(store, 'known');
  // Serves only as a complete sale to copy. Under the id "new" it brings a payment while the
  // stored record has an empty list, so it may replace that record.
  const known = await store.find('known');
  const payments = [{ offlineId: 'pay', paymentMethodId: 'cash', amount: 9850 }];
  if (known) await new KeyValueSyncStore().enqueue({ ...known, id: 'new', payments });
  expect(await new KeyValueSyncStore().find('new')).toMatchObject({ payments });
});

it('takes over a list of requests, even when its newest part is torn', async () => {
  const createdAt = '2026-03-07T21:00:00.000Z';
  const write = { createdAt, retries: 0, error: null, tenantId: 'boldo' };
  const order = { offlineId: 'A', sessionId: 'till', locationId: 'centro', items: [] };
  const payment = {
    offlineId: 'pay',
    amount: 9850,
    paymentMethodId: 'card',
    __completeAfter: true,
  };
  const page = [
    { ...write, entityType: 'order', endpoint: 'pos-orders', payload: order },
    {
      ...write,
      entityType: 'payment',
      endpoint: 'pos-orders/{orderId}/payments',
      payload: { ...payment, __orderOfflineId: 'A', __afterOfflineId: 'adj' },
    },
    {
      ...write,
      entityType: 'payment',
      endpoint: 'pos-orders/B1/payments',
      payload: { ...payment, __paymentServerId: 'P1' },
      retries: 3,
      error: 'Failed after 3 retries',
    },
  ];
  // The last request names neither an endpoint nor a sale, so the page counts as damaged although
  // its other three are taken over.
  const items = [...page, { ...write, entityType: 'payment', payload: { amount: 4000 } }];
  await keyValueStore.setItem(`${QUEUE}/${createdAt}-1`, JSON.stringify({ seq: 3, items }));
  await keyValueStore.setItem(QUEUE, '{"seq":4,"items":[{"id":4,"opera');

  const { __completeAfter, ...body } = payment;
  // The order and its payment become one sale; the lone payment becomes B1, named after its
  // endpoint, and its 3 retries call for a decision.
  const sales = [
    { id: 'A', tenantId: 'boldo', branchId: 'centro', order, payments: [body], retries: 0 },
    { id: 'B1', orderId: 'B1', payments: [{ ...body, paymentId: 'P1' }], needsDecision: true },
  ];
  expect(await new KeyValueSyncStore().all()).toMatchObject(sales);
  // The app was closed before the list was gone, and the sale has gone on since.
  await new KeyValueSyncStore().change('A', (sale) => ({ ...sale, orderId: '#A' }));
  // A and B1 have records by now, so the list adds nothing and the "#A" survives.
  await keyValueStore.setItem(`${QUEUE}/${createdAt}-1`, JSON.stringify({ seq: 3, items: page }));
  expect(await new KeyValueSyncStore().all()).toMatchObject([{ orderId: '#A' }, { id: 'B1' }]);
  expect(notices).toHaveBeenCalledTimes(1);
  // Also of the list that tells most of what it held.
  const keys = await keyValueStore.getAllKeys();
  // One copy is of the page with the unusable request, the other of the torn list; both were
  // reported in a single notice.
  expect(keys.filter((key) => key.includes('unreadable'))).toHaveLength(2);
});
