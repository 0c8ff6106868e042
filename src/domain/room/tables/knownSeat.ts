import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { withGuestNotes } from '@/domain/orders/withGuestNotes';
import { getOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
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
  const { tables, orders, tableOf, accounts } = readRoom(client, tableId);
  if (!tableId || !(tables || orders)) return undefined;
  const status = tables?.find(({ id }) => id === tableOf(tableId))?.status;
  return {
    isTaken: accounts.length > 0 || (!orders && status === 'OCCUPIED'),
    accountIds: owedOrders(accounts).map(({ id }) => id),
  };
}

/** The same once the service was asked, unless that takes too long. */
export async function seatNow(client: QueryClient, tableId: string | null) {
  const { activeBranchId } = useCurrentUserStore.getState();
  await lookNow(client, openOrdersQuery(activeBranchId));
  return knownSeat(client, tableId);
}

/** Whether the guests of an order sit at a table, as far as this device knows. Others may have taken it since. */
export const isAccountAt = (client: QueryClient, tableId: string | null, orderId: string | null) =>
  readRoom(client, tableId).accounts.some(({ id }) => id === orderId);

/** What was said of the guests of a table with each order. A colleague may have opened their account just now. */
export async function notesAtTable(client: QueryClient, tableId: string | null) {
  const isUnknown = readRoom(client, tableId).accounts.length === 0;
  if (isUnknown) await seatNow(client, tableId);
  return readRoom(client, tableId).accounts.map((account) => withGuestNotes(null, [account]));
}

/**
 * What this device knows of the guests at a table without a network: their accounts, and what they have ordered since,
 * which waits here.
 */
export function knownOrdersAt(client: QueryClient, tableId: string) {
  const { tableOf, accounts } = readRoom(client, tableId);
  const isTheirs = (sale: { tableId?: string }) =>
    sale.tableId !== undefined && tableOf(sale.tableId) === tableOf(tableId);
  return [...accounts, ...getOfflineSales().filter(isTheirs)];
}

function readRoom(client: QueryClient, tableId: string | null) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const tables = client.getQueryData(tablesQuery(activeBranchId).queryKey);
  const orders = client.getQueryData(openOrdersQuery(activeBranchId).queryKey);
  const tableOf = mainTableOf(tables);
  const accounts = groupByTable(orders, tableOf).byTableList.get(tableOf(tableId ?? '')) ?? [];
  return { tables, orders, tableOf, accounts };
}
