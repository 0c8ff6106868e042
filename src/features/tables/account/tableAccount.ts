import type { AddToastOptions } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isPaid } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { owedOrders } from '@/domain/room/tables/accountTotal';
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

export type TableAccount = {
  /** What can be charged at once. */
  orders: readonly PosOrder[];
  /** What has to be charged in its parts. */
  dividedIds: readonly string[];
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
  if (!isTableHere(table)) throw new SaleProblem(OTHER_BRANCH);
  const orders = await Promise.all([table, ...joined].map(loadOpenOrdersAt));
  const open = groupByTable(orders.flat(), () => table.id).byTableList.get(table.id) ?? [];
  const owed = owedOrders(open);
  const parts = await Promise.all(owed.map(({ id }) => fetchOrderSplits(id)));
  const isDivided = (_order: PosOrder, index: number) => parts[index]?.some(isLive) ?? false;
  const dividedIds = owed.filter(isDivided).map(({ id }) => id);
  const account = owed.filter(({ id }) => !dividedIds.includes(id));
  if (accountState(account) === accountState(priced)) return { orders: account, dividedIds };
  const now = await Promise.all(account.map((order) => pricedForCharge(order, [])));
  return { orders: owedOrders(now), dividedIds };
}

/** For whoever was about to charge these orders, and may have their guests' money already. */
export async function whyNothingIsLeft(orders: readonly PosOrder[]): Promise<string> {
  const ended = await Promise.all(orders.map(({ id }) => fetchOrderById(id))).catch(() => []);
  return ended.every(isPaid) ? ALREADY_PAID : NOTHING_LEFT;
}

const ALREADY_PAID =
  'Esta mesa ya figura pagada: no recibas otro pago. Si otra persona la cobró a la vez, devolvé el que recibiste vos.';
const NOTHING_LEFT =
  'Esta mesa ya no tiene nada por cobrar: se anuló o se movió mientras tanto. Si recibiste un pago, devolvelo.';

/** A colleague has cancelled, moved or charged the others since. */
export const failuresLeft = (failed: SettleTableResult['failed'], left: readonly PosOrder[]) =>
  failed.filter(({ orderId }) => left.some(({ id }) => id === orderId));

export const shouldCloseAfterSettle = ({ failed }: SettleTableResult) => failed.length === 0;

export function buildSettleToast(
  { settled, failed, total, isReadAgain, isRefused }: SettleTableResult,
  formatMoney?: (amount: SettleTableResult['total']) => string,
): AddToastOptions {
  const suffix = formatMoney ? ` · ${formatMoney(total)}` : '';
  if (failed.length > 0) {
    return {
      title: `Se cobraron ${settled.length} de ${settled.length + failed.length} cuentas${suffix}`,
      description: 'Reintentá el cobro de las que quedaron pendientes.',
      color: 'warning',
    };
  }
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
