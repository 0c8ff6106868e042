/*
 * Shows the shifts, or redirects when the guard, asked about clocking and managing shifts, returns
 * an address.
 */
import { Redirect } from 'expo-router';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { ShiftsListPage } from '@/features/team/shifts/ShiftsListPage';

export default function TeamShiftsRoute() {
  const redirect = useRequireAnyPermission(['STAFF_SHIFT_CLOCK', 'STAFF_SHIFT_MANAGE']);
  return redirect ? <Redirect href={redirect} /> : <ShiftsListPage />;
}
