/*
 * Joins the catalogue of payment methods with the records of a branch into rows, and sends each
 * flipped switch through the step writes. It holds no form of its own: the rows come from
 * useBranchMethods, and their accepted count guards the last one.
 */
import { addToast } from '@/core/notices/addToast';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import {
  type BranchMethodRow,
  useBranchMethods,
} from '@/domain/sales/payments/methods/useBranchMethods';
import { useStepWrites } from '../useStepWrites';

type PaymentMethodRow = BranchMethodRow & { accepted: boolean; hasSurcharge: boolean };

export type PaymentsStepState = ReturnType<typeof useBranchSetupPaymentsStep>;

/**
 * A method the branch has no record for counts as accepted. A surcharge needs the switch, a mode
 * and a value, and a value of 0 is enough, since only null and undefined are ruled out.
 */
const rowOf = ({ catalog, branch }: BranchMethodRow): PaymentMethodRow => ({
  catalog,
  branch,
  accepted: branch?.isEnabled ?? true,
  hasSurcharge: Boolean(
    branch?.surchargeEnabled && branch.surchargeMode && branch.surchargeValue != null,
  ),
});

/** Every switch is written at once, so there is nothing to save at the end. */
export function useBranchSetupPaymentsStep(branchId: string) {
  const catalogue = usePosPaymentMethods(Boolean(branchId), branchId);
  const { rows, isLoading, isError, setEnabled } = useBranchMethods(branchId, catalogue);
  const writes = useStepWrites(branchId);
  const methods = rows.map(rowOf);
  const acceptedCount = methods.filter(({ accepted }) => accepted).length;

  return {
    isLoading,
    isError,
    methods,
    acceptedCount,
    async setAccepted(row: PaymentMethodRow, accepted: boolean) {
      if (accepted === row.accepted) return true;
      // With two accepted the count is 2 and one may go; with one left it is 1, and the answer is
      // false before anything is written.
      if (!accepted && acceptedCount <= 1) {
        addToast({ title: 'Dejá al menos un método de pago habilitado', color: 'danger' });
        return false;
      }
      return writes.send(() => setEnabled(row, accepted));
    },
    isSaving: writes.isSaving,
  };
}
