import type { CartDiscount } from '@/domain/cart/types';
import { derivePaymentOfflineId } from '@/domain/offline-ids/offlineIds';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { MAX_RETRIES, type NewSyncItem, ORDER_ID_TOKEN, type SyncPayload } from './syncItem';
import { enqueueSyncItem } from './syncQueue';
import type { SyncStore } from './syncStore';

type OfflineOrder = {
  createDto: CreatePosOrderDto;
  /** The cart's commit id. */
  offlineId: string;
  discount: CartDiscount | null;
  /** The server's id of an order that was created before the network went away. */
  orderId?: string;
};

type OfflinePayment = {
  paymentMethodId: string;
  amount: number;
  tip?: number;
  /** The id of an attempt made with network, whose answer may have been lost. */
  paymentOfflineId?: string;
};

type OfflineSale = OfflineOrder & OfflinePayment & { surcharge?: number };

type OfflineSplit = OfflineOrder & { payments: (OfflinePayment & { lineId: string })[] };

export const enqueueOfflineSale = (store: SyncStore, sale: OfflineSale) =>
  enqueueSyncItem(store, [
    ...orderWrites(sale),
    ...(sale.surcharge ? [surchargeWrite(sale, sale.surcharge)] : []),
    paymentWrite(sale, sale, 'pay'),
  ]);

export const enqueueOfflineOpenTab = (store: SyncStore, tab: OfflineOrder) =>
  enqueueSyncItem(store, orderWrites(tab));

export const enqueueOfflineSplit = (store: SyncStore, split: OfflineSplit) =>
  enqueueSyncItem(store, [
    ...orderWrites(split),
    ...split.payments.map((payment) => paymentWrite(split, payment, `pay-${payment.lineId}`)),
  ]);

function orderWrites(order: OfflineOrder): NewSyncItem[] {
  const { createDto, discount, orderId } = order;
  return [
    ...(orderId ? [] : [write('order', 1, 'pos-orders', createDto)]),
    ...(discount ? [discountWrite(order, discount)] : []),
  ];
}

const discountWrite = (order: OfflineOrder, { mode, value, reason }: CartDiscount) =>
  stepWrite('adjustment', 2, order, 'adjustments', {
    type: 'DISCOUNT',
    mode,
    value,
    ...(reason && { reason }),
    offlineId: discountId(order),
  });

const surchargeWrite = (order: OfflineOrder, value: number) =>
  stepWrite('adjustment', 2, order, 'adjustments', {
    type: 'SURCHARGE',
    mode: 'FIXED',
    value,
    reason: 'PAYMENT_SURCHARGE',
    offlineId: derivePaymentOfflineId(order.offlineId, 'surcharge'),
  });

const paymentWrite = (
  order: OfflineOrder,
  { paymentMethodId, amount, tip, paymentOfflineId }: OfflinePayment,
  suffix: string,
) =>
  stepWrite('payment', 3, order, 'payments', {
    paymentMethodId,
    amount,
    ...(tip && { tip }),
    offlineId: paymentOfflineId ?? derivePaymentOfflineId(order.offlineId, suffix),
    __completeAfter: true,
    ...(order.discount && { __afterOfflineId: discountId(order) }),
  });

const discountId = ({ offlineId }: OfflineOrder) => derivePaymentOfflineId(offlineId, 'adj');

const stepWrite = (
  entityType: NewSyncItem['entityType'],
  priority: number,
  { offlineId, orderId }: OfflineOrder,
  path: string,
  payload: SyncPayload,
) =>
  write(entityType, priority, `pos-orders/${orderId ?? ORDER_ID_TOKEN}/${path}`, {
    ...payload,
    ...(!orderId && { __orderOfflineId: offlineId }),
  });

const write = (
  entityType: NewSyncItem['entityType'],
  priority: number,
  endpoint: string,
  payload: SyncPayload,
): NewSyncItem => ({
  operation: 'CREATE',
  entityType,
  endpoint,
  method: 'POST',
  payload,
  priority,
  maxRetries: MAX_RETRIES,
});
