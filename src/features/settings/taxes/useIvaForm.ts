/*
 * Keeps the IVA mode picked for the active branch until it is saved. The field starts from the
 * branch's settings, or from the mode in the session store while those give none.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { taxModeOfBranch } from '@/domain/sales/cart/cartTotals';

/** Whether the prices of the active branch include IVA. */
export function useIvaForm() {
  const query = useBranchSettingsPatch();
  const modeInForce = useCurrentUserStore(taxModeOfBranch);
  const { fields, change, isChanged, reset } = useRecordForm({
    taxMode: query.settings?.taxMode ?? modeInForce,
  });
  return {
    query,
    fields,
    change,
    isChanged: query.canEdit && isChanged,
    async save() {
      // The form is reset only after a successful save, so a failed one keeps the choice for
      // another try.
      if (await query.save(fields)) reset();
    },
  };
}

export type IvaForm = ReturnType<typeof useIvaForm>;
