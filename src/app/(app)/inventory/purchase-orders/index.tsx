/*
 * Lists purchase orders behind the PURCHASE_ORDER_VIEW check, the same key the detail route uses,
 * so a listed order can be opened.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { PurchaseOrdersListPage } from '@/features/purchases/orders/PurchaseOrdersListPage';

export default function PurchaseOrdersRoute() {
  const redirect = useRequirePermission(PERMISSIONS.PURCHASE_ORDER_VIEW);
  return redirect ? <Redirect href={redirect} /> : <PurchaseOrdersListPage />;
}
