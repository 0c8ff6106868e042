import type { QueryClient } from '@tanstack/react-query';
import { ApiError } from '@/core/api/apiError';
import { lookNow } from '@/core/cache/lookNow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { waitingOnlineOrdersQuery } from '@/domain/orders/online/onlineOrderQueries';
import { getOfflineSales } from '@/domain/sales/offline-queue/offlineSalesList';
import { mainTableOf } from './joinedTables';
import { groupByTable } from './openTableOrders';
import { openOrdersQuery, tablesQuery } from './tableQueries';
import type { DiningTable } from './types';
import { withGuests } from './withGuests';

const TAKEN = { errorCode: 'TABLE_ALREADY_OCCUPIED' };

/** Whoever sits there has no account yet, or has paid it: only people can tell whether they have left. */
export class MayBeTaken extends ApiError {
  constructor(readonly table: DiningTable) {
    super(409, TAKEN);
  }
}

/**
 * The last look before a party sits down. The service knows at most of the accounts at the table itself, not at
 * those that a colleague has just joined to it. `isOwn`: people know that it is free, or the party's.
 */
export async function refuseTakenTable(client: QueryClient, tableId: string, isOwn = false) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const [read, orders] = await Promise.all([
    lookNow(client, tablesQuery(activeBranchId)),
    lookNow(client, openOrdersQuery(activeBranchId)),
  ]);
  const tableOf = mainTableOf(read ?? []);
  if (groupByTable(orders ?? [], tableOf).byTable.has(tableOf(tableId))) {
    throw new ApiError(409, TAKEN);
  }
  const known = client.getQueryData(waitingOnlineOrdersQuery(activeBranchId).queryKey);
  const tables = withGuests(read ?? [], {
    unsentTableIds: new Set(getOfflineSales().map((sale) => sale.tableId)),
    waiting: known?.items ?? [],
  });
  const table = tables.find(({ id }) => id === tableOf(tableId));
  if (table?.status === 'OCCUPIED' && !isOwn) throw new MayBeTaken(table);
}
