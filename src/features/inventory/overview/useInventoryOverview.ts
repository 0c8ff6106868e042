/*
 * Reads the stock figures for the overview from one of two sources: the variants of the current
 * branch if stock is counted per branch, the ingredients of the whole business otherwise. Hooks
 * can't be called conditionally, so all three queries are called and those not wanted get false or
 * null.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useInventorySummary } from '@/domain/stock/branch-stock/branchStockQueries';
import {
  useAllInventoryItems,
  useInventoryItemsSummary,
} from '@/domain/stock/inventory/inventoryQueries';
import { sortByStockUrgency } from '@/domain/stock/inventory/stockHealth';
import { readTogether } from '@/shell/pages/pageQuery';
import { useIsStockPerBranch } from '../useIsStockPerBranch';

/**
 * How many urgent items are listed; belowReorderCount still tells the full number.
 */
const SHOWN = 5;

export function useInventoryOverview() {
  const canView = useCan(PERMISSIONS.INVENTORY_VIEW);
  const isPerBranch = useIsStockPerBranch();
  const branchId = useCurrentBranchId();
  const ofBusiness = useInventoryItemsSummary(canView && !isPerBranch);
  const low = useAllInventoryItems({ belowReorderPoint: true }, canView && !isPerBranch);
  const ofBranch = useInventorySummary(canView && isPerBranch ? branchId : null);
  const summary = isPerBranch ? ofBranch : ofBusiness;
  const { inventoryValue = '0', belowReorderCount = 0 } = summary.data ?? {};
  // The two summaries name their totals differently, so both are read and the one that fits is
  // returned.
  const { totalItems = 0 } = ofBusiness.data ?? {};
  const { totalVariants = 0 } = ofBranch.data ?? {};
  return {
    canView,
    isPerBranch,
    inventoryValue,
    totalItems: isPerBranch ? totalVariants : totalItems,
    belowReorderCount,
    attention: isPerBranch ? [] : sortByStockUrgency(low.data?.items ?? []).slice(0, SHOWN),
    /** What is shown together is read again together. */
    query: {
      data: summary.data,
      ...(isPerBranch ? readTogether(ofBranch) : readTogether(ofBusiness, low)),
    },
  };
}
