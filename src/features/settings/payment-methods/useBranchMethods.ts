/*
 * Joins the catalogue with the branch's own records into one row per active method, and writes the
 * switch of a row. A method the branch has never set up has `branch` null, which tells the write
 * to create a record instead of updating one.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import {
  useBranchPaymentMethods,
  useCreateBranchPaymentMethod,
  useUpdateBranchPaymentMethod,
} from '@/domain/sales/payments/branchMethodQueries';
import { usePosPaymentMethods } from '@/domain/sales/payments/paymentMethodQueries';
import type { BranchPaymentMethod, PosPaymentMethod } from '@/domain/sales/payments/types';

export type BranchMethodRow = {
  catalog: PosPaymentMethod;
  /** The method's record at the branch. */
  branch: BranchPaymentMethod | null;
};

/** What the branch makes of every method that the business uses. */
export function useBranchMethods(branchId: string) {
  const catalogue = usePosPaymentMethods();
  const branchMethods = useBranchPaymentMethods(branchId);
  const create = useCreateBranchPaymentMethod(branchId);
  const update = useUpdateBranchPaymentMethod(branchId);
  const { run, isRunning } = useOneAtATime();

  // Chosen by the record, not by `isEnabled`: switching off a method that has no record also
  // creates one, with `isEnabled` false.
  const write = ({ catalog, branch }: BranchMethodRow, isEnabled: boolean) =>
    branch
      ? update.mutateAsync({ id: branch.id, isEnabled })
      : create.mutateAsync({ posPaymentMethodId: catalog.id, isEnabled });

  // Inactive methods are dropped before the join. If a branch has two records for one method,
  // `findLast` takes the later in the list.
  return {
    merged: (catalogue.data ?? [])
      .filter(({ isActive }) => isActive)
      .map(
        (catalog): BranchMethodRow => ({
          catalog,
          branch:
            branchMethods.data?.findLast((one) => one.posPaymentMethodId === catalog.id) ?? null,
        }),
      ),
    isLoading: catalogue.isLoading || branchMethods.isLoading,
    isError: catalogue.isLoadingError || branchMethods.isLoadingError,
    // Fetches both lists, whichever of them failed.
    refetch: () => Promise.all([catalogue.refetch(), branchMethods.refetch()]),
    toggle: (row: BranchMethodRow, isEnabled: boolean) =>
      run(() => write(row, isEnabled).catch(showErrorToast)),
    isMutating: isRunning,
  };
}
