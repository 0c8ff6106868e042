/*
 * Prefers the trimmed ticket header, then the branch's own trimmed name, then an empty string, and
 * reports loading while either query still loads.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranch, useBranchSettings } from './branchQueries';

/** The name that customers know from their receipts. */
export function usePublicName() {
  const branchId = useCurrentBranchId();
  const settings = useBranchSettings(branchId);
  const branch = useBranch(branchId);
  return {
    name: settings.data?.ticketHeaderText?.trim() || branch.data?.name.trim() || '',
    isLoading: settings.isLoading || branch.isLoading,
  };
}
