/*
 * Shows the item form with no id, for a new item. It asks for INVENTORY_ITEM_MANAGE, so
 * INVENTORY_VIEW is not what is checked.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { InventoryItemFormPage } from '@/features/inventory/item-form/InventoryItemFormPage';

export default function NewInventoryItemRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_ITEM_MANAGE);
  return redirect ? <Redirect href={redirect} /> : <InventoryItemFormPage />;
}
