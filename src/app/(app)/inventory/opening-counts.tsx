/*
 * Shows the opening counts page behind the INVENTORY_VIEW check; when the check returns an
 * address, the page is not rendered at all.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { OpeningCountsPage } from '@/features/inventory/opening-counts/OpeningCountsPage';

export default function OpeningCountsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVENTORY_VIEW);
  return redirect ? <Redirect href={redirect} /> : <OpeningCountsPage />;
}
