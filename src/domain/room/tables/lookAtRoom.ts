import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { waitingOnlineOrdersQuery } from '@/domain/orders/online/onlineOrderQueries';
import { getOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { mainTableOf } from './joinedTables';
import { groupByTable } from './openTableOrders';
import { openOrdersQuery, tablesQuery } from './tableQueries';
import { withAccounts, withGuests } from './withGuests';

/**
 * Who sits where at this moment, before a step that a colleague may have overtaken. While nobody can tell in
 * time, no table is known.
 */
export async function lookAtRoom(client: QueryClient) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const [read, orders] = await Promise.all([
    lookNow(client, tablesQuery(activeBranchId)),
    lookNow(client, openOrdersQuery(activeBranchId)),
  ]);
  const known = client.getQueryData(waitingOnlineOrdersQuery(activeBranchId).queryKey);
  const seated = withGuests(read ?? [], {
    unsentTableIds: new Set(getOfflineSales().map(({ tableId }) => tableId)),
    waiting: known?.items ?? [],
  });
  const tableOf = mainTableOf(seated);
  const { byTable } = groupByTable(orders ?? [], tableOf);
  const tables = withAccounts(seated, byTable);
  return {
    /** Where the guests of a table sit: there, or at the one that it is joined to. */
    tableAt: (tableId: string) => tables.find(({ id }) => id === tableOf(tableId)),
    hasAccount: (tableId: string) => byTable.has(tableOf(tableId)),
  };
}
