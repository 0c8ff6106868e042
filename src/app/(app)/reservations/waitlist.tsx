/*
 * Shows the waitlist, or redirects to the address that the guard returns for the permission to
 * view reservations.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { WaitlistPage } from '@/features/reservations/waitlist/WaitlistPage';

export default function WaitlistRoute() {
  const redirect = useRequirePermission(PERMISSIONS.RESERVATION_VIEW);
  return redirect ? <Redirect href={redirect} /> : <WaitlistPage />;
}
