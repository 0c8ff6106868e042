import { apiClient } from '@/core/api/apiClient';
import { toDecimal } from '@/core/money/money';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import type { SettleTableRequest, SettleTableResult } from './types';

export type TableSettlement = {
  request: SettleTableRequest;
  /** What the table owed when it was sent. */
  orders: readonly PosOrder[];
};

export async function settleTable(settlement: TableSettlement): Promise<SettleTableResult> {
  const answer = await doneDespiteError(
    apiClient
      .post('pos-orders/settle-table', { json: settlement.request })
      .json<SettleTableResult>(),
    () => findSettlement(settlement),
  );
  if (answer.isReadAgain || answer.failed.length === 0) return answer;
  // After a broken connection this may answer the second sending, which can't charge again.
  const paid = await readPaid(settlement).catch(() => []);
  const failed = answer.failed.filter(({ orderId }) => !paid.some(({ id }) => id === orderId));
  return failed.length < answer.failed.length ? { ...resultOf(settlement, paid), failed } : answer;
}

/** What came of a settlement that nobody answered, or null when it has paid none of its orders. */
export async function findSettlement(settlement: TableSettlement) {
  const paid = await readPaid(settlement);
  return paid.length > 0 ? resultOf(settlement, paid) : null;
}

const dueOf = ({ total, amountPaid }: PosOrder) => balanceDue(total, amountPaid);

/**
 * The orders that have received what they owed, by the settlement's own method: a colleague may have
 * charged one meanwhile. Another round since then doesn't undo it.
 */
async function readPaid({ request, orders }: TableSettlement): Promise<PosOrder[]> {
  const arePaid = await Promise.all(
    orders.map(async (order) => {
      const { amountPaid } = await fetchOrderById(order.id);
      const received = toDecimal(amountPaid ?? 0).minus(order.amountPaid ?? 0);
      if (received.lessThan(dueOf(order))) return false;
      const { items } = await fetchPayments(order.id);
      return items.some(({ paymentMethodId }) => paymentMethodId === request.paymentMethodId);
    }),
  );
  return orders.filter((_order, index) => arePaid[index]);
}

const resultOf = ({ request, orders }: TableSettlement, paid: PosOrder[]): SettleTableResult => ({
  settled: paid,
  failed: orders
    .filter((order) => !paid.includes(order))
    .map(({ id }) => ({ orderId: id, message: 'No llegó a cobrarse.' })),
  total: paid
    .reduce((sum, order) => sum.plus(dueOf(order)), toDecimal(request.tip ?? 0))
    .toNumber(),
  isReadAgain: true,
});
