import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { buildReceiptMeta, type ReceiptExtra } from './buildReceiptMeta';

/** Heads the receipts that the signed-in person prints in the active branch. */
export function useReceiptMeta() {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const cashierName = useCurrentUser()?.name ?? null;
  return (extra: ReceiptExtra = {}) => buildReceiptMeta(settings, { cashierName, ...extra });
}
