/*
 * Settles a table's orders in one request, and offers a way to work out the result from the orders
 * when the request ends in an error. For that the orders are kept as they were before sending:
 * they say what to read again and what was owed.
 */
import { apiClient } from '@/core/api/apiClient';
import { doneDespiteError } from '@/core/cache/doneDespiteError';
import { toDecimal } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import type { SettleTableRequest, SettleTableResult } from './types';

export type TableSettlement = {
  request: SettleTableRequest;
  /** What the table owed when it was sent. */
  orders: readonly PosOrder[];
};

export const settleTable = (settlement: TableSettlement) =>
  doneDespiteError(
    apiClient
      .post('pos-orders/settle-table', { json: settlement.request })
      .json<SettleTableResult>(),
    () => findSettlement(settlement),
  );

/** What came of a settlement that nobody answered, or null when none of its orders is paid. */
export async function findSettlement({
  request: { tip = 0 },
  orders,
}: TableSettlement): Promise<SettleTableResult | null> {
  // The answers keep the order of `orders`, so an index pairs the two. One failed read rejects the
  // whole, and no result is built from part of the orders.
  const now = await Promise.all(orders.map(({ id }) => fetchOrderById(id)));
  // An order with a total of 0 has nothing due even when nobody paid, so a paid amount is required
  // too.
  const isPaid = ({ total, amountPaid }: PosOrder) =>
    Number(amountPaid) > 0 && balanceDue(total, amountPaid) === 0;
  const settled = orders.filter((_order, index) => now[index] && isPaid(now[index]));
  if (settled.length === 0) return null;
  // The total counts what was owed before: an order of 10000 with 4000 paid adds 6000, and a tip
  // of 1000 makes 7000.
  return {
    settled,
    failed: orders
      .filter((order) => !settled.includes(order))
      .map(({ id }) => ({ orderId: id, message: 'No llegó a cobrarse.' })),
    total: settled
      .reduce((sum, order) => sum.plus(balanceDue(order.total, order.amountPaid)), toDecimal(tip))
      .toNumber(),
    isReadAgain: true,
  };
}
