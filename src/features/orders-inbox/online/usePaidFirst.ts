import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isToBePaidFirst } from '@/domain/orders/online/channelRules';
import type { OnlineOrder } from '@/domain/orders/online/types';

/** Which orders the branch wants paid before its kitchen has them. */
export function usePaidFirst() {
  const { data: settings = {}, isLoading } = useBranchSettings(useCurrentBranchId());
  return {
    isLoading,
    isPaidFirst: (order: OnlineOrder) => isToBePaidFirst(order, settings),
  };
}
