/*
 * Shows the reservation calendar, or redirects to the address that the guard returns for the
 * permission to view reservations.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { CalendarPage } from '@/features/reservations/calendar/CalendarPage';

export default function ReservationCalendarRoute() {
  const redirect = useRequirePermission(PERMISSIONS.RESERVATION_VIEW);
  return redirect ? <Redirect href={redirect} /> : <CalendarPage />;
}
