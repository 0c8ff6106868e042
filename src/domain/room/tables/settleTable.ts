import { apiClient } from '@/core/api/apiClient';
import { errorText } from '@/core/errors/errorText';
import { isUnanswered } from '@/core/errors/httpStatus';
import { toDecimal } from '@/core/money/money';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { balanceDue } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { derivePaymentOfflineId } from '@/domain/sales/offline-ids/offlineIds';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { groupByTable } from './openTableOrders';
import type { SettleTableRequest, SettleTableResult } from './types';

export type TableSettlement = {
  payment: Pick<SettleTableRequest, 'paymentMethodId' | 'reference' | 'tip'>;
  /** What the table owed when it was sent, with the tables joined to it. */
  orders: readonly PosOrder[];
};

/** The server charges what one table has open, so those joined to it have a request of their own. */
export async function settleTable({
  payment: { tip, ...tender },
  orders,
}: TableSettlement): Promise<SettleTableResult> {
  const all: SettleTableResult = { settled: [], failed: [], total: 0 };
  for (const [tableId, owed] of groupByTable(orders).byTableList) {
    const isTipDue = tip !== undefined && all.settled.length === 0;
    const part = { payment: { ...tender, ...(isTipDue && { tip }) }, orders: owed };
    const answer = await settleOne(tableId, part).catch((error) => {
      // Earlier tables are paid by now: a refusal of this one must not hide that.
      if (all.settled.length === 0 || isUnanswered(error)) throw error;
      const message = errorText(error);
      return { settled: [], failed: owed.map(({ id }) => ({ orderId: id, message })), total: 0 };
    });
    all.settled.push(...answer.settled);
    // The server also tries what isn't charged at once, such as a divided order.
    all.failed.push(
      ...answer.failed.filter(({ orderId }) => owed.some(({ id }) => id === orderId)),
    );
    all.total = toDecimal(all.total).plus(answer.total).toNumber();
    if ('isReadAgain' in answer) all.isReadAgain = true;
    if ('isRefused' in answer) all.isRefused = answer.isRefused;
  }
  return all;
}

async function settleOne(tableId: string, part: TableSettlement): Promise<SettleTableResult> {
  const offlineId = settleOfflineId(tableId, part.orders);
  const json: SettleTableRequest = { ...part.payment, tableId, offlineId };
  const answer = await doneDespiteError(
    apiClient.post('pos-orders/settle-table', { json }).json<SettleTableResult>(),
    async (error) => {
      const found = await findSettlement(part);
      return found && { ...found, isRefused: !isUnanswered(error) };
    },
  );
  if (answer.isReadAgain || answer.failed.length === 0) return answer;
  // Systems repeat a request whose line broke, and the second one fails on what the first has charged.
  const paid = await readPaid(part).catch(() => []);
  const failed = answer.failed.filter(({ orderId }) => !paid.some(({ id }) => id === orderId));
  return failed.length < answer.failed.length
    ? { ...resultOf(part, paid), failed, isRefused: true }
    : answer;
}

/** What came of a settlement that nobody answered, or null when it has paid none of its orders. */
export async function findSettlement(settlement: TableSettlement) {
  const paid = await readPaid(settlement);
  return paid.length > 0 ? resultOf(settlement, paid) : null;
}

/** Another text means that somebody was charged, or ordered more. */
export const accountState = (orders: readonly PosOrder[]) =>
  orders
    .map(({ id, total, amountPaid }) => [id, Number(total), Number(amountPaid ?? 0)].join())
    .sort()
    .join(' ');

/**
 * The same while the table owes the same, so that a settlement sent again counts once. The next guests,
 * and those who order another round, have a settlement of their own.
 */
const settleOfflineId = (tableId: string, orders: readonly PosOrder[]) =>
  `settle:${derivePaymentOfflineId(tableId, accountState(orders))}`;

const dueOf = ({ total, amountPaid }: PosOrder) => balanceDue(total, amountPaid);

/**
 * The orders that have received what they owed, by the settlement's own method: a colleague may have
 * charged one meanwhile. Another round since then doesn't undo it.
 */
async function readPaid({ payment, orders }: TableSettlement): Promise<PosOrder[]> {
  const arePaid = await Promise.all(
    orders.map(async (order) => {
      const { amountPaid } = await fetchOrderById(order.id);
      const received = toDecimal(amountPaid ?? 0).minus(order.amountPaid ?? 0);
      if (received.lessThan(dueOf(order))) return false;
      const { items } = await fetchPayments(order.id);
      return items.some(({ paymentMethodId }) => paymentMethodId === payment.paymentMethodId);
    }),
  );
  return orders.filter((_order, index) => arePaid[index]);
}

const resultOf = ({ payment, orders }: TableSettlement, paid: PosOrder[]): SettleTableResult => ({
  settled: paid,
  failed: orders
    .filter((order) => !paid.includes(order))
    .map(({ id }) => ({ orderId: id, message: 'No llegó a cobrarse.' })),
  total: paid
    .reduce((sum, order) => sum.plus(dueOf(order)), toDecimal(payment.tip ?? 0))
    .toNumber(),
  isReadAgain: true,
});
