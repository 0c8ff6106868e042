import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import { useHomeSummary } from '@/domain/reports/homeSummaryQuery';
import { buildActivity } from './activityEvents';

const LATEST_ORDERS = { limit: 15 };

export function useActivityFeed() {
  const summary = useHomeSummary();
  const canOnline = useCan(PERMISSIONS.ONLINE_ORDER_VIEW);
  const online = useOnlineOrders(LATEST_ORDERS, { enabled: canOnline });
  return {
    events: buildActivity((canOnline && online.data?.items) || [], summary.data),
    isPending: summary.isPending || (canOnline && online.isPending),
    isError: summary.isError,
    isRefetching: summary.isRefetching || online.isRefetching,
    refetch: () => Promise.all([summary.refetch(), canOnline && online.refetch()]),
  };
}
