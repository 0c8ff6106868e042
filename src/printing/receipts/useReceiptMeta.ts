/*
 * Combines the settings of branch and business with the cashier's name, and returns a function
 * that adds the extras of a single receipt.
 */
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useTenantSettings } from '@/domain/branches/business-settings/tenantSettingsQueries';
import { buildReceiptMeta, type ReceiptExtra } from './buildReceiptMeta';

/** Heads the receipts that the signed-in person prints in the active branch. */
export function useReceiptMeta() {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const { data: business } = useTenantSettings();
  const cashierName = useCurrentUser()?.name ?? null;
  // The extras are spread last, so a `cashierName` among them replaces the signed-in person's.
  return (extra: ReceiptExtra = {}) =>
    buildReceiptMeta(settings, business, { cashierName, ...extra });
}
