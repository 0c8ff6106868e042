import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useNeedsAttentionPrintJobs } from '@/printing/print-jobs/printJobQueries';

/** The jobs of the active branch of which nobody knows whether they came out on paper. */
export function usePrintHealth() {
  const branchId = useCurrentBranchId();
  const query = useNeedsAttentionPrintJobs(branchId, { enabled: Boolean(branchId) });
  const { data, errorUpdateCount, isFetching } = query;
  return {
    jobs: data ?? [],
    // A first reading that is tried again must not look like an empty list meanwhile.
    isError: query.isError || (!data && errorUpdateCount > 0),
    isReading: !data,
    isRefreshing: isFetching,
    refetch: () => void query.refetch(),
  };
}
