import { useBranches } from '@/domain/branches/branchQueries';
import { LIST_PAGE_LIMIT, listSummary } from '@/ui';

export function useBranchesPageState() {
  const query = useBranches({ limit: LIST_PAGE_LIMIT });
  const items = query.data?.items ?? [];
  return {
    query,
    items,
    summary: listSummary(items.length, query.data?.meta.total, 'sucursales', 'sucursal'),
  };
}
