/*
 * Fills the shared record sheet for an item's supplier link, with starting texts taken from the
 * link or left empty. On reading, the texts are checked first and only then turned into the input
 * to write, to which the item's id is added.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { plainQuantity } from '@/core/text/quantity';
import { productSupplierWrites } from '../productSupplierQueries';
import { supplierLinkProblem } from '../supplierLinkProblem';
import type { ProductSupplierLink } from '../types';

/** The link of one item to one supplier. `link` is missing for a new one. */
export const useItemSupplierForm = (
  inventoryItemId: string,
  link: ProductSupplierLink | undefined,
  onClose: () => void,
) =>
  useRecordSheet({
    record: link,
    writes: productSupplierWrites,
    fields: {
      supplierId: link?.supplierId ?? '',
      purchaseUnit: link?.purchaseUnit ?? '',
      packSize: plainQuantity(link?.packSize ?? ''),
      costPerPurchaseUnit: plainQuantity(link?.costPerPurchaseUnit ?? ''),
      minOrderQty: plainQuantity(link?.minOrderQty ?? ''),
      orderMultiple: plainQuantity(link?.orderMultiple ?? ''),
      isPreferred: link?.isPreferred ?? false,
    },
    // The optional quantities are taken out of `fields` so that the spread below can't carry their
    // empty texts into the input. A problem is returned, not thrown, and ends the reading before
    // `plainQuantity` meets a text that is no number.
    read({ minOrderQty, orderMultiple, ...fields }) {
      const problem = supplierLinkProblem({ ...fields, minOrderQty, orderMultiple });
      if (problem) return problem;
      return {
        ...fields,
        inventoryItemId,
        purchaseUnit: fields.purchaseUnit.trim(),
        packSize: plainQuantity(fields.packSize),
        costPerPurchaseUnit: plainQuantity(fields.costPerPurchaseUnit),
        ...optionalQuantity('minOrderQty', minOrderQty, link),
        ...optionalQuantity('orderMultiple', orderMultiple, link),
      };
    },
    // The server takes neither from a link that exists.
    alongWith: ({ inventoryItemId: _item, supplierId: _supplier, ...terms }) => terms,
    onClose,
    texts: {
      created: 'Proveedor vinculado',
      changed: 'Vínculo actualizado',
      deleted: 'Vínculo eliminado',
    },
  });

/** Left out, an emptied quantity would go on limiting the orders: 0 takes it away. */
function optionalQuantity(
  name: 'minOrderQty' | 'orderMultiple',
  text: string,
  link?: ProductSupplierLink,
) {
  if (text) return { [name]: plainQuantity(text) };
  // With '2.000' stored and the field emptied, the result is `{ minOrderQty: '0' }`; with nothing
  // stored it is `{}`, and the key stays out of the input.
  return link?.[name] ? { [name]: '0' } : {};
}
