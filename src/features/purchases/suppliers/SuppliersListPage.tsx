/*
 * Lists the suppliers in the shared list page and offers those with the manage permission a button
 * that opens the form for a new one. The query goes to the page along with its rows. The form is
 * mounted only while isCreating is set, so each opening starts a fresh one.
 */
import Truck from 'lucide-react-native/icons/truck';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { SupplierFormSheet } from '@/domain/stock/suppliers/form/SupplierFormSheet';
import { useSuppliers } from '@/domain/stock/suppliers/supplierQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { Button, listSummary } from '@/ui';
import { SupplierRow } from './components/SupplierRow';

export function SuppliersListPage() {
  const query = useSuppliers();
  // Without data, items is an empty array and meta is undefined, so the summary gets a count of 0
  // and no total.
  const { items = [], meta } = query.data ?? {};
  const canManage = useCan(PERMISSIONS.SUPPLIER_MANAGE);
  const [isCreating, setCreating] = useState(false);
  return (
    <ListPage
      title="Proveedores"
      summary={listSummary(items.length, meta?.total, 'proveedores')}
      create={false}
      intro={
        canManage ? (
          <Button title="Nuevo proveedor" variant="secondary" onPress={() => setCreating(true)} />
        ) : null
      }
      query={query}
      rows={items}
      renderRow={(supplier) => <SupplierRow supplier={supplier} />}
      errorLabel="No se pudieron cargar los proveedores."
      emptyLabel="Todavía no hay proveedores cargados."
      emptyIcon={Truck}
    >
      {isCreating ? <SupplierFormSheet onClose={() => setCreating(false)} /> : null}
    </ListPage>
  );
}
