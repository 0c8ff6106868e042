/*
 * Turns a sale, an open tab or a split bill into one queue entry and hands it to the store. The
 * exported functions differ in the payments and surcharge that they pass to the shared enqueue,
 * which adds the adjustments and the blank retry state. The ids of adjustments come from the
 * cart's commit id and a suffix of their own, and so do those of payments that bring none.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import type { CartDiscount } from '../cart/types';
import { derivePaymentOfflineId } from '../offline-ids/offlineIds';
import { FRESH, type QueuedAdjustment, type QueuedPayment, type ReplacedOrder } from './queuedSale';
import type { SyncStore } from './syncStore';

type OrderInput = {
  createDto: CreatePosOrderDto;
  /** The cart's commit id. */
  offlineId: string;
  discount: CartDiscount | null;
  /** The server's id of an order that was created before the network went away. */
  orderId?: string;
  /** What the cart was sent as before it changed. */
  replaced?: readonly ReplacedOrder[];
  /** Takes the place of a tender whose surcharge that order bears. */
  plainMethodId?: string;
};

type PaymentInput = {
  paymentMethodId: string;
  amount: number;
  tip?: number;
  /** The id of an attempt made with network, whose answer may have been lost. */
  paymentOfflineId?: string;
  /** An attempt by another tender. */
  insteadOf?: QueuedPayment['insteadOf'];
};

type SaleInput = OrderInput & PaymentInput & { surcharge?: number };

type SplitInput = OrderInput & { payments: (PaymentInput & { lineId: string })[] };

export const enqueueOfflineSale = (store: SyncStore, sale: SaleInput) =>
  enqueue(store, sale, [paymentOf(sale, sale, 'pay')], sale.surcharge);

export const enqueueOfflineOpenTab = (store: SyncStore, tab: OrderInput) => enqueue(store, tab, []);

/**
 * The line id in the suffix keeps two payments by the same tender apart: lines a and b derive
 * their ids from pay-a and pay-b. So a split must not use a line id twice.
 */
export const enqueueOfflineSplit = (store: SyncStore, split: SplitInput) =>
  enqueue(
    store,
    split,
    split.payments.map((payment) => paymentOf(split, payment, `pay-${payment.lineId}`)),
  );

/**
 * The branch named by the order wins over the one that is active now. A surcharge of 0 adds no
 * adjustment; where there are both, the discount stands first.
 */
function enqueue(store: SyncStore, order: OrderInput, payments: QueuedPayment[], surcharge = 0) {
  const { createDto, offlineId, discount, orderId, replaced, plainMethodId } = order;
  const { user, activeBranchId } = useCurrentUserStore.getState();
  return store.enqueue({
    id: offlineId,
    tenantId: user?.tenantId,
    branchId: createDto.locationId ?? activeBranchId ?? undefined,
    createdAt: new Date().toISOString(),
    order: createDto,
    orderId,
    replaced,
    plainMethodId,
    adjustments: [
      ...(discount ? [discountOf(order, discount)] : []),
      ...(surcharge ? [surchargeOf(order, surcharge)] : []),
    ],
    payments,
    ...FRESH,
  });
}

const discountOf = (
  { offlineId }: OrderInput,
  { mode, value, reason }: CartDiscount,
): QueuedAdjustment => ({
  type: 'DISCOUNT',
  mode,
  value,
  ...(reason && { reason }),
  offlineId: derivePaymentOfflineId(offlineId, 'adj'),
});

const surchargeOf = ({ offlineId }: OrderInput, value: number): QueuedAdjustment => ({
  type: 'SURCHARGE',
  mode: 'FIXED',
  value,
  reason: 'PAYMENT_SURCHARGE',
  offlineId: derivePaymentOfflineId(offlineId, 'surcharge'),
});

/**
 * An id from an attempt made with network is kept, so that the server can recognise the repeated
 * payment instead of taking the money twice. A tip of 0 is left out.
 */
const paymentOf = (
  { offlineId }: OrderInput,
  { paymentMethodId, amount, tip, paymentOfflineId, insteadOf }: PaymentInput,
  suffix: string,
): QueuedPayment => ({
  paymentMethodId,
  amount,
  ...(tip && { tip }),
  ...(insteadOf && { insteadOf }),
  offlineId: paymentOfflineId ?? derivePaymentOfflineId(offlineId, suffix),
});
