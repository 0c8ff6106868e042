/*
 * Chooses the stock view by inventory mode: the current branch's variants where each branch counts
 * its own, else the shared items, which need no branch.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { CentralizedStock } from './CentralizedStock';
import { DistributedStock } from './DistributedStock';

export function StockPage() {
  const branchId = useCurrentBranchId();
  return useIsStockPerBranch() ? <DistributedStock branchId={branchId} /> : <CentralizedStock />;
}
