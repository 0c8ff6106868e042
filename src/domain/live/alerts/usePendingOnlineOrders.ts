import { usePermission } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useWaitingOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';

export type PendingOnlineOrders = {
  /** Whether this user is told about online orders at all. */
  isWatched: boolean;
  /** How many wait to be accepted at the active branch; null until it is known. */
  count: number | null;
  waiting: readonly OnlineOrder[];
};

const NONE: readonly OnlineOrder[] = [];

export function usePendingOnlineOrders(): PendingOnlineOrders {
  const branchId = useCurrentBranchId();
  const isWatched = usePermission('ONLINE_ORDER_VIEW') && branchId !== null;
  const { data } = useWaitingOnlineOrders(branchId, isWatched);
  const waiting = isWatched ? data : undefined;
  return { isWatched, count: waiting?.length ?? null, waiting: waiting ?? NONE };
}
