import { usePermission } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useWaitingOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';

export type PendingOnlineOrders = {
  /** Whether this user is told about online orders at all. */
  isWatched: boolean;
  branchId: string | null;
  /** Those that wait to be accepted at the branch; null until they are known. */
  waiting: readonly OnlineOrder[] | null;
};

export function usePendingOnlineOrders(): PendingOnlineOrders {
  const branchId = useCurrentBranchId();
  const isWatched = usePermission('ONLINE_ORDER_VIEW') && branchId !== null;
  const { data = null } = useWaitingOnlineOrders(branchId, isWatched);
  return { isWatched, branchId, waiting: isWatched ? data : null };
}
