import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { isUnanswered } from '@/core/errors/httpStatus';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { formatQuantity } from '@/core/text/quantity';
import {
  openingCountStatusQuery,
  useOpeningCountStatus,
} from '@/domain/stock/opening-counts/openingCountQueries';
import { useRestockLimitedItem } from '@/domain/stock/opening-counts/openingCountWrites';
import type { LimitedItem } from '@/domain/stock/opening-counts/types';

/** What arrived during the day of something that is sold only while it lasts. */
export function useRestockForm(onDone: () => void) {
  const branchId = useCurrentUserStore((user) => user.activeBranchId);
  const status = useOpeningCountStatus(branchId);
  const restocking = useRestockLimitedItem();
  const client = useQueryClient();
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const [amount, setAmount] = useState('');
  const items = status.data?.items ?? [];
  const selected = items.find(({ inventoryItemId }) => inventoryItemId === selectedId);
  const quantity = Number(amount);
  const hasAmount = quantity > 0;
  const canSubmit = selected !== undefined && hasAmount && !restocking.isPending;
  // Whether an unheard delivery was added shows in what there is, once that has been read.
  const isUnheard = restocking.error !== null && isUnanswered(restocking.error);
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
      setAmount('');
      restocking.reset();
    },
    amount,
    setAmount,
    hasAmount,
    canSubmit,
    submit() {
      if (!canSubmit) return;
      const delivery = { inventoryItemId: selected.inventoryItemId, quantity };
      restocking.mutate(delivery, {
        onSuccess() {
          const status = client.getQueryData(openingCountStatusQuery(branchId).queryKey);
          tellOfSurplus(selected, quantity, status?.items ?? []);
          onDone();
        },
      });
    },
    isSubmitting: restocking.isPending,
    errorMessage: restocking.error && restockErrorText(restocking.error),
  };
}

export type RestockForm = ReturnType<typeof useRestockForm>;

/** Systems repeat a request by themselves when its line breaks. Sales only take away, so that more is too much. */
function tellOfSurplus(before: LimitedItem, added: number, now: readonly LimitedItem[]) {
  const { inventoryItemId, name, unit, expectedQuantity } = before;
  const left = now.find((item) => item.inventoryItemId === inventoryItemId)?.expectedQuantity ?? 0;
  if (toDecimal(left).lessThanOrEqualTo(toDecimal(expectedQuantity).plus(added))) return;
  addToast({
    title: `${name}: puede que se haya sumado dos veces`,
    description: `Había ${formatQuantity(expectedQuantity)}, sumaste ${formatQuantity(added)} y ahora hay ${formatQuantity(left)} ${unit}. Si nadie más repuso, corregilo en Inventario › Ajustes.`,
    color: 'warning',
    timeout: 0,
  });
}

/** A repeated restock counts twice. */
const restockErrorText = (error: Error) =>
  isUnanswered(error)
    ? 'No llegó la respuesta y puede que ya esté sumado: revisá cuánto hay ahora antes de repetir.'
    : errorText(error);
