import { useState } from 'react';
import { type ErrorMessage, extractErrorMessage } from '@/core/errors/errorMessage';
import type { TaxRate } from '@/domain/tax-rates/taxRate';
import {
  useCreateTaxRate,
  useDeleteTaxRate,
  useUpdateTaxRate,
} from '@/domain/tax-rates/taxRateQueries';
import { parsePercentage } from './taxRateRules';

export function useTaxRateForm(rate: TaxRate | undefined, onDone: () => void) {
  const [fields, setFields] = useState({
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
  const outcome = {
    onSuccess: onDone,
    onError: (failure: unknown) => setError(extractErrorMessage(failure)),
  };

  function submit() {
    if (isPending || deleting.isPending) return;
    const name = fields.name.trim();
    if (!name) return setError({ title: 'El nombre es obligatorio.' });
    const percentage = parsePercentage(fields.percentage);
    if (percentage.error !== undefined) return setError({ title: percentage.error });
    setError(null);
    const input = { ...fields, name, percentage: percentage.value };
    if (rate) updating.mutate({ id: rate.id, input }, outcome);
    else creating.mutate(input, outcome);
  }

  return {
    ...fields,
    change: (changes: Partial<typeof fields>) => setFields((before) => ({ ...before, ...changes })),
    error,
    submit,
    remove: () => rate && deleting.mutate(rate.id, outcome),
    isPending,
    isDeleting: deleting.isPending,
  };
}
