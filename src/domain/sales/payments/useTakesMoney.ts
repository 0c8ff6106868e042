import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';

/** Whether whoever works here charges. A branch may leave that to those who handle its till. */
export function useTakesMoney(): boolean {
  const isWaiter = useCurrentUser()?.userType === 'WAITER';
  const settings = useBranchSettings(useCurrentBranchId()).data;
  return !isWaiter || settings?.allowWaiterCharge !== false;
}
