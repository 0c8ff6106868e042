/*
 * Shows stock movements behind the INVENTORY_VIEW check, optionally for one item.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { MovementsPage } from '@/features/inventory/movements/MovementsPage';
import { useTextParams } from '@/shell/useTextParams';

export default function InventoryMovementsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_VIEW);
  const { item } = useTextParams('item');
  // Keyed by item, so moving to another item, or to none, remounts the page with fresh state.
  return redirect ? <Redirect href={redirect} /> : <MovementsPage key={item} itemId={item} />;
}
