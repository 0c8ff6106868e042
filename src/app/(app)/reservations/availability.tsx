/*
 * Shows the availability page, or redirects when the guard returns an address; it asks for the
 * permission to view reservations, not to manage availability.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { AvailabilityPage } from '@/features/reservations/availability/AvailabilityPage';

export default function AvailabilityRoute() {
  const redirect = useRequirePermission(PERMISSIONS.RESERVATION_VIEW);
  return redirect ? <Redirect href={redirect} /> : <AvailabilityPage />;
}
