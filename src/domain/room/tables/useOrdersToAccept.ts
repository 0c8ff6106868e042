import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useWaitingOnlineOrders } from '@/domain/orders/online/onlineOrderQueries';
import type { DiningTable } from './types';
import { withOrdersToAccept } from './withOrdersToAccept';

const NONE: never[] = [];

/** The same tables, with what guests ordered there by QR. Nothing for people who may not see it. */
export function useOrdersToAccept(tables: readonly DiningTable[] = NONE): DiningTable[] {
  const branchId = useCurrentBranchId();
  const canView = useCan('ONLINE_ORDER_VIEW');
  const { data: waiting = NONE } = useWaitingOnlineOrders(branchId, canView);
  return withOrdersToAccept(tables, waiting);
}
