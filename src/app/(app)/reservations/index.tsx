/*
 * Shows the list of reservations, which opens the area, or redirects when the guard for viewing
 * reservations returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { ReservationsListPage } from '@/features/reservations/list/ReservationsListPage';

export default function ReservationsListRoute() {
  const redirect = useRequirePermission(PERMISSIONS.RESERVATION_VIEW);
  return redirect ? <Redirect href={redirect} /> : <ReservationsListPage />;
}
