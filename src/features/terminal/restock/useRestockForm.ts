import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useOpeningCountStatus } from '@/domain/stock/opening-counts/openingCountQueries';
import { useRestockLimitedItem } from '@/domain/stock/opening-counts/openingCountWrites';
import type { LimitedItem } from '@/domain/stock/opening-counts/types';
import { useTypedQuantities } from '@/domain/stock/opening-counts/useTypedQuantities';

/** What arrived during the day of something that is sold only while it lasts. */
export function useRestockForm(onDone: () => void) {
  const branchId = useCurrentUserStore((user) => user.activeBranchId);
  const status = useOpeningCountStatus(branchId);
  const restocking = useRestockLimitedItem();
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const items = status.data?.items ?? [];
  const selected = items.find(({ inventoryItemId }) => inventoryItemId === selectedId);
  const { values, setValue, clear } = useTypedQuantities(items);
  const amount = values[selectedId ?? ''] ?? '';
  const quantity = Number(amount);
  const hasAmount = quantity > 0;
  const canSubmit = selected !== undefined && hasAmount && !restocking.isPending;
  const { error } = restocking;
  // Whether an unheard delivery was added shows in what there is, once that has been read.
  const isUnheard = error !== null && mayBeDone(error);
  const isUnread = status.isRefetchError || (isUnheard && status.isFetching);
  return {
    isLoading: status.isLoading,
    /** Nothing is known of the branch's limited items. */
    hasFailed: status.isError && !status.data,
    retry: () => void status.refetch(),
    isReading: status.isFetching,
    /** Could not be read again. Who adds to it may do so for the second time. */
    isStockOld: isUnread && !restocking.isPending,
    items,
    selected,
    select(item: LimitedItem | null) {
      setSelectedId(item?.inventoryItemId ?? null);
      clear();
      restocking.reset();
    },
    amount,
    setAmount: (text: string) => selectedId && setValue(selectedId, text),
    hasAmount,
    canSubmit,
    submit() {
      if (!canSubmit) return;
      const { inventoryItemId } = selected;
      const delivery = { inventoryItemId, quantity, shown: [selected] };
      restocking.mutate(delivery, {
        onSuccess: onDone,
        // Whoever only presses on would add it twice.
        onError: (failure) => failure instanceof EarlierWriteError && clear(),
      });
    },
    isSubmitting: restocking.isPending,
    errorMessage: error && restockErrorText(error),
  };
}

export type RestockForm = ReturnType<typeof useRestockForm>;

function restockErrorText(error: Error) {
  if (error instanceof EarlierWriteError) return error.message;
  return mayBeDone(error)
    ? 'No llegó la respuesta y puede que ya esté sumado: revisá cuánto hay ahora antes de repetir.'
    : errorText(error);
}
