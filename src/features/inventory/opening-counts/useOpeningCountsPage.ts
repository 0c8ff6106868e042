/*
 * Gathers the count history, the adjust permission and the branch's working day into one plain
 * object for a screen.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import {
  useOpeningCountHistory,
  useOpeningCountStatus,
} from '@/domain/stock/opening-counts/openingCountQueries';

export function useOpeningCountsPage() {
  const history = useOpeningCountHistory();
  // Without the permission or the status data, amendableDate is undefined and so matches no dated
  // entry.
  const { data: status } = useOpeningCountStatus(useCurrentBranchId());
  const mayAmend = useCan(PERMISSIONS.INVENTORY_ADJUST);
  return {
    entries: history.data ?? [],
    /** The only day whose count can still be corrected. */
    amendableDate: mayAmend ? status?.businessDate : undefined,
    isLoading: history.isLoading,
    isError: history.isLoadingError,
    isRefreshing: history.isRefetching,
    // void drops the promise, so callers can't wait for the result.
    refetch: () => void history.refetch(),
  };
}
