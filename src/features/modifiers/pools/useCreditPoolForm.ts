import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import {
  useCreateCreditPool,
  useDeleteCreditPool,
  useUpdateCreditPool,
} from '@/domain/modifiers/creditPoolQueries';
import type { CreditPool } from '@/domain/modifiers/types';
import { typedCount } from '../typedCount';

export function useCreditPoolForm(
  productId: string,
  pool: CreditPool | undefined,
  onDone: () => void,
) {
  const [name, setName] = useState(pool?.name ?? '');
  const [credits, setCredits] = useState(String(pool?.credits ?? ''));
  const [error, setError] = useState<string | null>(null);
  const creating = useCreateCreditPool(productId);
  const updating = useUpdateCreditPool(productId);
  const deleting = useDeleteCreditPool(productId);
  const isPending = creating.isPending || updating.isPending;
  const isBusy = isPending || deleting.isPending;
  const outcome = {
    onSuccess: onDone,
    onError: (failure: unknown) => setError(errorText(failure)),
  };

  function submit() {
    if (isBusy) return;
    const input = { name: name.trim(), credits: typedCount(credits) };
    if (!input.name) return setError('El nombre es obligatorio.');
    if (input.credits === 0) return setError('Los créditos deben ser un número mayor a 0.');
    setError(null);
    if (pool) updating.mutate({ id: pool.id, input }, outcome);
    else creating.mutate(input, outcome);
  }

  function remove() {
    if (isBusy || !pool) return;
    setError(null);
    deleting.mutate(pool.id, outcome);
  }

  return {
    name,
    setName,
    credits,
    setCredits,
    error,
    submit,
    remove,
    isPending,
    isDeleting: deleting.isPending,
  };
}
