/*
 * Gathers the state of the online orders page: the paged list of the latest orders and the list of
 * waiting ones, merged into one, with loading, error, refresh and paging. Both queries are in use
 * only while the hook is enabled and a branch is known. The merged items also go to `passOnToSale`
 * in an effect, and to a check for pending orders that would be accepted by themselves if a till
 * were open.
 */
import { useEffect } from 'react';
import { useNextPage } from '@/core/cache/useNextPage';
import { useUnreadSince } from '@/core/cache/useUnreadSince';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import {
  infiniteOnlineOrdersQuery,
  useInfiniteOnlineOrders,
  useWaitingOnlineOrders,
  waitingOnlineOrdersQuery,
} from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { wouldAutoAccept } from '@/domain/orders/online/wouldAutoAccept';
import { LIST_PAGE_LIMIT, listSummary } from '@/ui';
import { passOnToSale } from '../acceptance/unheardPrepay';
import { usePaidFirst } from './usePaidFirst';

type Options = {
  enabled?: boolean;
  /** Orders that are read at a time. */
  limit?: number;
};

/** The online orders of the branch: the latest, and whichever older ones nobody has accepted yet. */
export function useOnlineOrdersPageState({
  enabled = true,
  limit = LIST_PAGE_LIMIT,
}: Options = {}) {
  const branchId = useCurrentBranchId();
  const isInUse = enabled && branchId !== null;
  const wanted = { limit, branchId };
  const pages = useInfiniteOnlineOrders(wanted, isInUse);
  const waiting = useWaitingOnlineOrders(branchId, isInUse);
  const parts = [pages, waiting];
  const paidFirst = usePaidFirst();

  const items = withWaiting(pages.data?.items ?? [], waiting.data ?? []);
  // Or a row would offer to accept what has to be paid first.
  const isLoading = parts.some((part) => part.isLoading) || (isInUse && paidFirst.isLoading);
  const more = useNextPage(pages);
  // Takes the same `wanted` as the query above, or its key would belong to another cache entry.
  const listUnreadSince = useUnreadSince(infiniteOnlineOrdersQuery(wanted).queryKey);
  const waitingUnreadSince = useUnreadSince(waitingOnlineOrdersQuery(branchId).queryKey);
  const autoAcceptBlocked = useAutoAcceptBlocked(items, isInUse);
  useEffect(() => items.forEach(passOnToSale), [items]);
  return {
    items,
    isLoading,
    isError: parts.some((part) => part.isLoadingError),
    summary: isLoading ? 'Cargando…' : listSummary(items.length, pages.data?.meta.total, 'pedidos'),
    unreadSince: listUnreadSince ?? waitingUnreadSince,
    autoAcceptBlocked,
    // In TanStack Query, `refetch` runs a disabled query too, so being in use has to be checked
    // here again.
    async refetch() {
      if (isInUse) await Promise.all(parts.map((part) => part.refetch()));
    },
    isRefreshing: parts.some((part) => part.isRefetching),
    pages,
    hasMore: pages.hasNextPage,
    loadMoreError: pages.isFetchNextPageError,
    ...more,
  };
}

function withWaiting(latest: readonly OnlineOrder[], waiting: readonly OnlineOrder[]) {
  // An order in both lists is kept once, in the copy from the pages: latest A, B and waiting B, C
  // give A, B, C. Waiting orders go to the end and are not sorted in by time.
  const known = new Set(latest.map(({ id }) => id));
  return [...latest, ...waiting.filter(({ id }) => !known.has(id))];
}

/** Without the till that the branch shares, nothing is accepted by itself: somebody has to open it. */
function useAutoAcceptBlocked(orders: readonly OnlineOrder[], isInUse: boolean) {
  const now = useMinute();
  const branchId = useCurrentBranchId();
  const maySell = useCan('POS_CREATE_ORDER');
  const { data: settings } = useBranchSettings(branchId);
  const till = useActiveSession(branchId, isInUse && maySell);
  // While the settings or the till are still loading the answer is false, so no warning flashes up
  // before it is known to be true. The same goes for a user who may not sell, for whom the till
  // isn't asked about, and for a branch that allows several open sessions.
  if (!maySell || !settings || settings.allowMultipleOpenSessions || till.isLoading || till.data) {
    return false;
  }
  return orders.some(
    (order) => order.status === 'PENDING' && wouldAutoAccept(order, settings, now),
  );
}
