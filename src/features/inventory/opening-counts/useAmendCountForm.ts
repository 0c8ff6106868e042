import { useState } from 'react';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useAmendOpeningCount } from '@/domain/stock/opening-counts/openingCountWrites';
import type { OpeningCountEntry } from '@/domain/stock/opening-counts/types';
import { useTypedQuantities } from '@/domain/stock/opening-counts/useTypedQuantities';
import { changedLines } from './changedLines';

const MIN_REASON_LENGTH = 3;

export function useAmendCountForm({ id, lines }: OpeningCountEntry) {
  const amending = useAmendOpeningCount();
  const [isEditing, setEditing] = useState(false);
  const { values, setValue, clear } = useTypedQuantities(lines);
  const [reason, setReason] = useState('');
  // What was typed in the old one is gone, and a second tap would save the rest.
  const hasNewUnit = useChangedJustNow(lines.map(({ unit }) => unit).join());
  const changed = changedLines(lines, values);
  const missing =
    (changed.length === 0 && 'Corregí al menos una cantidad para guardar.') ||
    (reason.trim().length < MIN_REASON_LENGTH && 'Escribí el motivo para guardar.') ||
    null;

  function close() {
    setEditing(false);
    // The next correction begins with what is recorded by then.
    clear();
    setReason('');
  }

  return {
    isEditing,
    open: () => setEditing(true),
    close,
    values,
    setValue,
    reason,
    setReason,
    /** What keeps the correction from being saved, in words. */
    missing,
    isSubmitting: amending.isPending || hasNewUnit,
    submit: () =>
      amending.mutate(
        { entryId: id, lines: changed, shown: lines, reason: reason.trim() },
        { onSuccess: close },
      ),
  };
}
