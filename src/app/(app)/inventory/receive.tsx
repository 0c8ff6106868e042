/*
 * Shows the receive stock page behind INVENTORY_ADJUST, the same key as the adjustments route; a
 * returned address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { ReceiveStockPage } from '@/features/inventory/adjust/ReceiveStockPage';

export default function InventoryReceiveRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_ADJUST);
  return redirect ? <Redirect href={redirect} /> : <ReceiveStockPage />;
}
