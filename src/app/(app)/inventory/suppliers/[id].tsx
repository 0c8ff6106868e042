/*
 * Shows one supplier behind the SUPPLIER_VIEW check.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { SupplierDetailPage } from '@/features/purchases/suppliers/SupplierDetailPage';

export default function SupplierDetailRoute() {
  // A missing id becomes an empty string, so the page is given a string either way.
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const redirect = useRequirePermission(PERMISSIONS.SUPPLIER_VIEW);
  return redirect ? <Redirect href={redirect} /> : <SupplierDetailPage id={id} />;
}
