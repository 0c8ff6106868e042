import { useState } from 'react';
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useUpdateProduct } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';

type Availability = Pick<Product, 'salesChannel' | 'isActive'>;

export function useProductAvailability({ id, salesChannel, isActive }: Product) {
  const form = useRecordForm<Availability>({ salesChannel, isActive });
  const [error, setError] = useState<string | null>(null);
  const { mutateAsync: update, isPending } = useUpdateProduct();
  const isMounted = useIsMounted();

  async function save() {
    if (isPending) return;
    try {
      await update({ id, input: form.changes });
      form.reset();
      // Not before: what lies below would move up, under a finger that taps twice.
      setError(null);
      addToast({ title: 'Disponibilidad actualizada', color: 'success' });
    } catch (failure) {
      if (!isMounted()) return showErrorToast(failure);
      const { title, description } = extractErrorMessage(failure);
      setError(description ?? title);
    }
  }

  return {
    ...form.fields,
    isChanged: form.isChanged,
    isPending,
    error,
    save,
    change(fields: Partial<Availability>) {
      form.change(fields);
      setError(null);
    },
    discard() {
      form.reset();
      setError(null);
    },
  };
}
