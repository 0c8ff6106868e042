import { usePermission } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';

export type PendingOnlineOrders = {
  /** Whether this user is told about online orders at all. */
  isWatched: boolean;
  /** How many wait to be accepted at the active branch; null until it is known. */
  count: number | null;
};

export function usePendingOnlineOrders(): PendingOnlineOrders {
  const branchId = useCurrentBranchId();
  const isWatched = usePermission('ONLINE_ORDER_VIEW') && branchId !== null;
  // One row is enough: only the total counts.
  const { data } = useOnlineOrders(
    { status: 'PENDING', limit: 1, ...(branchId && { branchId }) },
    { enabled: isWatched },
  );
  return { isWatched, count: isWatched && data ? data.meta.total : null };
}
