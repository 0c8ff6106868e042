/*
 * Shows the reservation settings, or redirects when the guard, asked about two managing
 * permissions, returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { ReservationSettingsPage } from '@/features/reservations/settings/ReservationSettingsPage';

/**
 * The permission to view reservations, which the sibling screens ask for, is not among these.
 */
const EDITORS = [
  PERMISSIONS.RESERVATION_MANAGE_AVAILABILITY,
  PERMISSIONS.RESERVATION_MANAGE_SETTINGS,
];

export default function ReservationSettingsRoute() {
  const redirect = useRequireAnyPermission(EDITORS);
  return redirect ? <Redirect href={redirect} /> : <ReservationSettingsPage />;
}
