/*
 * Shows the couriers list behind the DELIVERY_ASSIGN check, which applies in addition to the
 * '/online' guard in the layout.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { CouriersListPage } from '@/features/couriers/CouriersListPage';

export default function CouriersRoute() {
  const redirect = useRequirePermission(PERMISSIONS.DELIVERY_ASSIGN);
  return redirect ? <Redirect href={redirect} /> : <CouriersListPage />;
}
