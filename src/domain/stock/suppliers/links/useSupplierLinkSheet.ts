/*
 * Keeps the state behind a supplier link's form: its texts, the last problem found and the running
 * deletion. A submission is checked before anything is sent, and an existing link without changes
 * closes at once.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { trimQty } from '@/core/text/inventory';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useDeleteProductSupplier } from '../productSupplierQueries';
import { type SupplierLinkFields, supplierLinkProblem } from '../supplierLinkProblem';
import type { ProductSupplierLink } from '../types';
import { useItemSupplierForm } from './useItemSupplierForm';

export function useSupplierLinkSheet(
  itemId: string,
  link: ProductSupplierLink | undefined,
  onClose: () => void,
) {
  const { fields, changes, isChanged, change } = useRecordForm<SupplierLinkFields>({
    supplierId: link?.supplierId ?? '',
    purchaseUnit: link?.purchaseUnit ?? '',
    packSize: trimQty(link?.packSize ?? ''),
    costPerPurchaseUnit: trimQty(link?.costPerPurchaseUnit ?? ''),
    minOrderQty: trimQty(link?.minOrderQty ?? ''),
    orderMultiple: trimQty(link?.orderMultiple ?? ''),
    isPreferred: link?.isPreferred ?? false,
  });
  const [error, setError] = useState<string | null>(null);
  const saving = useItemSupplierForm(itemId, link);
  const deleting = useDeleteProductSupplier();
  const isMounted = useIsMounted();
  // A request may outlast the component, and then `onClose` is not called.
  const close = () => isMounted() && onClose();

  async function submit() {
    if (saving.isPending || deleting.isPending) return;
    const problem = supplierLinkProblem(fields);
    // Set on every attempt that gets past the pending check, so a null clears the message of the
    // one before.
    setError(problem);
    if (!problem && link && !isChanged) return onClose();
    if (!problem && (await saving.submit(fields, changes))) close();
  }

  async function remove({ id }: ProductSupplierLink) {
    try {
      // A failure ends in an error toast without closing. After a success the toast shows even if
      // the component has gone, since only `close` looks at that.
      await deleting.mutateAsync(id);
    } catch (failure) {
      return showErrorToast(failure);
    }
    addToast({ title: 'Vínculo eliminado', color: 'success' });
    close();
  }

  return {
    ...fields,
    change,
    error,
    submit: () => void submit(),
    // Does nothing without a link. The promise can be dropped because `remove` catches the
    // request's failure itself.
    remove: () => link && void remove(link),
    isPending: saving.isPending,
    isDeleting: deleting.isPending,
  };
}
