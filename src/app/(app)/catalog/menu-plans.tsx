/*
 * Shows the menu plans page unless the CATALOG_VIEW check yields an address, which is followed
 * instead.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { MenuPlansPage } from '@/features/menus/plans/MenuPlansPage';

export default function MenuPlansRoute() {
  const redirect = useRequirePermission('CATALOG_VIEW');
  return redirect ? <Redirect href={redirect} /> : <MenuPlansPage />;
}
