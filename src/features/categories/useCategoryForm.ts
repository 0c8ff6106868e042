import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useCreateCategory,
  useDeleteCategory,
  useUpdateCategory,
} from '@/domain/catalog/categories/categoryQueries';
import type { Category, CategoryInput } from '@/domain/catalog/categories/types';

export type CategoryFields = ReturnType<typeof fieldsOf>;

export function useCategoryForm(category: Category | undefined, onClose: () => void) {
  const { fields, changes, isChanged, change } = useRecordForm(fieldsOf(category));
  const creating = useCreateCategory();
  const updating = useUpdateCategory();
  const deleting = useDeleteCategory();
  const { error, setError, finish } = useSheetWrites(onClose);
  const isPending = creating.isPending || updating.isPending;

  function submit() {
    if (isPending || deleting.isPending) return;
    const input = inputOf(fields);
    if (!input.name) return setError('El nombre es obligatorio.');
    if (!category) return void finish(creating.mutateAsync(input));
    if (!isChanged) return onClose();
    void finish(updating.mutateAsync({ id: category.id, input: touchedOnly(input, changes) }));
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
