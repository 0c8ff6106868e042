/*
 * Reads what a table and its joined tables owe right before a charge, and words the outcome for
 * whoever took the money. Reading sorts the owed orders into those payable at once and those with
 * live parts. The divided ones are passed along to the later messages, so that a charge of the
 * rest doesn't sound as if the whole table had paid. Nothing is kept between calls; the active
 * branch is looked up each time.
 */
import { formatCLP } from '@/core/money/money';
import type { AddToastOptions } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal, owedOrders } from '@/domain/room/tables/accountTotal';
import { groupByTable, loadOpenOrdersAt } from '@/domain/room/tables/openTableOrders';
import { accountState } from '@/domain/room/tables/settleTable';
import type { DiningTable, SettleTableResult } from '@/domain/room/tables/types';
import { pricedForCharge } from '@/domain/sales/discounts/pricedForCharge';
import { fetchOrderSplits } from '@/domain/sales/order-splits/fetchOrderSplits';
import { isLive } from '@/domain/sales/order-splits/splitPayments';
import { SaleProblem } from '@/domain/sales/SaleProblem';

export const OTHER_BRANCH = 'La sucursal cambió. Volvé a la de esta mesa para cobrarla.';

/** Whether the table belongs to the branch that requests go to. */
export const isTableHere = ({ locationId }: DiningTable) =>
  useCurrentUserStore.getState().activeBranchId === locationId;

/**
 * No order is in both lists.
 */
export type TableAccount = {
  /** What can be charged at once. */
  orders: readonly PosOrder[];
  /** What has to be charged in its parts. */
  divided: readonly PosOrder[];
};

/**
 * What is owed at this moment, here and at the tables joined to it. What differs from `priced` gets the
 * promotions that are in force.
 */
export async function readTableAccount(
  table: DiningTable,
  joined: readonly DiningTable[],
  priced: readonly PosOrder[],
): Promise<TableAccount> {
  // Throwing keeps another branch from looking like an empty account.
  if (!isTableHere(table)) throw new SaleProblem(OTHER_BRANCH);
  const orders = await Promise.all([table, ...joined].map((one) => loadOpenOrdersAt(one)));
  // The callback gives the same key for each order, so those of joined tables land in one group
  // under this table. Without open orders there is no such group, hence the empty list.
  const open = groupByTable(orders.flat(), () => table.id).byTableList.get(table.id) ?? [];
  const owed = owedOrders(open);
  // Results keep the order of `owed`, which the lookup by index below relies on. One rejected read
  // fails the whole call.
  const parts = await Promise.all(owed.map(({ id }) => fetchOrderSplits(id)));
  // One live part is enough: of orders A and B, where only B has one, B is divided and A stays in
  // the account.
  const divided = owed.filter((_order, index) => parts[index]?.some(isLive));
  const account = owed.filter((order) => !divided.includes(order));
  // An unchanged account goes back as read, without pricing it a second time.
  if (accountState(account) === accountState(priced)) return { orders: account, divided };
  const now = await Promise.all(account.map((order) => pricedForCharge(order, [])));
  // Filtered again, since the first filter ran before promotions were applied.
  return { orders: owedOrders(now), divided };
}

/**
 * For whoever was about to charge these orders, and may have their guests' money already. Those guests don't leave
 * while the table owes what is charged in parts.
 */
export async function whyNothingIsLeft(
  orders: readonly PosOrder[],
  divided: readonly PosOrder[],
): Promise<string> {
  // A single failed read empties the list, and `every` is true for an empty one, so the wording is
  // then that of a paid account.
  const ended = await Promise.all(orders.map(({ id }) => fetchOrderById(id))).catch(() => []);
  const isAllPaid = ended.every(isPaid);
  if (divided.length === 0) return isAllPaid ? ALREADY_PAID : NOTHING_LEFT;
  return `${owedInParts(divided)} ${isAllPaid ? REST_PAID : REST_GONE}`;
}

/**
 * Needs at least one order; callers check the length first.
 */
export const owedInParts = (divided: readonly PosOrder[]) =>
  `La mesa todavía debe ${formatCLP(computeAccountTotal(divided))}, que se cobra por partes: ${divided.map(orderLabel).join(', ')}.`;

const ALREADY_PAID =
  'Esta mesa ya figura pagada: no recibas otro pago. Si otra persona la cobró a la vez, devolvé el que recibiste vos.';
const NOTHING_LEFT =
  'Esta mesa ya no tiene nada por cobrar: se anuló o se movió mientras tanto. Si recibiste un pago, devolvelo.';
const REST_PAID =
  'Lo que ibas a cobrar acá ya figura pagado: si otra persona lo cobró a la vez, devolvé el pago que recibiste vos.';
/**
 * Mentions a division because an order split meanwhile moves into `divided`.
 */
const REST_GONE =
  'Lo que ibas a cobrar acá se anuló, se movió o se dividió mientras tanto. Si recibiste un pago, devolvelo.';

const HEARD_LATE = 'La respuesta no llegó, pero ese cobro entró: no lo repitas.';

/** A colleague has cancelled, moved or charged the others since. */
export const failuresLeft = (failed: SettleTableResult['failed'], left: readonly PosOrder[]) =>
  failed.filter(({ orderId }) => left.some(({ id }) => id === orderId));

/**
 * Divided orders don't count here: the charge is done even while their parts are owed.
 */
export const shouldCloseAfterSettle = ({ failed }: SettleTableResult) => failed.length === 0;

/**
 * The first match wins: failures, then divided orders, then a refusal, then plain success.
 */
export function buildSettleToast(
  { settled, failed, total, isReadAgain, isRefused }: SettleTableResult,
  formatMoney?: (amount: SettleTableResult['total']) => string,
  /** What its guests owe besides, and pay in parts. */
  divided: readonly PosOrder[] = [],
): AddToastOptions {
  const suffix = formatMoney ? ` · ${formatMoney(total)}` : '';
  // With 2 settled and 1 left over, it reads "2 de 3".
  const someOf = (count: number) =>
    `Se cobraron ${settled.length} de ${settled.length + count} cuentas${suffix}`;
  if (failed.length > 0) {
    return {
      title: someOf(failed.length),
      description: 'Reintentá el cobro de las que quedaron pendientes.',
      color: 'warning',
    };
  }
  if (divided.length > 0) {
    const owed = owedInParts(divided);
    return {
      title: someOf(divided.length),
      description: isRefused
        ? `${owed} ${REST_PAID}`
        : isReadAgain
          ? `${HEARD_LATE} ${owed}`
          : owed,
      color: 'warning',
      ...(isRefused && { timeout: 0 }),
    };
  }
  // `changeOf` leaves a timeout of 0 as it is, even when there is change to count.
  if (isRefused) {
    return {
      title: `La cuenta ya figura pagada${suffix}`,
      description:
        'Entró una sola vez: no recibas otro pago. Si otra persona la cobró a la vez, devolvé el que recibiste vos.',
      color: 'warning',
      timeout: 0,
    };
  }
  return {
    title: `Cuenta de la mesa cobrada${suffix}`,
    ...(isReadAgain && {
      description: 'La respuesta no llegó, pero ya figura pagada: no recibas otro pago.',
    }),
    color: 'success',
  };
}
