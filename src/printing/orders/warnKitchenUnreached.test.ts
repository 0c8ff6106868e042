/*
 * Checks when the warning that an order missed the kitchen is followed by the news that it
 * arrived. Two open tabs wait in a real offline queue, and the toast adapter collects the titles
 * in the order shown.
 */
import '@/core/device/writeBehindStorage';
import { setToastAdapter } from '@/core/notices/addToast';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/keyValueSyncStore';
import { refreshOfflineSales } from '@/domain/sales/offline-queue/offlineSalesList';
import { enqueueOfflineOpenTab } from '@/domain/sales/offline-queue/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/syncStore';
import { warnKitchenUnreached } from './warnKitchenUnreached';

it('tells that lunch has reached the kitchen though breakfast waits for its menu', async () => {
  const titles: string[] = [];
  // `push` returns the new length, which serves as a distinct id for each toast.
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  for (const offlineId of ['breakfast', 'lunch']) {
    await enqueueOfflineOpenTab(store, {
      createDto: {
        sessionId: 'till',
        waiterId: 'ana',
        channel: 'POS',
        diningMode: 'DINE_IN',
        offlineId,
        items: [],
      },
      offlineId,
      discount: null,
    });
  }
  await warnKitchenUnreached(true);
  // Breakfast now has an error, but lunch still waits without one, so the watcher stays quiet and
  // the count remains 1.
  await store.change('breakfast', (sale) => ({ ...sale, error: 'fuera de la carta' }));
  await refreshOfflineSales();
  expect(titles).toHaveLength(1);
  // Null takes lunch off the queue. One unsent order is left of the two seen, so something arrived
  // and the second notice is due.
  await store.change('lunch', () => null);
  await refreshOfflineSales();
  expect(titles).toEqual([
    'La comanda no llegó a la cocina',
    'La comanda ya está en la pantalla de cocina',
  ]);
});
