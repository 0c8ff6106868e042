/*
 * Gives one promotion its coupon codes and the means to add and remove them. Typed fields are
 * checked first and then sent, and a toast tells how each write ended. Adding and removing each
 * have their own guard, so one can run while the other does, and each has its own busy state.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useCreatePromotionCode,
  useDeletePromotionCode,
  usePromotionCodes,
} from '@/domain/sales/promotions/promotionCodeQueries';
import { confirmDestructive } from '@/ui';
import { codeProblem, NEW_CODE, newCode } from './promotionCode';

/** A promotion's coupons. Each is written the moment that it is added or removed. */
export function usePromotionCodesSection(promotionId: string) {
  const { data, isPending: isLoading, isLoadingError: isError, refetch } = usePromotionCodes();
  const { mutateAsync: create } = useCreatePromotionCode();
  const { mutateAsync: remove } = useDeletePromotionCode();
  const adding = useOneAtATime();
  const removing = useOneAtATime();
  const [fields, setFields] = useState(NEW_CODE);
  const [error, setError] = useState<string | null>(null);

  // Answers with true or false instead of throwing, so that `add` knows whether to clear the
  // fields.
  async function write(send: () => Promise<unknown>, doneText: string) {
    try {
      await send();
      addToast({ title: doneText, color: 'success' });
      return true;
    } catch (failure) {
      showErrorToast(failure);
      return false;
    }
  }

  async function add() {
    const isCreated = await write(() => create(newCode(promotionId, fields)), 'Código creado');
    // After a failure the typed code stays for another try.
    if (isCreated) setFields(NEW_CODE);
  }

  // The query holds the codes of every promotion. Empty while it loads.
  const codes = (data ?? []).filter((code) => code.promotionId === promotionId);
  const removeCode = (id: string) =>
    void removing.run(() => write(() => remove(id), 'Código eliminado'));

  return {
    codes,
    isLoading,
    isError,
    retry: () => void refetch(),
    fields,
    change: (changes: Partial<typeof NEW_CODE>) =>
      setFields((before) => ({ ...before, ...changes })),
    error,
    addCode() {
      const problem = codeProblem(fields);
      // Null also clears the message of an earlier attempt.
      setError(problem);
      if (!problem) void adding.run(add);
    },
    removeCode(id: string) {
      // Counts this promotion's codes only. One of two goes at once; the one left after it needs a
      // confirmation.
      if (codes.length > 1) removeCode(id);
      else confirmDestructive({ ...LAST_CODE, onConfirm: () => removeCode(id) });
    },
    isAdding: adding.isRunning,
    isRemoving: removing.isRunning,
  };
}

/** Whoever ends a campaign by its coupon would give the discount to everybody. */
const LAST_CODE = {
  title: 'Quitar el último código',
  message:
    'Sin códigos, la promoción se aplica sola a todas las ventas. Si querés terminarla, desactivala.',
  confirmLabel: 'Quitar',
};
