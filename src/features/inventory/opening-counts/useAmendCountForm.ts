import { useState } from 'react';
import { typedQuantity } from '@/core/text/inventory';
import { useAmendOpeningCount } from '@/domain/stock/opening-counts/openingCountWrites';
import type { OpeningCountEntry } from '@/domain/stock/opening-counts/types';
import { changedLines } from './changedLines';

const MIN_REASON_LENGTH = 3;

export function useAmendCountForm({ id, lines }: OpeningCountEntry) {
  const amending = useAmendOpeningCount();
  const [isEditing, setEditing] = useState(false);
  const [values, setValues] = useState<Record<string, string>>({});
  const [reason, setReason] = useState('');
  const changed = changedLines(lines, values);
  const canSubmit =
    changed.length > 0 && reason.trim().length >= MIN_REASON_LENGTH && !amending.isPending;
  return {
    isEditing,
    setEditing,
    values,
    setValue: (itemId: string, text: string) =>
      setValues((before) => ({ ...before, [itemId]: typedQuantity(text) })),
    reason,
    setReason,
    canSubmit,
    isSubmitting: amending.isPending,
    submit: () =>
      amending.mutate(
        { entryId: id, lines: changed, reason: reason.trim() },
        { onSuccess: () => setEditing(false) },
      ),
  };
}
