import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import {
  useInventoryItems,
  useInventoryItemsSummary,
} from '@/domain/stock/inventory/inventoryQueries';
import { sortByStockUrgency } from '@/domain/stock/inventory/stockHealth';

const MOST_URGENT = { belowReorderPoint: true, limit: 5 };

export function useInventoryOverview() {
  const canView = useCan(PERMISSIONS.INVENTORY_VIEW);
  const summary = useInventoryItemsSummary(canView);
  const urgent = useInventoryItems(MOST_URGENT, canView);
  const { inventoryValue = '0', totalItems = 0, belowReorderCount = 0 } = summary.data ?? {};
  return {
    canView,
    inventoryValue,
    totalItems,
    belowReorderCount,
    attention: sortByStockUrgency(urgent.data?.items ?? []),
    /** Both are read again together. */
    query: {
      ...summary,
      isStale: summary.isStale || urgent.isStale,
      async refetch(options?: { cancelRefetch?: boolean }) {
        const [answer] = await Promise.all([summary.refetch(options), urgent.refetch(options)]);
        return answer;
      },
    },
  };
}
