import { addToast } from '@/core/notices/addToast';
import {
  useBranchPaymentMethods,
  useCreateBranchPaymentMethod,
  useUpdateBranchPaymentMethod,
} from '@/domain/sales/payments/branchMethodQueries';
import { usePosPaymentMethods } from '@/domain/sales/payments/paymentMethodQueries';
import type { BranchPaymentMethod, PosPaymentMethod } from '@/domain/sales/payments/types';
import { useStepWrites } from '../useStepWrites';

export type PaymentMethodRow = {
  catalog: PosPaymentMethod;
  branch: BranchPaymentMethod | null;
  accepted: boolean;
  hasSurcharge: boolean;
};

export type PaymentsStepState = ReturnType<typeof useBranchSetupPaymentsStep>;

const rowOf = (
  catalog: PosPaymentMethod,
  branchMethods: readonly BranchPaymentMethod[],
): PaymentMethodRow => {
  const branch = branchMethods.find((one) => one.posPaymentMethodId === catalog.id) ?? null;
  return {
    catalog,
    branch,
    accepted: branch?.isEnabled ?? true,
    hasSurcharge: Boolean(
      branch?.surchargeEnabled && branch.surchargeMode && branch.surchargeValue !== null,
    ),
  };
};

/** Every switch is written at once, so there is nothing to save at the end. */
export function useBranchSetupPaymentsStep(branchId: string) {
  const catalogue = usePosPaymentMethods(Boolean(branchId), branchId);
  const branchMethods = useBranchPaymentMethods(branchId);
  const create = useCreateBranchPaymentMethod(branchId);
  const update = useUpdateBranchPaymentMethod(branchId);
  const writes = useStepWrites(branchId);

  const methods = (catalogue.data ?? [])
    .filter(({ isActive }) => isActive)
    .map((method) => rowOf(method, branchMethods.data ?? []));
  const acceptedCount = methods.filter(({ accepted }) => accepted).length;

  function write({ catalog, branch }: PaymentMethodRow, isEnabled: boolean) {
    if (branch) return update.mutateAsync({ id: branch.id, isEnabled });
    return create.mutateAsync({ posPaymentMethodId: catalog.id, isEnabled });
  }

  return {
    isLoading: catalogue.isLoading || branchMethods.isLoading,
    isError: catalogue.isLoadingError || branchMethods.isLoadingError,
    methods,
    acceptedCount,
    async setAccepted(row: PaymentMethodRow, accepted: boolean) {
      if (accepted === row.accepted) return true;
      if (!accepted && acceptedCount <= 1) {
        addToast({ title: 'Dejá al menos un método de pago habilitado', color: 'danger' });
        return false;
      }
      return writes.send(() => write(row, accepted));
    },
    isSaving: writes.isSaving,
  };
}
