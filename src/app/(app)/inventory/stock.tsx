/*
 * Shows the stock page when the INVENTORY_VIEW check returns nothing; otherwise the returned
 * address becomes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { StockPage } from '@/features/inventory/stock/StockPage';

export default function InventoryStockRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_VIEW);
  return redirect ? <Redirect href={redirect} /> : <StockPage />;
}
