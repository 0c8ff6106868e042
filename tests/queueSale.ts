import { SAMPLE_TILL } from '#demo/seed/tills';
import { enqueueOfflineSale } from '@/domain/sales/offline-queue/storage/saleWrites';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';

/** A paid sale that the service doesn't have yet, and refuses for now. */
export const queueSale = (
  offlineId: string,
  { sessionId = SAMPLE_TILL, isCash = true, amount = 9350, tip = 500 } = {},
) =>
  enqueueOfflineSale(getSyncStore(), {
    createDto: {
      sessionId,
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId,
      items: [],
    },
    offlineId,
    discount: null,
    paymentMethodId: isCash ? 'cash' : 'card',
    isCash,
    amount,
    tip,
  });
