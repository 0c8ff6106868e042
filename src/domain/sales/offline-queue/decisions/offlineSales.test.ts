/*
 * Checks how queued sales become a sorted list, that a discarded one can be taken back, and when
 * the shared list is read again. The first test hands its records straight to `listOfflineSales`.
 * The other two go through one store registered for the whole module, so what one leaves in the
 * queue or the list is there for the next.
 */
import '@/core/device/writeBehindStorage';
import { appState } from '@/platform/appState';
import { KeyValueSyncStore } from '../storage/keyValueSyncStore';
import { FRESH, type QueuedSale, UNDECIDED } from '../storage/queuedSale';
import { setSyncStore } from '../storage/syncStore';
import { listOfflineSales } from './offlineSales';
import {
  discardOfflineSale,
  getOfflineSales,
  refreshOfflineSales,
  restoreOfflineSale,
  subscribeToOfflineSales,
} from './offlineSalesList';

const pay = (amount: number) => ({ offlineId: `${amount}`, paymentMethodId: 'cash', amount });

const sale = (id: string, changes: Partial<QueuedSale> = {}): QueuedSale => ({
  ...FRESH,
  id,
  createdAt: '2026-03-07T21:00:00.000Z',
  orderId: 'A1',
  adjustments: [],
  payments: [pay(4500.5), pay(1000)],
  ...changes,
});

const order: QueuedSale['order'] = {
  offlineId: 'older',
  sessionId: 'till',
  waiterId: 'ana',
  channel: 'POS',
  diningMode: 'DINE_IN',
  items: [{ productId: 'soup', quantity: 1, unitPrice: '5500.50' }],
};

const store = new KeyValueSyncStore();
setSyncStore(store);

it('shows what the server still has to get of each sale, failed ones first', () => {
  const shown = listOfflineSales([
    sale('old', { ...UNDECIDED, error: 'La orden ya está cerrada' }),
    sale('older', { order }),
    sale('newest', { createdAt: '2026-03-07T21:00:01.000Z', payments: [] }),
  ]);
  // "old" leads because it failed, though "newest" was created a second later. "older" comes to
  // 4500.5 + 1000 = 5500.5, and its order counts as sent because it has an `orderId`, while its
  // one line is still counted.
  expect(shown).toMatchObject([
    { key: 'old', status: 'failed', error: 'La orden ya está cerrada' },
    { key: 'newest', status: 'pending', total: 0 },
    { key: 'older', total: 5500.5, itemCount: 1, parts: { order: false, payments: 2 } },
  ]);
});

it('takes back a discarded sale', async () => {
  await store.enqueue(sale('A'));
  const [shown] = listOfflineSales(await store.all());
  const discarded = shown && (await discardOfflineSale(shown));
  expect(getOfflineSales()).toEqual([]);
  if (discarded) await restoreOfflineSale(discarded);
  expect(getOfflineSales()).toEqual([shown]);
  // Takes the restored sale out again, so that the next test starts with an empty list.
  await store.change('A', () => null);
  await refreshOfflineSales();
});

it('is read anew every few seconds while a screen shows it and the app is in front', async () => {
  jest.useFakeTimers();
  const isActive = jest.spyOn(appState, 'isActive').mockReturnValue(false);
  const redraw = jest.fn();
  const stop = [subscribeToOfflineSales(redraw), subscribeToOfflineSales(() => {})];
  await jest.advanceTimersByTimeAsync(0);
  // Two subscribers share one timer: only the first starts it.
  expect(jest.getTimerCount()).toBe(1);

  await store.enqueue(sale('new'));
  await jest.advanceTimersByTimeAsync(8000);
  // The turns at 4 and 8 seconds pass without a read while the app is in the background.
  expect(redraw).not.toHaveBeenCalled();
  isActive.mockReturnValue(true);
  await jest.advanceTimersByTimeAsync(8000);
  // Two more turns read the queue, but the second finds the same list and tells nobody.
  expect(redraw).toHaveBeenCalledTimes(1);
  expect(getOfflineSales()).toMatchObject([{ key: 'new' }]);
  // Another screen doesn't open with the figures of some seconds ago.
  await store.enqueue(sale('newer'));
  stop.push(subscribeToOfflineSales(() => {}));
  await jest.advanceTimersByTimeAsync(0);
  expect(getOfflineSales()).toHaveLength(2);

  for (const unsubscribe of stop) unsubscribe();
  // The timer goes only with the last subscriber.
  expect(jest.getTimerCount()).toBe(0);
  jest.useRealTimers();
});
