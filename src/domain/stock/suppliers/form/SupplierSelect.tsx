/*
 * Offers the suppliers in a select and reports the chosen id through `onChange`. Where the list
 * was read and is empty, a callout with advice appears, and its button opens the creation sheet
 * for those who may manage suppliers. The id of a supplier created there goes through the same
 * `onChange`, so the owner of `value` sees it as an ordinary choice.
 */
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { Callout, Select } from '@/ui';
import { useAllSuppliers } from '../supplierQueries';
import { SupplierFormSheet } from './SupplierFormSheet';

type SupplierSelectProps = {
  value: string | null;
  disabled?: boolean;
  /** What to do where the business has no supplier yet. */
  adviceIfNone: string;
  onChange: (supplierId: string | null) => void;
};

/** Chooses a supplier. The first one is created right there. */
export function SupplierSelect({ adviceIfNone, onChange, ...select }: SupplierSelectProps) {
  // This is undefined until the list is read. The select then has no options, but the callout
  // stays away because only a length of 0 shows it.
  const suppliers = useAllSuppliers().data?.items;
  const canManage = useCan(PERMISSIONS.SUPPLIER_MANAGE);
  const [isCreating, setCreating] = useState(false);
  return (
    <>
      <Select
        {...select}
        label="Proveedor*"
        placeholder="Elegí un proveedor"
        options={(suppliers ?? []).map(({ id, name }) => ({ value: id, label: name }))}
        onChange={onChange}
      />
      {suppliers?.length === 0 ? (
        <Callout
          title="Sin proveedores"
          description={adviceIfNone}
          action={
            canManage ? { label: 'Crear proveedor', onPress: () => setCreating(true) } : undefined
          }
        />
      ) : null}
      {isCreating ? (
        <SupplierFormSheet
          onClose={() => setCreating(false)}
          onCreated={({ id }) => onChange(id)}
        />
      ) : null}
    </>
  );
}
