import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { showErrorToast } from '@/core/errors/errorToast';
import { useIsMounted } from '@/core/forms/useIsMounted';
import { useRecordForm } from '@/core/forms/useRecordForm';
import {
  useCreateCategory,
  useDeleteCategory,
  useUpdateCategory,
} from '@/domain/categories/categoryQueries';
import type { Category, CategoryInput } from '@/domain/categories/types';

export type CategoryFields = ReturnType<typeof fieldsOf>;

export function useCategoryForm(category: Category | undefined, onClose: () => void) {
  const { fields, changes, change } = useRecordForm(fieldsOf(category));
  const [error, setError] = useState<string | null>(null);
  const creating = useCreateCategory();
  const updating = useUpdateCategory();
  const deleting = useDeleteCategory();
  const isPending = creating.isPending || updating.isPending;
  const isMounted = useIsMounted();

  async function finish(write: Promise<unknown>) {
    setError(null);
    try {
      await write;
    } catch (failure) {
      if (isMounted()) setError(errorText(failure));
      else showErrorToast(failure);
      return;
    }
    if (isMounted()) onClose();
  }

  function submit() {
    if (isPending || deleting.isPending) return;
    const input = inputOf(fields);
    if (!input.name) return setError('El nombre es obligatorio.');
    // The rest may have been changed by somebody else since.
    const touched = Object.entries(input).filter(([field]) => field in changes);
    if (!category) void finish(creating.mutateAsync(input));
    else if (touched.length === 0) onClose();
    else void finish(updating.mutateAsync({ id: category.id, input: Object.fromEntries(touched) }));
  }

  return {
    fields,
    change,
    error,
    submit,
    remove: () => category && void finish(deleting.mutateAsync(category.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}

const fieldsOf = (category?: Category) => ({
  name: category?.name ?? '',
  description: category?.description ?? '',
  parentId: category?.parentId ?? null,
  color: category?.color ?? null,
  iconUrl: category?.iconUrl ?? null,
  ticketPriority: String(category?.ticketPriority ?? 0),
  printStation: category?.printStation ?? '',
  isActive: category?.isActive ?? true,
});

const inputOf = (fields: CategoryFields): CategoryInput => ({
  ...fields,
  name: fields.name.trim(),
  description: fields.description.trim() || null,
  ticketPriority: Number(fields.ticketPriority.replace(/\D/g, '')),
  printStation: fields.printStation.trim() || null,
});
