/*
 * Gives a page the branches and their summary, with an empty list until data arrives.
 */
import { useBranches } from '@/domain/branches/branchQueries';
import { listSummary } from '@/ui';

export function useBranchesPageState() {
  const query = useBranches();
  const items = query.data?.items ?? [];
  return {
    query,
    items,
    summary: listSummary(items.length, query.data?.meta.total, 'sucursales', 'sucursal'),
  };
}
