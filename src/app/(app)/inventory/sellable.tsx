/*
 * Shows the sellable page behind the INVENTORY_VIEW check; an address returned by the check is
 * followed in place of rendering.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { SellablePage } from '@/features/inventory/sellable/SellablePage';

export default function InventorySellableRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_VIEW);
  return redirect ? <Redirect href={redirect} /> : <SellablePage />;
}
