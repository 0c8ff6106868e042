import { useCan } from '@/core/permissions/grants';
import { useBranches, useMyWorkspaces } from './branchQueries';

/** Whether what holds for the business holds for another branch, too. Whoever works in one only may have to ask. */
export function useHasSeveralBranches(): boolean {
  const own = useMyWorkspaces().data?.items;
  const mayAsk = useCan('BRANCH_VIEW') && own !== undefined && own.length < 2;
  const all = useBranches({}, mayAsk).data?.items ?? [];
  return Math.max(own?.length ?? 0, all.length) > 1;
}
