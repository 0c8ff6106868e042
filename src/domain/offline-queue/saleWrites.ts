/*
 * Turns a finished checkout into the POST requests that the sync queue sends later: the order,
 * then its adjustments, then its payments. Each exported function hands its whole list to
 * `enqueueSyncItem` in one call, so a sale is queued entirely or not at all. The steps refer to
 * each other by ids derived from the order's `offlineId`. As long as the order has no server id,
 * their endpoints carry `ORDER_ID_TOKEN` instead.
 */
import type { CartDiscount } from '@/domain/cart/types';
import { derivePaymentOfflineId } from '@/domain/offline-ids/offlineIds';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { MAX_RETRIES, type NewSyncItem, ORDER_ID_TOKEN, type SyncPayload } from './syncItem';
import { enqueueSyncItem } from './syncQueue';
import type { SyncStore } from './syncStore';

type OrderInput = {
  createDto: CreatePosOrderDto;
  /** The cart's commit id. */
  offlineId: string;
  discount: CartDiscount | null;
  /** The server's id of an order that was created before the network went away. */
  orderId?: string;
};

type PaymentInput = {
  paymentMethodId: string;
  amount: number;
  tip?: number;
  /** The id of an attempt made with network, whose answer may have been lost. */
  paymentOfflineId?: string;
};

type SaleInput = OrderInput & PaymentInput & { surcharge?: number };

/**
 * Each `lineId` must be unique within the sale: it goes into the payment's derived id, and two
 * payments with the same id would count as one write.
 */
type SplitInput = OrderInput & { payments: (PaymentInput & { lineId: string })[] };

export const enqueueOfflineSale = (store: SyncStore, sale: SaleInput) =>
  enqueueSyncItem(store, [
    ...orderWrites(sale),
    ...(sale.surcharge ? [surchargeWrite(sale, sale.surcharge)] : []),
    paymentWrite(sale, sale, 'pay'),
  ]);

export const enqueueOfflineOpenTab = (store: SyncStore, tab: OrderInput) =>
  enqueueSyncItem(store, orderWrites(tab));

export const enqueueOfflineSplit = (store: SyncStore, split: SplitInput) =>
  enqueueSyncItem(store, [
    ...orderWrites(split),
    ...split.payments.map((payment) => paymentWrite(split, payment, `pay-${payment.lineId}`)),
  ]);

/**
 * An order that the server has already is not created again. With an `orderId` and no discount the
 * list is empty.
 */
function orderWrites(order: OrderInput): NewSyncItem[] {
  const { createDto, discount, orderId } = order;
  return [
    ...(orderId ? [] : [write('order', 1, 'pos-orders', createDto)]),
    ...(discount ? [discountWrite(order, discount)] : []),
  ];
}

const discountWrite = (order: OrderInput, { mode, value, reason }: CartDiscount) =>
  stepWrite('adjustment', 2, order, 'adjustments', {
    type: 'DISCOUNT',
    mode,
    value,
    ...(reason && { reason }),
    offlineId: discountId(order),
  });

const surchargeWrite = (order: OrderInput, value: number) =>
  stepWrite('adjustment', 2, order, 'adjustments', {
    type: 'SURCHARGE',
    mode: 'FIXED',
    value,
    reason: 'PAYMENT_SURCHARGE',
    offlineId: derivePaymentOfflineId(order.offlineId, 'surcharge'),
  });

/**
 * A given `paymentOfflineId` wins over the derived one, so that the server can recognise the
 * earlier attempt. With a discount, the payment also names that step as one to wait for.
 */
const paymentWrite = (
  order: OrderInput,
  { paymentMethodId, amount, tip, paymentOfflineId }: PaymentInput,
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

/**
 * Serves as the discount's own id and as the payment's reference to it, so both must come from
 * here.
 */
const discountId = ({ offlineId }: OrderInput) => derivePaymentOfflineId(offlineId, 'adj');

/**
 * For the path `payments`, the order id `a1` gives `pos-orders/a1/payments`; without one the token
 * stays in the endpoint and `__orderOfflineId` tells which queued order to wait for.
 */
const stepWrite = (
  entityType: NewSyncItem['entityType'],
  priority: number,
  { offlineId, orderId }: OrderInput,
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
