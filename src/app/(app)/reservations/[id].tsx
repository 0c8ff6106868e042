/*
 * Shows the reservation named in the address, or redirects when the guard for viewing reservations
 * returns an address.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { ReservationDetailPage } from '@/features/reservations/detail/ReservationDetailPage';

export default function ReservationDetailRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const redirect = useRequirePermission(PERMISSIONS.RESERVATION_VIEW);
  // The key remounts the page when the id changes, so state of one reservation never carries over
  // to the next.
  return redirect ? <Redirect href={redirect} /> : <ReservationDetailPage key={id} id={id} />;
}
