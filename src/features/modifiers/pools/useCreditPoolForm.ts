import { useState } from 'react';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useCreateCreditPool,
  useDeleteCreditPool,
  useUpdateCreditPool,
} from '@/domain/catalog/modifiers/creditPoolQueries';
import type { CreditPool } from '@/domain/catalog/modifiers/types';
import { typedCount } from '../typedCount';

export function useCreditPoolForm(
  productId: string,
  pool: CreditPool | undefined,
  onDone: () => void,
) {
  const [name, setName] = useState(pool?.name ?? '');
  const [credits, setCredits] = useState(String(pool?.credits ?? ''));
  const creating = useCreateCreditPool(productId);
  const updating = useUpdateCreditPool(productId);
  const deleting = useDeleteCreditPool(productId);
  const { error, setError, finish } = useSheetWrites(onDone);
  const isPending = creating.isPending || updating.isPending;

  function submit() {
    if (isPending || deleting.isPending) return;
    const input = { name: name.trim(), credits: typedCount(credits) };
    if (!input.name) return setError('El nombre es obligatorio.');
    if (input.credits === 0) return setError('Los créditos deben ser un número mayor a 0.');
    void finish(pool ? updating.mutateAsync({ id: pool.id, input }) : creating.mutateAsync(input));
  }

  return {
    name,
    setName,
    credits,
    setCredits,
    error,
    submit,
    remove: () => pool && void finish(deleting.mutateAsync(pool.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}
