import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranch, useBranch } from './branchQueries';

/*
 * By whose clocks a branch works, wherever the device thinks that it is. Until the branch is read, and for people
 * who may not see it, those of its business.
 */

export function useBranchZone(branchId: string | null): string {
  const zoneOfBusiness = useCurrentUserStore(({ timeZone }) => timeZone);
  return useBranch(branchId).data?.timeZone || zoneOfBusiness;
}

export const knownBranchZone = (branchId: string): string =>
  knownBranch(queryClient, branchId)?.timeZone || useCurrentUserStore.getState().timeZone;
