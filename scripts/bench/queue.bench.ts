/*
 * Times how long it takes to fill the offline queue with sales and to send them all, for a long
 * queue against short ones. Both sides put through 500 writes, once as a single queue and once as
 * ten queues of 50, so a ratio above 1 is the price of the queue's length. They share one store
 * and one counter, so each flush has to be over before the next filling begins.
 */
import '@/core/device/writeBehindStorage';
import { flushSyncQueue } from '@/domain/sales/offline-queue/sending/flushSyncQueue';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/storage/keyValueSyncStore';
import { enqueueOfflineSplit } from '@/domain/sales/offline-queue/storage/saleWrites';

/**
 * One order, one discount and three payments. It must follow what sell enqueues, since
 * fillAndEmpty divides by it: 50 writes are 10 sales, 500 are 100.
 */
const WRITES_PER_SALE = 5;

const store = new KeyValueSyncStore();
/**
 * Counts on through all rounds, for sales and for server answers alike, so that no id comes twice
 * in the shared store.
 */
let lastId = 0;

const request = async () => ({ id: `server-${lastId++}` });

/** An order, a discount and three payments. */
const sell = (offlineId: string) =>
  enqueueOfflineSplit(store, {
    createDto: {
      sessionId: '5b0c0f0e-0000-4000-8000-000000000001',
      waiterId: '5b0c0f0e-0000-4000-8000-000000000002',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId,
      items: Array.from({ length: 4 }, (_, line) => ({
        productId: `5b0c0f0e-0000-4000-8000-00000000010${line}`,
        quantity: 2,
        unitPrice: '8990.00',
      })),
    },
    offlineId,
    discount: { mode: 'PERCENT', value: 10, reason: 'Cliente frecuente' },
    payments: ['a', 'b', 'c'].map((lineId) => ({ lineId, paymentMethodId: 'cash', amount: 4990 })),
  });

/** Sells until the queue has its length, and sends everything. */
async function fillAndEmpty(writes: number) {
  // A number that isn't a multiple of five is rounded up: 52 writes would make 11 sales, thus 55
  // writes.
  for (let sale = 0; sale < writes / WRITES_PER_SALE; sale++) await sell(`sale-${lastId++}`);
  await flushSyncQueue({ store, request, getTenantId: () => 'tenant' });
}

/** A sale may cost no more because others wait before it. */
export const benches: {
  name: string;
  run(): Promise<void>;
  baseline(): Promise<void>;
  limit: number;
}[] = [
  {
    name: 'a sale in a queue of 500 writes, against one in a queue of 50',
    run: () => fillAndEmpty(500),
    async baseline() {
      // Ten times 50 must equal the 500 of run, or the ratio would compare different amounts of
      // work.
      for (let queue = 0; queue < 10; queue++) await fillAndEmpty(50);
    },
    limit: 1.5,
  },
];
