/*
 * Checks what the sync queue leaves on the device, not just what it holds in memory. A second
 * store, built anew on the same storage, stands for the app after a restart. The tests share that
 * storage and run in order: the second one works on the two rows that the first one leaves.
 */
import '@/core/session/writeBehindStorage';
import { keyValueStore } from '@/platform/keyValueStore';
import { KeyValueSyncStore } from './keyValueSyncStore';
import type { NewSyncItem } from './syncItem';
import { enqueueSyncItem } from './syncQueue';

// Jest lifts this call above the imports, so the listeners live inside the factory. The extra
// leaveApp exists only in the mock and tells them that the app is no longer active.
jest.mock('@/platform/appState', () => {
  const listeners: ((isActive: boolean) => void)[] = [];
  return {
    appState: { subscribe: (listener: (isActive: boolean) => void) => listeners.push(listener) },
    leaveApp: () => {
      for (const listener of listeners) listener(false);
    },
  };
});
const { leaveApp } = jest.requireMock<{ leaveApp: () => void }>('@/platform/appState');

const order = (offlineId: string): NewSyncItem => ({
  operation: 'CREATE',
  entityType: 'order',
  endpoint: 'pos-orders',
  method: 'POST',
  payload: { offlineId },
  priority: 1,
  maxRetries: 3,
});

/** What a restarted app would find. */
const onDevice = async () =>
  (await new KeyValueSyncStore().all()).map(({ id, payload }) => [id, payload.offlineId]);

beforeEach(() => jest.useFakeTimers());
// Restoring the spies lets the next test count writes from zero on the real storage.
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

it('tells the truth about a sale that the device was too slow to store', async () => {
  const store = new KeyValueSyncStore();
  await enqueueSyncItem(store, order('first'));
  const write = keyValueStore.setItem;
  let finish = () => {};
  // Only the next write is held, until finish is called. Later ones go straight to the device.
  jest.spyOn(keyValueStore, 'setItem').mockImplementationOnce(async (key, text) => {
    await new Promise<void>((resolve) => {
      finish = resolve;
    });
    await write(key, text);
  });

  // The rejection is awaited from the start, since it comes while the timers advance and would
  // otherwise go unhandled.
  const slow = expect(enqueueSyncItem(store, order('slow'))).rejects.toThrow(
    'La venta NO se guardó',
  );
  const next = enqueueSyncItem(store, order('next'));
  await jest.advanceTimersByTimeAsync(20_000);
  await Promise.all([slow, next]);
  // The held write now reaches the device after its sale was reported as not saved. It must not
  // bring that sale back or push out the one queued behind it.
  finish();
  await jest.advanceTimersByTimeAsync(0);

  expect((await store.all()).map(({ payload }) => payload.offlineId)).toEqual(['first', 'next']);
  expect(await onDevice()).toEqual([
    [1, 'first'],
    [2, 'next'],
  ]);
});

it('writes bookkeeping a moment later, or at once when the app is left', async () => {
  const store = new KeyValueSyncStore();
  const ids = async () => (await onDevice()).map(([id]) => id);
  const [first = 0, second = 0] = (await store.all()).map(({ id }) => id);
  const write = jest.spyOn(keyValueStore, 'setItem');

  // Two changes in a row, yet a single write once 250 ms have passed.
  await store.update(first, { retries: 1 });
  await store.remove([first]);
  expect(write).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(250);
  expect(write).toHaveBeenCalledTimes(1);
  expect(await ids()).toEqual([second]);

  await store.remove([second]);
  leaveApp();
  // No time passes here; it only lets the pending promises run. The write must therefore come from
  // leaving the app, not from the delay.
  await jest.advanceTimersByTimeAsync(0);
  expect(await ids()).toEqual([]);
});

it('keeps a queue of any length whole, in records of a limited size', async () => {
  const store = new KeyValueSyncStore();
  const write = jest.spyOn(keyValueStore, 'setItem');
  for (let sale = 0; sale < 130; sale++) await enqueueSyncItem(store, order(`sale ${sale}`));
  const ids = (await store.all()).map(({ id }) => id);
  expect((await onDevice()).map(([id]) => id)).toEqual(ids);
  // However long the queue grows, no single write may reach 15,000 characters. The 130 sales would
  // show a queue kept as one ever-growing text.
  const longest = Math.max(...write.mock.calls.map(([, text]) => text.length));
  expect(longest).toBeLessThan(50 * 300);

  // Removes 70 rows and leaves 60, with the first survivor changed beforehand. Both changes must
  // be on the device after one flush, with no row lost or out of order.
  const [first, last] = [ids.slice(0, 70), ids.slice(70)];
  await store.update(last[0] ?? 0, { retries: 2 });
  await store.remove(first);
  await store.flush();
  expect((await onDevice()).map(([id]) => id)).toEqual(last);
  expect((await new KeyValueSyncStore().all())[0]).toMatchObject({ retries: 2 });
});
