import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useAddBundleItemGroup,
  useDeleteBundleItemGroup,
  useUpdateBundleItemGroup,
} from '@/domain/catalog/products/bundleQueries';
import type { BundleItemGroup } from '@/domain/catalog/products/types';

const MOST = 99;

export function useComboGroupForm(
  productId: string,
  group: BundleItemGroup | undefined,
  onDone: () => void,
) {
  const { fields, changes, isChanged, change } = useRecordForm({
    name: group?.name ?? '',
    minSelect: String(group?.minSelect ?? 1),
    maxSelect: String(group?.maxSelect ?? 1),
  });
  const adding = useAddBundleItemGroup(productId);
  const updating = useUpdateBundleItemGroup(productId);
  const deleting = useDeleteBundleItemGroup(productId);
  const { error, setError, finish } = useSheetWrites(onDone);
  const isPending = adding.isPending || updating.isPending;

  function submit() {
    if (isPending || deleting.isPending) return;
    const input = {
      name: fields.name.trim(),
      minSelect: Number(fields.minSelect),
      maxSelect: Number(fields.maxSelect),
    };
    if (!input.name) return setError('Poné un nombre al grupo.');
    if (input.maxSelect < Math.max(1, input.minSelect)) {
      return setError('El máximo debe ser ≥ 1 y ≥ al mínimo.');
    }
    if (input.maxSelect > MOST) return setError('El máximo permitido es 99.');
    if (!group) return void finish(adding.mutateAsync(input));
    if (!isChanged) return onDone();
    void finish(updating.mutateAsync({ id: group.id, input: touchedOnly(input, changes) }));
  }

  return {
    ...fields,
    change,
    error,
    submit,
    remove: () => group && void finish(deleting.mutateAsync(group.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}
