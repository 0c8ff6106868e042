/*
 * Shows the restock page. It asks for PURCHASE_ORDER_MANAGE, whereas the purchase order list and
 * detail routes ask for PURCHASE_ORDER_VIEW.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { RestockPage } from '@/features/purchases/restock/RestockPage';

export default function InventoryRestockRoute() {
  const redirect = useRequirePermission(PERMISSIONS.PURCHASE_ORDER_MANAGE);
  return redirect ? <Redirect href={redirect} /> : <RestockPage />;
}
