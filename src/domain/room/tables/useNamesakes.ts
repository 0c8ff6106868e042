import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useWhetherElsewhere } from '@/core/session/useIsElsewhere';
import { plainName } from '@/core/text/plainName';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { isPaid } from '@/domain/orders/orderActions';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { paidMarkOf } from '@/domain/sales/offline-queue/sending/paidMark';
import { owedOrders } from './accountTotal';
import { mainTableOf } from './joinedTables';
import { openOrdersQuery, useTables } from './tableQueries';

const NONE: readonly PosOrder[] = [];

const byAge = (one: PosOrder, other: PosOrder) =>
  one.createdAt.localeCompare(other.createdAt) ||
  Number(one.orderNumber) - Number(other.orderNumber);

export type NamedAccount = {
  /** The order's, or the one under which a cart is sent. */
  id: string | null;
  orderName: string | null | undefined;
  tableId: string | null | undefined;
};

/** An order whose name says that it is paid is nobody's, whatever two of them have in common. */
const guestName = (orderName: string | null | undefined) =>
  paidMarkOf(orderName) ? '' : plainName(orderName);

/** Whether guests of that name owe an order. `sales` are those of this device, which may have its payment. */
export const isOwedBy = (name: string, order: PosOrder, sales: readonly OfflineSale[]) =>
  !isPaid(order) &&
  guestName(order.orderName) === name &&
  !sales.some(
    ({ key, orderId, payments }) =>
      (orderId === order.id || key === order.offlineId) && payments.length > 0,
  );

/**
 * The other unpaid accounts of this branch under the name of one. The terminal follows them all anyway, so that nobody
 * waits for them. Those at its own table are apart: people hear of all that is open there.
 */
export function useNamesakes({ id, orderName, tableId }: NamedAccount) {
  const branchId = useCurrentBranchId();
  const live = useLiveRefetch();
  const name = guestName(orderName);
  const { data: orders = NONE } = useQuery({ ...openOrdersQuery(branchId), ...live });
  const { data: tables } = useTables(Boolean(tableId));
  const { sales, refresh } = useOfflineSales();
  // Only for `joinsOpenOrders`: what has joined an account is in that one's sum, and no order tells that it has arrived.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each time that the orders change
  useEffect(() => {
    if (sales.length > 0) refresh().catch(() => undefined);
  }, [orders]);
  const isElsewhere = useWhetherElsewhere();
  const tableOf = mainTableOf(tables);
  const isAtItsTable = (other: string | null | undefined) =>
    Boolean(tableId && other) && tableOf(other ?? '') === tableOf(tableId ?? '');
  const isNamesake = (order: PosOrder) =>
    order.id !== id &&
    isOwedBy(name, order, sales) &&
    !isOnlineOriginChannel(order.channel) &&
    !order.status.startsWith('AWAITING');
  /** For some seconds, the device still lists what has just arrived. */
  const hasArrived = ({ key }: OfflineSale) => orders.some(({ offlineId }) => offlineId === key);
  const isUnsentNamesake = (sale: OfflineSale) =>
    sale.key !== id &&
    sale.unpaid !== undefined &&
    plainName(sale.customer) === name &&
    !hasArrived(sale) &&
    !isElsewhere(sale.branchId) &&
    !isAtItsTable(sale.tableId);
  /** The oldest first: the list has new ones first until it is read again, which would change places under a finger. */
  const accounts = name ? owedOrders(orders.filter(isNamesake)).sort(byAge) : NONE;
  return {
    accounts: accounts.filter((order) => !isAtItsTable(order.tableId)),
    atItsTable: accounts.filter((order) => isAtItsTable(order.tableId)),
    /** The service doesn't have them yet. */
    unsent: name ? sales.filter(isUnsentNamesake) : [],
  };
}
