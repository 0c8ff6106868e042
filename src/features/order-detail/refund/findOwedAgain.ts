import { toDecimal } from '@/core/money/money';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import { readBill } from '@/domain/sales/checkout/payment/whatIsCharged';
import { isLive } from '@/domain/sales/order-splits/splitPayments';

export type OwedAgain = {
  /** Pesos. */
  owed: number;
  /** What the order comes to with them. */
  total: number;
};

/**
 * Some services ask again for what went back, as long as the order is open. Null where they don't or nobody can tell,
 * and where each part of a divided bill has its own guests.
 */
export async function findOwedAgain(
  orderId: string,
  /** Null for an order that was closed before. */
  dueBefore: number | null,
): Promise<OwedAgain | null> {
  if (dueBefore === null) return null;
  const read = () => readBill(orderId);
  const bill = await read()
    .catch(read)
    .catch(() => null);
  if (!bill || isClosed(bill.order.status) || bill.splits.some(isLive)) return null;
  const owed = toDecimal(dueOf(bill.order)).minus(dueBefore).toNumber();
  return owed > 0 ? { owed, total: Number(bill.order.total) } : null;
}
