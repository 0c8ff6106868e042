import { showErrorToast } from '@/core/errors/errorToast';
import { touchedOnly } from '@/core/forms/touchedOnly';
import { addToast } from '@/core/notices/addToast';
import { useCreateProductSupplier, useUpdateProductSupplier } from '../productSupplierQueries';
import type { SupplierLinkFields } from '../supplierLinkProblem';
import type { ProductSupplierLink } from '../types';

/** Saves the link of one item to one supplier. */
export function useItemSupplierForm(inventoryItemId: string, link?: ProductSupplierLink) {
  const creating = useCreateProductSupplier();
  const updating = useUpdateProductSupplier();

  /** Answers whether it is saved; a failure has been announced. */
  async function submit(fields: SupplierLinkFields, changes: Partial<SupplierLinkFields>) {
    const { supplierId, minOrderQty, orderMultiple, ...terms } = fields;
    const input = {
      ...terms,
      purchaseUnit: terms.purchaseUnit.trim(),
      ...optionalQuantity('minOrderQty', minOrderQty, link),
      ...optionalQuantity('orderMultiple', orderMultiple, link),
    };
    try {
      if (link) await updating.mutateAsync({ id: link.id, input: touchedOnly(input, changes) });
      else await creating.mutateAsync({ inventoryItemId, supplierId, ...input });
    } catch (error) {
      showErrorToast(error);
      return false;
    }
    addToast({ title: link ? 'Vínculo actualizado' : 'Proveedor vinculado', color: 'success' });
    return true;
  }

  return { submit, isPending: creating.isPending || updating.isPending };
}

/** Left out, an emptied quantity would go on limiting the orders: 0 takes it away. */
function optionalQuantity(
  name: 'minOrderQty' | 'orderMultiple',
  text: string,
  link?: ProductSupplierLink,
) {
  if (text) return { [name]: text };
  return link?.[name] ? { [name]: '0' } : {};
}
