import { withinLimit } from '@/core/api/timeLimit';
import { readBill } from '@/domain/sales/checkout/payment/whatIsCharged';
import { isLive } from '@/domain/sales/order-splits/splitPayments';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { noteLastRefund, useLastRefunds } from './lastRefunds';
import { owedAgain } from './owedAgain';

export type OwedAgain = {
  /** Pesos. */
  owed: number;
  /** What the order comes to with them. */
  total: number;
};

/**
 * Only for `refundsAreOwedAgain`: what went back is asked for again, as long as the order is open. Null where it isn't,
 * and where each part of a divided bill has its own guests.
 */
export async function readOwedAgain(orderId: string): Promise<OwedAgain | null> {
  const refund = useLastRefunds.getState().byOrder[orderId];
  if (!refund) return null;
  const [{ order, splits }, { items }] = await Promise.all([
    readBill(orderId),
    fetchPayments(orderId),
  ]);
  // While that was read, people may have given back more: they are asked about that, and forget nothing until then.
  if (useLastRefunds.getState().byOrder[orderId] !== refund) return null;
  const owed = splits.some(isLive) ? 0 : owedAgain(order, items, refund);
  if (owed) return { owed, total: Number(order.total) };
  if (owed === 0) noteLastRefund(orderId, null);
  return null;
}

/** The same, and null where nobody can tell, or not soon enough. The order asks then. */
export function findOwedAgain(orderId: string, milliseconds?: number): Promise<OwedAgain | null> {
  const reading = readOwedAgain(orderId).catch(() => readOwedAgain(orderId));
  return (milliseconds ? withinLimit(reading, { milliseconds }) : reading).catch(() => null);
}
