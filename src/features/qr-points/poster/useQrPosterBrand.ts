/*
 * Prefers the current branch's receipt header; a blank one gives way to the branch's name, and
 * without either the answer is empty.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranch, useBranchSettings } from '@/domain/branches/branchQueries';

/** The name that customers know from their receipts. */
export function useQrPosterBrand(): string {
  const branchId = useCurrentBranchId();
  const { data: settings } = useBranchSettings(branchId);
  const { data: branch } = useBranch(branchId);
  return settings?.ticketHeaderText?.trim() || branch?.name.trim() || '';
}
