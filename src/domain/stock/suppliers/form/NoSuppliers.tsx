import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { Callout } from '@/ui';

type NoSuppliersProps = { description: string; onCreate: () => void };

/** Where somebody has to choose a supplier, and the business has none yet. */
export function NoSuppliers({ description, onCreate }: NoSuppliersProps) {
  const canManage = useCan(PERMISSIONS.SUPPLIER_MANAGE);
  return (
    <Callout
      title="Sin proveedores"
      description={description}
      action={canManage ? { label: 'Crear proveedor', onPress: onCreate } : undefined}
    />
  );
}
