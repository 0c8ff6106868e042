import { apiClient } from '@/core/api/apiClient';
import { mayBeDone } from '@/core/errors/failedWrite';
import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { takeStep } from '@/core/writes/takeStep';
import { dueOf } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { offlineIdOf } from '@/domain/sales/payments/ownPayments';
import type { PaymentBody } from '@/domain/sales/payments/paymentBody';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { detailsInId, hasSameDetails } from '@/domain/sales/payments/tender/paymentDetails';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { isSettled } from '@/domain/sales/requests/serverRecords';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { owedOrders } from './accountTotal';
import { chargeEach, idWithin } from './chargeEach';
import { groupByTable, loadOpenOrdersAt } from './openTableOrders';
import type { SettleTableRequest, SettleTableResult } from './types';
import { whyUnpaid } from './whyUnpaid';

type ChargedOrder = Pick<PosOrder, 'id' | 'tableId' | 'total' | 'amountPaid'>;

/** Enough to find out what became of it. */
export type SentSettlement = {
  payment: PaymentBody<'table'>;
  /** What the table owed when it was sent, with the tables joined to it. */
  orders: readonly ChargedOrder[];
};

export type TableSettlement = SentSettlement & {
  orders: readonly PosOrder[];
  /** Their divided orders, which the server leaves out. */
  dividedIds: readonly string[];
  /** What an earlier request for the same has paid of them, before the service stopped answering. */
  found?: SettleTableResult | null;
};

/** Somebody has ordered, paid or cancelled something since the screen showed the table. */
export class TableChanged extends SaleProblem {
  override readonly status = 409;

  constructor() {
    super('La cuenta cambió. Revisá el nuevo total y volvé a cobrar.');
  }
}

/** The server charges what one table has open, so those joined to it have a request of their own. */
export async function settleTable({
  payment: { tip, ...tender },
  orders,
  dividedIds,
  found,
}: TableSettlement): Promise<SettleTableResult> {
  const all: SettleTableResult = {
    settled: [...(found?.settled ?? [])],
    failed: [],
    total: found?.total ?? 0,
    isReadAgain: found?.isReadAgain,
  };
  const isLeft = ({ id }: PosOrder) => !found || found.failed.some(({ orderId }) => orderId === id);
  for (const [tableId, owed] of groupByTable(orders.filter(isLeft)).byTableList) {
    const isTipDue = tip !== undefined && all.settled.length === 0;
    const part = { payment: { ...tender, ...(isTipDue && { tip }) }, orders: owed, dividedIds };
    const answer = await settleOne(tableId, part).catch((error) => {
      // Earlier tables are paid by now: a refusal of this one must not hide that.
      if (all.settled.length === 0 || mayBeDone(error)) throw error;
      const message = whyUnpaid(error);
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
  const offlineId = settleOfflineId(tableId, part.orders, part.payment);
  const json: SettleTableRequest = { ...part.payment, tableId, offlineId };
  const open = await readAccount(tableId, part);
  const isPaidOnWeb = open.some(({ paidOnWeb }) => paidOnWeb);
  const answer = await takeStep({
    send: () =>
      isPaidOnWeb
        ? chargeEach({ ...part, offlineId })
        : apiClient.post('pos-orders/settle-table', { json }).json<SettleTableResult>(),
    async read(failure) {
      const found = await findSettlement(part);
      return found && { ...found, isRefused: !mayBeDone(failure) };
    },
  });
  if (answer.isReadAgain || answer.failed.length === 0) return answer;
  // Systems repeat a request whose line broke, and the second one fails on what the first has charged.
  const paid = await readPaid(part).catch((failure: unknown) => {
    if (answer.settled.length === 0 && mayBeDone(failure)) throw failure;
    return [];
  });
  const failed = answer.failed.filter(({ orderId }) => !paid.some(({ id }) => id === orderId));
  return failed.length < answer.failed.length
    ? { ...resultOf(part, paid), failed, isRefused: true }
    : answer;
}

/**
 * The last look. The request names neither orders nor a sum: the server charges whatever the table has open when
 * it arrives.
 */
async function readAccount(tableId: string, { orders, dividedIds }: TableSettlement) {
  const table = { id: tableId, locationId: orders[0]?.locationId ?? '' };
  const open = await loadOpenOrdersAt(table, 'payments');
  const owed = owedOrders(open).filter(({ id }) => !dividedIds.includes(id));
  if (accountState(owed) !== accountState(orders)) throw new TableChanged();
  return open;
}

/** What came of a settlement that nobody answered, or null when it has paid none of its orders. */
export async function findSettlement(settlement: SentSettlement) {
  const paid = await readPaid(settlement);
  return paid.length > 0 ? resultOf(settlement, paid) : null;
}

/** Another text means that somebody was charged, or ordered more. */
export const accountState = (orders: readonly Omit<ChargedOrder, 'tableId'>[]) =>
  orders
    .map(({ id, total, amountPaid }) => [id, Number(total), Number(amountPaid ?? 0)].join())
    .sort()
    .join(' ');

/**
 * The same while the table owes the same, so that a settlement sent again counts once. The next guests,
 * and those who order another round, have a settlement of their own.
 */
const settleOfflineId = (
  tableId: string,
  orders: readonly ChargedOrder[],
  payment: SentSettlement['payment'],
) => {
  const state = [accountState(orders), ...detailsInId(payment)].join(' ');
  return `settle:${derivePaymentOfflineId(tableId, state)}`;
};

type PaidOrder = { id: string; payment: OrderPayment };

/**
 * The orders that have received what they owed, with the settlement's own payments. Another round since then
 * doesn't undo it.
 */
async function readPaid(settlement: SentSettlement): Promise<PaidOrder[]> {
  const { payment, orders } = settlement;
  const found = await Promise.all(
    orders.map(async (order): Promise<PaidOrder[]> => {
      const { id, amountPaid } = await fetchOrderById(order.id);
      const received = toDecimal(amountPaid ?? 0).minus(order.amountPaid ?? 0);
      if (received.lessThan(dueOf(order))) return [];
      const { items } = await fetchPayments(id);
      const own = items.findLast((one) => isOwn(one, order, settlement));
      return own ? [{ id, payment: own }] : [];
    }),
  );
  const paid = found.flat();
  // Its tip came with the first of them. Without that, it was a colleague who charged them.
  const isTipIn =
    !payment.tip || paid.some((one) => one.payment.tip === undefined || tipOf(one) > 0);
  return isTipIn ? paid : [];
}

/** A colleague may have charged one of the orders by the same method. */
function isOwn(paid: OrderPayment, order: ChargedOrder, { payment, orders }: SentSettlement) {
  const { paymentMethodId, tip = 0 } = payment;
  if (paid.paymentMethodId !== paymentMethodId || !isSettled(paid)) return false;
  const offlineId = paid.offlineId ?? offlineIdOf(paid.id);
  if (offlineId) {
    const tableId = order.tableId ?? '';
    const atTable = orders.filter((one) => one.tableId === tableId);
    const charge = settleOfflineId(tableId, atTable, payment);
    return offlineId.startsWith(charge) || offlineId === idWithin(charge, order.id);
  }
  // Not every server names them.
  const isAsTold = hasSameDetails({ ...payment, ...paid }, payment);
  return isAsTold && [0, tip].includes(Number(paid.tip ?? 0));
}

const tipOf = ({ payment }: PaidOrder) => Number(payment.tip ?? 0);

const resultOf = ({ orders }: SentSettlement, paid: readonly PaidOrder[]): SettleTableResult => ({
  settled: [...paid],
  failed: orders
    .filter((order) => !paid.some(({ id }) => id === order.id))
    .map(({ id }) => ({ orderId: id, message: 'No llegó a cobrarse.' })),
  total: paid
    .reduce((sum, one) => sum.plus(one.payment.amount).plus(tipOf(one)), toDecimal(0))
    .toNumber(),
  isReadAgain: true,
});
