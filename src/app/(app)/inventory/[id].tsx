/*
 * Shows one inventory item, subject to the INVENTORY_VIEW check.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { InventoryItemDetailPage } from '@/features/inventory/item/InventoryItemDetailPage';
import { useTextParams } from '@/shell/useTextParams';

export default function InventoryItemDetailRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_VIEW);
  // Read before the redirect is decided, so both hooks run on every render; a missing id becomes
  // an empty string.
  const { id = '' } = useTextParams('id');
  return redirect ? <Redirect href={redirect} /> : <InventoryItemDetailPage id={id} />;
}
