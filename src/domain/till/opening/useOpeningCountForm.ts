/*
 * Joins the status of the day's count, the typed quantities and the saving of them into one object
 * for the screens. Each render derives from the typed texts which lines are ready, how many are
 * missing and whether the count may be sent. `submit` is for the count's own button, `keep` for a
 * screen about to move on that must not lose a suggested count.
 */
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { countedQuantity } from '@/domain/stock/opening-counts/countedQuantity';
import { openingCountPrompt } from '@/domain/stock/opening-counts/openingCountPrompt';
import { useOpeningCountStatus } from '@/domain/stock/opening-counts/openingCountQueries';
import { useRecordOpeningCount } from '@/domain/stock/opening-counts/openingCountWrites';
import { useTypedQuantities } from '@/domain/stock/opening-counts/useTypedQuantities';

export type OpeningCountForm = ReturnType<typeof useOpeningCountForm>;

/** The day's count of what can be sold only while it lasts. */
export function useOpeningCountForm() {
  const canCount = useCan(PERMISSIONS.INVENTORY_OPENING_COUNT);
  const { data: status, isLoading } = useOpeningCountStatus(useCurrentBranchId());
  const recording = useRecordOpeningCount();
  const [isUnfinished, setUnfinished] = useState(false);

  const items = status?.items ?? [];
  const { values, setValue, clear } = useTypedQuantities(items);
  // The next morning's count begins anew.
  if (status?.done && Object.keys(values).length > 0) clear();
  const lines = items.flatMap(({ inventoryItemId }) => {
    const counted = countedQuantity(values[inventoryItemId]);
    return counted === null ? [] : [{ inventoryItemId, countedQuantity: counted }];
  });
  // A text that gives no quantity yields no line. With two items and only "1.2" typed there is one
  // line, so one is missing and `canSubmit` is false.
  const missing = items.length - lines.length;
  const prompt = openingCountPrompt(status, canCount);
  // Applies to a suggested count only; for any other prompt `keep` answers true without saving.
  const isUnsaved = prompt === 'suggested' && lines.length > 0;
  const canSubmit = items.length > 0 && missing === 0 && !recording.isPending;

  return {
    prompt,
    isLoading,
    items,
    values,
    setValue,
    missing,
    canSubmit,
    canCount,
    // `shown` carries the items as they stood on the screen, units included, along with the
    // quantities meant in those units.
    submit: () => canSubmit && recording.mutate({ lines, shown: items }),
    /** Before the screen goes, and what was typed with it. Answers whether it may go. */
    async keep(): Promise<boolean> {
      // Set before the early returns, so each call also clears a former mark. The returned
      // `isUnfinished` checks the current values again, and the message goes once the count is
      // complete or emptied.
      setUnfinished(isUnsaved && missing > 0);
      if (!isUnsaved) return true;
      if (!canSubmit) return false;
      // A failure becomes false instead of a rejection, and its text reaches the screen through
      // `errorMessage`.
      return recording.mutateAsync({ lines, shown: items }).then(
        () => true,
        () => false,
      );
    },
    isUnfinished: isUnfinished && isUnsaved && missing > 0,
    isSubmitting: recording.isPending,
    errorMessage: recording.error && errorText(recording.error, { log: false }),
    requireManagerPinToSkip: status?.requireManagerPinToSkip ?? false,
    businessDate: status?.businessDate ?? null,
  };
}
