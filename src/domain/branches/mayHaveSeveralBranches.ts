import type { QueryClient } from '@tanstack/react-query';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { loadBranches } from './branchQueries';

/** Whether branches may differ. Somebody who may not see the others can't tell. */
export async function mayHaveSeveralBranches(client: QueryClient): Promise<boolean> {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  if (!hasPermission(permissions, 'BRANCH_VIEW', activeBranchId)) return true;
  try {
    return (await loadBranches(client)).items.length > 1;
  } catch {
    return true;
  }
}
