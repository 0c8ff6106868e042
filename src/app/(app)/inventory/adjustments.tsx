/*
 * Shows the adjustments page behind the INVENTORY_ADJUST check, the same key the receive route
 * uses; a returned address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { AdjustmentsPage } from '@/features/inventory/adjust/AdjustmentsPage';

export default function InventoryAdjustmentsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_ADJUST);
  return redirect ? <Redirect href={redirect} /> : <AdjustmentsPage />;
}
