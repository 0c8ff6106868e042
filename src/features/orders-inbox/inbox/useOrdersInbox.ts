/*
 * Gathers the state of the inbox screen: the chosen filters, the online orders and the open sales
 * from two separate queries, and what follows from both. The filters and permissions decide what
 * is read, narrowInbox merges the two lists, and loading, error, paging and summary are then
 * worked out over both sources. The minute clock is passed along so that the age of a sale is
 * judged again as time goes by.
 */
import { useState } from 'react';
import { useNextPage } from '@/core/cache/useNextPage';
import { useUnreadSince } from '@/core/cache/useUnreadSince';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOnlineOrdersRealtime } from '@/domain/alerts/useOnlineOrdersRealtime';
import { useMinute } from '@/domain/live/clock/useMinute';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import { infiniteOrdersQuery, useInfiniteOrders } from '@/domain/orders/orderQueries';
import { listSummary } from '@/ui';
import { usePulledRefresh } from '@/ui/screen/usePulledRefresh';
import { useOnlineOrdersPageState } from '../online/useOnlineOrdersPageState';
import { type InboxState, inboxStateQuery } from '../rules/inboxFilters';
import { type InboxChannel, inboxSummary, type OrdersInbox } from '../rules/ordersInbox';
import { narrowInbox } from './narrowInbox';
import { useRefetchOnConversion } from './useRefetchOnConversion';

const PAGE_LIMIT = 50;

/** Everything that is going on at the branch: what waits to be accepted, and the open sales. */
export function useOrdersInbox() {
  const branchId = useCurrentBranchId();
  const canHistory = useCan('POS_VIEW_HISTORY');
  const canOnline = useCan('ONLINE_ORDER_VIEW');
  const [state, setState] = useState<InboxState>('ALL');
  const [channel, setChannel] = useState<InboxChannel>('ALL');
  const now = useMinute();

  useOnlineOrdersRealtime(canOnline);
  const online = useOnlineOrdersPageState({ enabled: canOnline, limit: PAGE_LIMIT });
  // APPROVAL concerns online orders alone, so no sales are read for it. A query that is switched
  // off can still hold cached sales, which is why the lines below check this flag again before
  // using its answer.
  const readsSales = canHistory && branchId !== null && state !== 'APPROVAL';
  const wantedSales = { ...inboxStateQuery(state), limit: PAGE_LIMIT, locationId: branchId };
  const sales = useInfiniteOrders(wantedSales, { enabled: readsSales });
  const moreSales = useNextPage(sales);
  const salesUnreadSince = useUnreadSince(infiniteOrdersQuery(wantedSales).queryKey);
  // Null while loading matters: an empty list would pass for a first reading, and each converted
  // order of the first page would then look new.
  useRefetchOnConversion(online.isLoading ? null : online.items, readsSales);

  // The chosen channel is passed on instead of filtering the lists here, as the counts have to
  // cover the other channels too.
  const inbox = narrowInbox({
    online: canOnline ? online.items : [],
    open: readsSales ? (sales.data?.items ?? []) : [],
    state,
    channel,
    now,
  });
  const isLoading = online.isLoading || (readsSales && sales.isLoading);
  // For the sales, only a failed first read is an error. If a later refetch fails, the sales
  // already read stay on screen and unreadSince tells their age.
  const isError = online.isError || (readsSales && sales.isLoadingError);
  // Without sales to read the second entry is false, which Promise.all takes as already settled.
  const refetch = () => Promise.all([online.refetch(), readsSales && sales.refetch()]);
  const hasMoreSales = readsSales && sales.hasNextPage;

  return {
    canHistory,
    canOnline,
    state,
    setState,
    channel,
    setChannel,
    now,
    inbox,
    phoneBySale: phonesOfSales(online.items),
    summary: isLoading ? 'Cargando…' : isError ? '' : summaryOf(state, inbox, hasMoreSales),
    autoAcceptBlocked: online.autoAcceptBlocked,
    unreadSince: salesUnreadSince ?? online.unreadSince,
    isLoading,
    isError,
    refetch: () => void refetch(),
    pulling: usePulledRefresh(refetch),
    hasMore: hasMoreSales || (online.hasMore && lacksOnlineOrders(inbox)),
    loadingMore: moreSales.isLoadingMore || online.isLoadingMore,
    loadMoreError: (readsSales && sales.isFetchNextPageError) || online.loadMoreError,
    // One button serves both lists, so a tap asks each for its next page. Sales are skipped when
    // the filter or the permissions leave them out.
    loadMore() {
      if (readsSales) moreSales.loadMore();
      online.loadMore();
    },
  };
}

/** Nobody is at work on a cancelled sale. */
const summaryOf = (state: InboxState, inbox: OrdersInbox, hasMoreSales: boolean) =>
  state === 'CANCELLED' || state === 'VOIDED'
    ? listSummary(inbox.active.length, null, 'pedidos', 'pedido')
    : inboxSummary(inbox, hasMoreSales);

/** All that wait to be accepted are there. Older online orders only lend their codes to their sales. */
const lacksOnlineOrders = ({ active, forgotten, channelBySale }: OrdersInbox) =>
  [...active, ...forgotten].some(
    ({ id, channel }) => isOnlineOriginChannel(channel) && !channelBySale.has(id),
  );

/**
 * Keyed by sale, not by online order, so a sale card can look up its customer's phone. Orders
 * without a sale or without a phone are left out.
 */
const phonesOfSales = (online: readonly OnlineOrder[]): ReadonlyMap<string, string> =>
  new Map(
    online.flatMap(({ convertedToPosOrderId: saleId, customerPhone }) =>
      saleId && customerPhone ? [[saleId, customerPhone]] : [],
    ),
  );

export type OrdersInboxState = ReturnType<typeof useOrdersInbox>;
