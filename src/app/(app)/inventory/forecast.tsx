/*
 * Shows the forecast page behind its own key, DEMAND_FORECAST_VIEW, rather than the general
 * INVENTORY_VIEW; a returned address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { ForecastPage } from '@/features/forecast/ForecastPage';

export default function InventoryForecastRoute() {
  const redirect = useRequirePermission(PERMISSIONS.DEMAND_FORECAST_VIEW);
  return redirect ? <Redirect href={redirect} /> : <ForecastPage />;
}
