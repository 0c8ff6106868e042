/*
 * Joins the home summary, the web orders and the unchecked closings into one list of events with
 * one shared state. The summary carries the page: its failed first read is the error, while orders
 * that fail just stay out of the list.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import { useHomeSummary } from '@/domain/reports/homeSummaryQuery';
import { readTogether } from '@/shell/pages/pageQuery';
import { useUncheckedClosings } from '../useUncheckedClosings';
import { buildActivity } from './activityEvents';

const ORDERS_SHOWN = 15;

export function useActivityFeed() {
  const summary = useHomeSummary();
  const canOnline = useCan(PERMISSIONS.ONLINE_ORDER_VIEW);
  const branchId = useCurrentBranchId();
  // A disabled query without data stays pending for good. isAwaited therefore asks canOnline
  // first; otherwise whoever lacks the permission would wait without end.
  const online = useOnlineOrders({ limit: ORDERS_SHOWN, branchId }, { enabled: canOnline });
  const uncheckedIds = useUncheckedClosings(Boolean(summary.data?.recentClosures?.length));
  // After a failure each new try counts as the first one: the rest of the day doesn't wait for it.
  const isAwaited = canOnline && online.isPending && !online.isFetched;
  return {
    events: buildActivity((canOnline && online.data?.items) || [], summary.data, uncheckedIds),
    isPending: summary.isPending || isAwaited,
    isError: summary.isLoadingError,
    isRefetching: summary.isRefetching || online.isRefetching,
    refetch: readTogether(summary, ...(canOnline ? [online] : [])).refetch,
  };
}
