/*
 * Keeps the typed fields of a tax rate and turns them into one create, update or delete. `submit`
 * validates and picks the write, `remove` deletes, and both hand the running promise to `finish`,
 * which settles errors and closing in one place.
 */
import { useState } from 'react';
import { type ErrorMessage, extractErrorMessage } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { isUnanswered } from '@/core/errors/httpStatus';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useIsMounted } from '@/core/writes/useIsMounted';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import {
  useCreateTaxRate,
  useDeleteTaxRate,
  useUpdateTaxRate,
} from '@/domain/branches/tax-rates/taxRateQueries';
import { parsePercentage } from './taxRateRules';

export function useTaxRateForm(rate: TaxRate | undefined, onDone: () => void) {
  const { fields, changes, change } = useRecordForm({
    name: rate?.name ?? '',
    percentage: String(rate?.percentage ?? ''),
    isDefault: rate?.isDefault ?? false,
    isActive: rate?.isActive ?? true,
  });
  const [error, setError] = useState<ErrorMessage | null>(null);
  const creating = useCreateTaxRate();
  const updating = useUpdateTaxRate();
  const deleting = useDeleteTaxRate();
  const isPending = creating.isPending || updating.isPending;
  const isMounted = useIsMounted();

  // Closes through onDone only after success; a failure keeps the form open with what was typed.
  async function finish(write: Promise<unknown>) {
    setError(null);
    try {
      await write;
    } catch (failure) {
      // Once the sheet is gone there is no form to show the error in, so a toast tells it instead.
      if (isMounted()) setError(rate ? extractErrorMessage(failure) : creationError(failure));
      else showErrorToast(failure);
      return;
    }
    if (isMounted()) onDone();
  }

  function submit() {
    // The text fields call submit from the keyboard, past the button's disabled state, so a second
    // write has to be stopped here.
    if (isPending || deleting.isPending) return;
    const name = fields.name.trim();
    if (!name) return setError({ title: 'El nombre es obligatorio.' });
    const percentage = parsePercentage(fields.percentage);
    if (percentage.error !== undefined) return setError({ title: percentage.error });
    // The trimmed name and the parsed percentage replace the typed texts. If only the name was
    // changed, to " IVA ", an update sends { name: "IVA" }.
    const input = { ...fields, name, percentage: percentage.value };
    // The rest may have been changed by somebody else since.
    const touched = Object.entries(input).filter(([field]) => field in changes);
    // A new rate sends every field, defaults included. An edit without changes closes with no
    // request.
    if (!rate) void finish(creating.mutateAsync(input));
    else if (touched.length === 0) onDone();
    else void finish(updating.mutateAsync({ id: rate.id, input: Object.fromEntries(touched) }));
  }

  return {
    ...fields,
    change,
    error,
    submit,
    remove: () => rate && void finish(deleting.mutateAsync(rate.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}

/** Repeated after a lost answer, it would leave two rates of the same name. */
function creationError(failure: unknown): ErrorMessage {
  // Only the description is replaced below; the title still tells what failed.
  const message = extractErrorMessage(failure);
  return isUnanswered(failure)
    ? { ...message, description: 'Puede que ya esté creada: revisá la lista antes de repetir.' }
    : message;
}
