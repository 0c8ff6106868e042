/*
 * Pairs each active method of the business with its record at the branch, and switches methods on
 * or off there. The caller brings the catalogue query; the records are queried here, and both feed
 * the loading and error states.
 */
import type { BranchPaymentMethod, PosPaymentMethod } from '../types';
import {
  useBranchPaymentMethods,
  useCreateBranchPaymentMethod,
  useUpdateBranchPaymentMethod,
} from './branchMethodQueries';
import type { usePosPaymentMethods } from './paymentMethodQueries';

export type BranchMethodRow = {
  catalog: PosPaymentMethod;
  /** The method's record at the branch. */
  branch: BranchPaymentMethod | null;
};

/** What a branch makes of every method that the business uses. */
export function useBranchMethods(
  branchId: string,
  catalogue: ReturnType<typeof usePosPaymentMethods>,
) {
  const branchMethods = useBranchPaymentMethods(branchId);
  const create = useCreateBranchPaymentMethod(branchId);
  const update = useUpdateBranchPaymentMethod(branchId);

  // If two records name the same method, the last one wins. Null also comes back while the records
  // are loading, and setEnabled would then create one, so rows count only after loading.
  const recordOf = ({ id }: PosPaymentMethod) =>
    branchMethods.data?.findLast((one) => one.posPaymentMethodId === id) ?? null;

  // isLoadingError is true only when the first read failed. A failed refetch leaves the rows in
  // place.
  return {
    rows: (catalogue.data ?? [])
      .filter(({ isActive }) => isActive)
      .map((catalog): BranchMethodRow => ({ catalog, branch: recordOf(catalog) })),
    isLoading: catalogue.isLoading || branchMethods.isLoading,
    isError: catalogue.isLoadingError || branchMethods.isLoadingError,
    refetch: () => Promise.all([catalogue.refetch(), branchMethods.refetch()]),
    /** Whether the branch takes it. */
    setEnabled: ({ catalog, branch }: BranchMethodRow, isEnabled: boolean) =>
      branch
        ? update.mutateAsync({ id: branch.id, isEnabled })
        : create.mutateAsync({ posPaymentMethodId: catalog.id, isEnabled }),
  };
}
