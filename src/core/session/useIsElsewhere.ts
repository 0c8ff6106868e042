import { useCurrentBranchId, useCurrentUserStore } from './currentUserStore';

/** Whether a record of this branch is none of the one where the user works now. */
export const isElsewhere = (branchId: string | null | undefined): boolean =>
  differs(branchId, useCurrentUserStore.getState().activeBranchId);

export const useIsElsewhere = (branchId: string | null | undefined): boolean =>
  useCurrentUserStore(({ activeBranchId }) => differs(branchId, activeBranchId));

/** For the rows of a list, which can't ask one by one. */
export function useWhetherElsewhere() {
  const activeBranchId = useCurrentBranchId();
  return (branchId: string | null | undefined) => differs(branchId, activeBranchId);
}

const differs = (branchId: string | null | undefined, activeBranchId: string | null) =>
  Boolean(branchId && activeBranchId && branchId !== activeBranchId);
