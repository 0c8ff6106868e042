import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import {
  availabilityKeys,
  orderKeys,
  paymentMethodKeys,
  sessionKeys,
  tableKeys,
} from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { useUnreadSince } from '@/core/cache/useUnreadSince';
import { FOLLOWED_CHECK_MS } from '@/core/config/constants';
import { busyText } from '@/core/errors/busyText';
import { showErrorToast } from '@/core/errors/errorToast';
import { isLeftOpen, mayBeDone } from '@/core/errors/failedWrite';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { changeFields } from '@/core/writes/changeFields';
import { useLink } from '@/domain/live/realtime/linkState';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { useWaitingOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import { orderLabel } from '@/domain/orders/orderLabels';
import { fetchOrderById, orderPath, searchOrders } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { mainTableOf, separateFromLost, withJoinedCodes } from './joinedTables';
import { groupByTable, loadOpenTableOrders } from './openTableOrders';
import { settleTable } from './settleTable';
import type { DiningTable, TableStatus } from './types';
import { withGuests } from './withGuests';

const PAGE_SIZE = 100;

const TABLES_FRESH_MS = 15_000;
/** Without a live link. With one, nobody reads all of them each time that the room is opened. */
const ORDERS_FRESH_MS = 10_000;
// No event tells that a colleague keeps a table for somebody, or joins it to another one.
const TABLES_POLL_MS = 30_000;

const PAPER_LIMIT_MS = 2000;

const BRANCH_CHANGED = 'La sucursal cambió. Actualiza las cuentas.';

export const tablesQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: tableKeys.room(branchId),
    queryFn: branchId
      ? async ({ signal }) => {
          const tables = await loadTables(signal);
          const here = tables.filter(({ locationId }) => locationId === branchId);
          return withJoinedCodes(separateFromLost(here));
        }
      : skipToken,
    staleTime: TABLES_FRESH_MS,
  });

const NONE: never[] = [];

/** The tables of the active branch, with who sits there. */
export function useTables(enabled = true) {
  const branchId = useCurrentBranchId();
  const live = useLiveRefetch();
  const { sales } = useOfflineSales();
  const unsentTableIds = new Set(sales.map(({ tableId }) => tableId));
  const canSeeWebOrders = useCan('ONLINE_ORDER_VIEW');
  const { data: waiting = NONE } = useWaitingOnlineOrders(branchId, enabled && canSeeWebOrders);
  return useQuery({
    ...tablesQuery(branchId),
    ...live,
    refetchInterval: (query) => live.refetchInterval(query) || TABLES_POLL_MS,
    enabled,
    select: (tables) => withGuests(tables, { unsentTableIds, waiting }),
  });
}

export function useTableCode(tableId: string | null | undefined) {
  const { data: tables } = useTables(Boolean(tableId));
  return tables?.find(({ id }) => id === tableId)?.code ?? null;
}

/** Null while the tables of the active branch are not loaded. */
export function loadedTableCode(client: QueryClient, tableId: string | null | undefined) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const tables = client.getQueryData(tablesQuery(activeBranchId).queryKey);
  return tables?.find(({ id }) => id === tableId)?.code ?? null;
}

/** For papers, which need their table, but never wait long for it. */
export async function readTableCode(client: QueryClient, tableId: string | null | undefined) {
  const { activeBranchId } = useCurrentUserStore.getState();
  if (tableId && loadedTableCode(client, tableId) === null) {
    const reading = client.fetchQuery(tablesQuery(activeBranchId));
    await withinLimit(reading, { milliseconds: PAPER_LIMIT_MS }).catch(() => undefined);
  }
  return loadedTableCode(client, tableId);
}

export const openOrdersQuery = (branchId: string | null) =>
  queryOptions({
    queryKey: tableKeys.openOrders(branchId),
    queryFn: branchId ? ({ signal }) => loadOpenOrders(branchId, signal) : skipToken,
    staleTime: () => (useLink.getState().state === 'up' ? FOLLOWED_CHECK_MS : ORDERS_FRESH_MS),
    // However long an outage keeps people at the terminal, they find the accounts of their guests again.
    gcTime: Number.POSITIVE_INFINITY,
  });

/**
 * What is open at each table of the active branch, also at those joined to it. `refetch` answers all
 * orders in one list.
 */
export function useOpenOrdersByTable({ enabled = true } = {}) {
  const branchId = useCurrentBranchId();
  const { data: tables } = useTables(enabled);
  const live = useLiveRefetch();
  const orders = useQuery({ ...openOrdersQuery(branchId), ...live, enabled });
  const unreadSince = useUnreadSince(openOrdersQuery(branchId).queryKey);
  const { data, isLoading, isLoadingError, isError, refetch } = orders;
  const byTable = groupByTable(data, mainTableOf(tables));
  return { ...byTable, isLoading, isLoadingError, isError, refetch, unreadSince };
}

export const refreshAfterSettlement = (client: QueryClient) =>
  refresh(client, orderKeys.all, tableKeys.all, sessionKeys.all, availabilityKeys.all);

const settleMutation = mutationOptions({
  mutationFn: settleTable,
  onSuccess({ failed }, _settlement, _before, { client }) {
    // The reasons are words for people. One of them is that the branch has stopped taking this tender.
    if (failed.length > 0) refresh(client, paymentMethodKeys.all);
  },
  // After a failure, too: the money may be in, or a colleague has charged one of the orders.
  onSettled: (_result, _error, _settlement, _before, { client }) => refreshAfterSettlement(client),
  onError(error) {
    // The screen that charges shows such a problem itself, and what to do when nobody knows whether it is paid.
    const isTold =
      error instanceof SaleProblem || mayBeDone(error) || busyText(error) !== undefined;
    if (!isTold) showErrorToast(error);
  },
});

/** Charges every open order of a table at once. */
export const useSettleTable = () => useMutation(settleMutation);

const moveMutation = mutationOptions({
  // A repeated move is refused because the table is taken: by this very order.
  mutationFn: ({ orderId, tableId }: { orderId: string; tableId: string }) =>
    changeFields<PosOrder>(
      orderPath(orderId, 'table'),
      { tableId },
      {
        read: () => fetchOrderById(orderId),
        nameOf: (order) => `Mesa de ${orderLabel(order)}`,
        isRefusedTwice: true,
      },
    ),
  onSuccess: (_order, { orderId }, _before, { client }) =>
    refresh(client, orderKeys.detail(orderId), orderKeys.lists(), tableKeys.all),
  // Who moves it says where it may be.
  onError: (error) => void (isLeftOpen(error) || showErrorToast(error)),
});

export const useMoveOrderTable = () => useMutation(moveMutation);

/** Ids must stay one part of the path. */
export const tablePath = (id: string, action?: string) =>
  `dining-tables/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

/** `headers` name a branch that people may have left. */
export async function loadTables(
  signal?: AbortSignal,
  filters: { deleted?: true } = {},
  headers?: Record<string, string>,
) {
  const { items } = await collectPages((page, limit) =>
    apiClient
      .get('dining-tables', {
        searchParams: { ...filters, limit, page },
        signal,
        headers,
      })
      .json<PagedList<DiningTable>>(),
  );
  return items.map((table) => ({ ...table, status: knownStatus(table.status) }));
}

const STATUSES: readonly TableStatus[] = ['AVAILABLE', 'OCCUPIED', 'RESERVED', 'CLEANING'];

/** Nobody should be seated where a newer server tells what this app has no word for. */
const knownStatus = (status: TableStatus) => (STATUSES.includes(status) ? status : 'CLEANING');

/** The pages of two branches must never add up to one list. */
function loadOpenOrders(branchId: string, signal: AbortSignal) {
  const checkBranch = () => {
    if (useCurrentUserStore.getState().activeBranchId !== branchId) throw new Error(BRANCH_CHANGED);
  };
  return loadOpenTableOrders(async (page) => {
    checkBranch();
    const filters = { limit: PAGE_SIZE, page, open: true, locationId: branchId };
    const orders = await searchOrders(filters, signal);
    checkBranch();
    return orders;
  });
}
