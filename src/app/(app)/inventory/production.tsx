/*
 * Shows the production page, reachable from either the catalog or the inventory view permission.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { ProductionPage } from '@/features/production/ProductionPage';

/**
 * Kept outside the component so each render passes the same array.
 */
const ALLOWED = [PERMISSIONS.CATALOG_VIEW, PERMISSIONS.INVENTORY_VIEW];

export default function InventoryProductionRoute() {
  const redirect = useRequireAnyPermission(ALLOWED);
  return redirect ? <Redirect href={redirect} /> : <ProductionPage />;
}
