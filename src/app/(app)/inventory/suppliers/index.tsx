/*
 * Lists suppliers behind the SUPPLIER_VIEW check, the same key as the detail route; a returned
 * address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { SuppliersListPage } from '@/features/purchases/suppliers/SuppliersListPage';

export default function SuppliersRoute() {
  const redirect = useRequirePermission(PERMISSIONS.SUPPLIER_VIEW);
  return redirect ? <Redirect href={redirect} /> : <SuppliersListPage />;
}
