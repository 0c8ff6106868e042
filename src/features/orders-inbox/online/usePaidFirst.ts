/*
 * Tells by the current branch's settings whether an order has to be paid first, and counts as
 * loading until they are first read or `useWaitsInVain` gives up.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isToBePaidFirst } from '@/domain/orders/online/channelRules';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';

/** Which orders the branch wants paid before its kitchen has them. */
export function usePaidFirst() {
  const { data: settings = {}, isLoading, isFetched } = useBranchSettings(useCurrentBranchId());
  const isAwaited = isLoading && !isFetched;
  const isInVain = useWaitsInVain(isAwaited);
  return {
    isLoading: isAwaited && !isInVain,
    // Judged by empty settings until the real ones arrive.
    isPaidFirst: (order: OnlineOrder) => isToBePaidFirst(order, settings),
  };
}
