import { useQueries } from '@tanstack/react-query';
import { toDecimal } from '@/core/money/money';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import { orderQuery } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { useUnheardAtTill } from '@/domain/sales/payments/unheardPayments';
import { useTablesUnheardAtTill } from '@/domain/sales/payments/unheardTables';

export type UnheardAccount = {
  order: PosOrder;
  /** With the tip, and for a whole table where it was charged at once. */
  given: number;
};

/**
 * What guests may have paid into this drawer without the service knowing. The accounts of other tills don't keep this
 * one from closing.
 */
export function useUnheardAccounts(tillId: string): UnheardAccount[] {
  const ofAccounts = useUnheardAtTill(tillId).map(({ orderId, amount, tip = 0 }) => ({
    orderId,
    amount,
    given: toDecimal(amount).plus(tip).toNumber(),
  }));
  const ofTables = useTablesUnheardAtTill(tillId).map(({ orders: [first], total }) => ({
    orderId: first?.id,
    amount: toDecimal(first?.total ?? 0).minus(first?.amountPaid ?? 0),
    given: total,
  }));
  const charges = [...ofAccounts, ...ofTables];
  const ids = [...new Set(charges.flatMap(({ orderId }) => orderId ?? []))];
  const orders = useQueries({ queries: ids.map(orderQuery) });
  return charges.flatMap(({ orderId, amount, given }) => {
    const order = orders.find(({ data }) => data?.id === orderId)?.data;
    // A colleague may have finished it since.
    const isOwed = order && !isClosed(order.status) && toDecimal(dueOf(order)).gte(amount);
    return isOwed ? { order, given } : [];
  });
}
