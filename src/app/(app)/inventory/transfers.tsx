/*
 * Shows the transfers page behind its own key, INVENTORY_TRANSFER, not the INVENTORY_ADJUST key
 * used for adjustments and receiving.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { TransfersPage } from '@/features/inventory/transfers/TransfersPage';

export default function InventoryTransfersRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_TRANSFER);
  return redirect ? <Redirect href={redirect} /> : <TransfersPage />;
}
