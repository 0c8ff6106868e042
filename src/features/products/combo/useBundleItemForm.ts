import { touchedOnly } from '@/core/forms/touchedOnly';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useAddBundleItem,
  useDeleteBundleItem,
  useUpdateBundleItem,
} from '@/domain/catalog/products/bundleQueries';
import type { BundleItem } from '@/domain/catalog/products/types';

const MOST = 9999;

export function useBundleItemForm(
  productId: string,
  item: BundleItem | undefined,
  onDone: () => void,
) {
  const { fields, changes, isChanged, change } = useRecordForm({
    childProductId: item?.childProductId ?? null,
    quantity: String(item?.quantity ?? 1),
    groupId: item?.groupId ?? null,
    optional: item?.optional ?? false,
  });
  const adding = useAddBundleItem(productId);
  const updating = useUpdateBundleItem(productId);
  const deleting = useDeleteBundleItem(productId);
  const { error, setError, finish } = useSheetWrites(onDone);
  const isPending = adding.isPending || updating.isPending;

  function submit() {
    if (isPending || deleting.isPending) return;
    const quantity = Number(fields.quantity) || 1;
    if (!fields.childProductId) return setError('Elegí un producto.');
    if (quantity > MOST) return setError('La cantidad máxima es 9999.');
    if (!item) return void finish(adding.mutateAsync({ ...fields, quantity }));
    if (!isChanged) return onDone();
    const input = touchedOnly({ ...fields, quantity }, changes);
    void finish(updating.mutateAsync({ id: item.id, input }));
  }

  return {
    ...fields,
    change,
    error,
    submit,
    remove: () => item && void finish(deleting.mutateAsync(item.id)),
    isPending,
    isDeleting: deleting.isPending,
  };
}
