import { queryClient } from '@/core/cache/queryClient';
import { readNow } from '@/core/cache/readNow';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { MY_PERMISSIONS_KEY } from '@/core/session/useSyncMyPermissions';
import { readBranchSettings } from '@/domain/branches/branchQueries';
import { activeSessionQuery } from '@/domain/open-till/openTillQueries';

/**
 * What `whoCharges` goes by: the office may have changed it since, also what the person at the device works as, or a
 * colleague has opened the till.
 */
export async function readChargeRules() {
  const { activeBranchId } = useCurrentUserStore.getState();
  if (!activeBranchId) return;
  await Promise.all([
    readBranchSettings(queryClient, activeBranchId),
    readNow(queryClient, activeSessionQuery(activeBranchId)),
    queryClient.refetchQueries({ queryKey: MY_PERMISSIONS_KEY }),
  ]);
}
