import type { QueryClient } from '@tanstack/react-query';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { Seat } from '@/domain/sales/offline-queue/storage/queuedSale';
import { owedOrders } from './accountTotal';
import { mainTableOf } from './joinedTables';
import { groupByTable } from './openTableOrders';
import { openOrdersQuery, tablesQuery } from './tableQueries';

/**
 * What this device knows of a table without asking: an order that has to wait finds its guests by it. Undefined
 * where it knows nothing.
 */
export function knownSeat(client: QueryClient, tableId: string | null): Seat | undefined {
  const { activeBranchId } = useCurrentUserStore.getState();
  const tables = client.getQueryData(tablesQuery(activeBranchId).queryKey);
  const orders = client.getQueryData(openOrdersQuery(activeBranchId).queryKey);
  if (!tableId || !(tables || orders)) return undefined;
  const tableOf = mainTableOf(tables);
  const accounts = groupByTable(orders, tableOf).byTableList.get(tableOf(tableId)) ?? [];
  const status = tables?.find(({ id }) => id === tableOf(tableId))?.status;
  return {
    isTaken: accounts.length > 0 || (!orders && status === 'OCCUPIED'),
    accountIds: owedOrders(accounts).map(({ id }) => id),
  };
}
