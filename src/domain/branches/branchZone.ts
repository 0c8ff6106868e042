import { queryClient } from '@/core/cache/queryClient';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranch, useBranch } from './branchQueries';

/*
 * By whose clocks a branch works, wherever the device thinks that it is. Until the branch is read, and for people
 * who may not see it, those of its business.
 */

export function useBranchZone(branchId: string | null): string {
  const zoneOfBusiness = useCurrentUserStore(({ timeZone }) => timeZone);
  return useBranch(branchId).data?.timeZone || zoneOfBusiness;
}

/** Of the branch in which people work now. */
export const useZoneHere = (): string => useBranchZone(useCurrentBranchId());

export const zoneHere = (): string =>
  knownBranchZone(useCurrentUserStore.getState().activeBranchId);

export const knownBranchZone = (branchId: string | null): string =>
  knownBranch(queryClient, branchId)?.timeZone || useCurrentUserStore.getState().timeZone;
