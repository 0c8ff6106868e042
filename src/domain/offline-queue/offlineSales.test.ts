/*
 * Checks how queued writes are grouped into sales, and how the shared list of them is refreshed.
 * The second test uses fake timers and a store of its own, and switches the app between background
 * and foreground.
 */
import '@/core/session/writeBehindStorage';
import { appState } from '@/platform/appState';
import { KeyValueSyncStore } from './keyValueSyncStore';
import { groupOfflineSales } from './offlineSales';
import { getOfflineSales, subscribeToOfflineSales } from './offlineSalesList';
import type { SyncItem } from './syncItem';
import { enqueueSyncItem } from './syncQueue';
import { setSyncStore } from './syncStore';

const item = (id: number, changes: Partial<SyncItem>): SyncItem => ({
  id,
  operation: 'CREATE',
  entityType: 'payment',
  endpoint: 'pos-orders/A1/payments',
  method: 'POST',
  payload: {},
  priority: 3,
  maxRetries: 3,
  retries: 0,
  nextRetryAt: null,
  createdAt: '2026-03-07T21:00:00.000Z',
  lastAttemptAt: null,
  error: null,
  ...changes,
});

it('shows what is left of a sale whose order has been sent, write by write', () => {
  const later = '2026-03-07T21:00:01.000Z';
  // Without any offline id the second item gets a key from its own id, and its textual amount
  // counts as 0. The failed sale leads although it is not the newest.
  const cards = groupOfflineSales([
    item(1, { payload: { offlineId: 'pay', amount: 4500.5 } }),
    item(2, { payload: { amount: 'lots' }, createdAt: later }),
    item(3, { payload: { offlineId: 'old' }, retries: 3, error: 'Failed after 3 retries' }),
  ]);
  expect(cards).toMatchObject([
    { key: 'old', status: 'failed', error: 'Failed after 3 retries' },
    { key: 'solo-2', status: 'pending', total: 0 },
    { key: 'pay', total: 4500.5, itemCount: 0, parts: { order: false, payments: 1 } },
  ]);
});

it('is read anew every few seconds while a screen shows it and the app is in front', async () => {
  jest.useFakeTimers();
  const isActive = jest.spyOn(appState, 'isActive').mockReturnValue(false);
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  const redraw = jest.fn();
  const stop = [subscribeToOfflineSales(redraw), subscribeToOfflineSales(() => {})];
  // Lets the first refresh finish; an empty queue does not change the list, so nothing is redrawn.
  await jest.advanceTimersByTimeAsync(0);
  // Two subscribers share one timer.
  expect(jest.getTimerCount()).toBe(1);

  await enqueueSyncItem(store, item(0, { payload: { offlineId: 'new' } }));
  // Two turns of 4000 ms pass, both skipped in the background.
  await jest.advanceTimersByTimeAsync(8000);
  expect(redraw).not.toHaveBeenCalled();
  isActive.mockReturnValue(true);
  await jest.advanceTimersByTimeAsync(8000);
  // Two more turns, but the second finds the same items in the same state and redraws nothing.
  expect(redraw).toHaveBeenCalledTimes(1);
  expect(getOfflineSales()).toMatchObject([{ key: 'new' }]);

  for (const unsubscribe of stop) unsubscribe();
  expect(jest.getTimerCount()).toBe(0);
  jest.useRealTimers();
});
