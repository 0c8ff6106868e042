/*
 * Sets up the shared record sheet for suppliers. The same hook serves a new supplier and an
 * existing one: the record's absence decides which, both for the starting fields and for how they
 * are read back.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { addToast } from '@/core/notices/addToast';
import { supplierWrites } from '@/domain/stock/suppliers/supplierQueries';
import type { Supplier } from '@/domain/stock/suppliers/types';
import { readSupplier, supplierFields } from './supplierFields';

type Endings = { onClose: () => void; onDeleted?: () => void };

/** `supplier` is missing for a new one. */
export const useSupplierForm = (supplier: Supplier | undefined, { onClose, onDeleted }: Endings) =>
  useRecordSheet({
    record: supplier,
    writes: supplierWrites,
    fields: supplierFields(supplier),
    read: (fields) => readSupplier(fields, !supplier),
    onClose,
    // The name comes from the supplier passed in, and the caller's own onDeleted, if there is one,
    // runs after the toast.
    onDeleted() {
      addToast({ title: 'Proveedor eliminado', description: supplier?.name, color: 'success' });
      onDeleted?.();
    },
    texts: { created: 'Proveedor creado', changed: 'Proveedor actualizado' },
  });
