/*
 * Reduces an order to the one step it waits for, from its fields alone, so that
 * useActOnScannedOrder can switch on the answer.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import { isClosed, isCompletable } from '@/domain/orders/orderActions';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';

const TO_HAND_OVER: readonly OrderStatus[] = [
  'READY',
  'DELIVERED',
  'AWAITING_PICKUP',
  'AWAITING_DELIVERY',
];

/** What a scanned sale waits for. */
export function scannedOrderAction({ status, total, amountPaid }: PosOrder) {
  if (isClosed(status)) return 'closed';
  // Payment comes before readiness: a READY order of 9000 with 4000 paid is still 'charge'.
  if (!isCompletable(total, amountPaid)) return 'charge';
  return TO_HAND_OVER.includes(status) ? 'deliver' : 'paid-preparing';
}

type Ordered = Pick<OnlineOrder, 'status' | 'paymentStatus' | 'channel'>;

/** What an order from outside waits for that is no sale yet. */
export function scannedOnlineOrderAction({ status, paymentStatus, channel }: Ordered) {
  if (status === 'CANCELLED') return 'settled';
  const isPaidHere = channel === 'QR' || channel === 'KIOSK';
  const isUnpaid = status === 'PENDING' && paymentStatus === 'UNPAID';
  // A PENDING, UNPAID order from ONLINE gets 'accept', as does a paid one from QR.
  return isPaidHere && isUnpaid ? 'prepay' : 'accept';
}
