/*
 * Watches the readings that the set-up steps rest on and offers a single retry for those that
 * failed.
 */
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useBranch, useBranchSettings } from '@/domain/branches/branchQueries';
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { useOnlineStoreConfig } from '@/domain/online-store/branch-store/onlineConfigQueries';
import { useBranchPaymentMethods } from '@/domain/sales/payments/methods/branchMethodQueries';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';

/** Reads again what the steps are still missing; undefined while nothing has failed. */
export function useFailedReads(branchId: string) {
  // The same condition as in the online step, so both ask for the config with the same id.
  const canManageStore = useCanAt(branchId, PERMISSIONS.ONLINE_STORE_MANAGE);
  const reads = [
    useBranch(branchId),
    useBranchSettings(branchId),
    useTaxRates(),
    usePosPaymentMethods(true, branchId),
    useBranchPaymentMethods(branchId),
    useOnlineStoreConfig(canManageStore ? branchId : ''),
  ];
  // isLoadingError holds only for a query that failed before it had any data; a failed refetch
  // over earlier data doesn't count.
  const failed = reads.filter(({ isLoadingError }) => isLoadingError);
  // If two of the readings failed, the retry asks for those two and leaves the others alone.
  // Nobody waits for the answers.
  return failed.length > 0 ? () => failed.forEach(({ refetch }) => void refetch()) : undefined;
}
