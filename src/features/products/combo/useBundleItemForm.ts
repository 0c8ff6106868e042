/*
 * Sets up the form for one component of a combo: its starting values, its writes and the check
 * that turns typed text into a record. useRecordSheet does the rest.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { isWhole, NOT_IN_PARTS, plainQuantity } from '@/core/text/quantity';
import { bundleItemWrites } from '@/domain/catalog/products/bundleQueries';
import type { BundleItem } from '@/domain/catalog/products/types';

const MOST = 9999;

export const useBundleItemForm = (
  productId: string,
  item: BundleItem | undefined,
  onClose: () => void,
) =>
  useRecordSheet({
    record: item,
    writes: bundleItemWrites(productId),
    fields: {
      childProductId: item?.childProductId ?? null,
      quantity: String(item?.quantity ?? 1),
      groupId: item?.groupId ?? null,
      optional: item?.optional ?? false,
    },
    // Returns either a problem or the values to write. The product is checked first, so it is the
    // one reported when several things are wrong.
    read(fields) {
      // Blank or 0 becomes 1, while 10000 stays as it is and fails against MOST below.
      const quantity = Number(plainQuantity(fields.quantity)) || 1;
      if (!fields.childProductId) return new FieldProblem('Producto', 'Elegí un producto.');
      if (!isWhole(fields.quantity)) return new FieldProblem('Cantidad', NOT_IN_PARTS);
      return quantity > MOST
        ? new FieldProblem('Cantidad', 'La cantidad máxima es 9999.')
        : { ...fields, quantity };
    },
    onClose,
  });
