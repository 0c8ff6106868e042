/*
 * Joins the supplier fields and their reader to the shared record sheet, for a new supplier or an
 * existing one, and turns its outcomes into the caller's callbacks. A deletion shows its own toast
 * here and then tells the caller.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { addToast } from '@/core/notices/addToast';
import { supplierWrites } from '../supplierQueries';
import type { Supplier } from '../types';
import { readSupplier, supplierFields } from './supplierFields';

type Endings = {
  onClose: () => void;
  onCreated?: (supplier: Supplier) => void;
  onDeleted?: () => void;
};

/** `supplier` is missing for a new one. */
export const useSupplierForm = (
  supplier: Supplier | undefined,
  { onClose, onCreated, onDeleted }: Endings,
) =>
  useRecordSheet({
    record: supplier,
    writes: supplierWrites,
    fields: supplierFields(supplier),
    read: (fields) => readSupplier(fields, supplier),
    onClose,
    onSaved(saved) {
      // Only a creation hands the record over, and does so before the close; an edit just closes.
      if (!supplier) onCreated?.(saved);
      onClose();
    },
    onDeleted() {
      addToast({ title: 'Proveedor eliminado', description: supplier?.name, color: 'success' });
      onDeleted?.();
    },
    texts: { created: 'Proveedor creado', changed: 'Proveedor actualizado' },
  });
