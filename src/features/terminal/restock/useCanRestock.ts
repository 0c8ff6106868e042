import { useCan } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useOpeningCountStatus } from '@/domain/stock/opening-counts/openingCountQueries';

/** Whether the branch limits anything by the day's count, and the user may add to it. */
export function useCanRestock() {
  const branchId = useCurrentUserStore((user) => user.activeBranchId);
  const mayCount = useCan('INVENTORY_OPENING_COUNT');
  const { data: status } = useOpeningCountStatus(branchId, mayCount);
  return mayCount && Boolean(status?.items.length);
}
