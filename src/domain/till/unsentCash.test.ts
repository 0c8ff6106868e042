/*
 * Follows one queued sale with mixed payments and checks how much of its cash counts for a drawer
 * at each stage. The sale is queued, handed to a colleague, then sent to a server that refuses the
 * card. The steps share one store and build on each other, so their order matters.
 */
import '@/core/device/writeBehindStorage';
import { takenOver } from '@/domain/sales/offline-queue/decisions/waysOn';
import { sendSale } from '@/domain/sales/offline-queue/sending/sendSale';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { enqueueOfflineSplit } from '@/domain/sales/offline-queue/storage/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import { readUnsentCash } from './unsentCash';

it('knows what the server has of a sale whose card payment is refused', async () => {
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  await enqueueOfflineSplit(store, {
    createDto: {
      sessionId: 'till',
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId: 'lunch',
      items: [],
    },
    offlineId: 'lunch',
    discount: null,
    received: null,
    payments: [
      { lineId: 'voucher', paymentMethodId: 'voucher', amount: 700 },
      { lineId: 'a', paymentMethodId: 'cash', amount: 5000, tip: 500, isCash: true },
      { lineId: 'b', paymentMethodId: 'card', amount: 3000 },
    ],
  });
  // The cash of 5000 and its tip of 500; the voucher's 700 and the card's 3000 are left out.
  expect(await readUnsentCash('till')).toBe(5500);
  // A colleague who takes a sale over has its money in their own drawer.
  await store.change('lunch', takenOver({ id: 'eva', name: 'Eva' }, 'till of Eva'));
  expect(await readUnsentCash('till')).toBe(0);
  expect(await readUnsentCash('till of Eva')).toBe(5500);

  const [sale] = await store.all();
  if (!sale) throw new Error('The sale is not in the queue.');
  const request = async (_path: string, _method: string, body?: unknown) => {
    if (Object.values(Object(body)).includes('card')) throw new Error('refused');
    return { id: 'L1' };
  };
  await expect(sendSale(store, request, sale)).rejects.toThrow('refused');
  // The sale as a whole has failed, but the server already has its cash, so none of it is unsent
  // any more.
  expect(await readUnsentCash('till of Eva')).toBe(0);
  await store.change('lunch', () => null);
});
