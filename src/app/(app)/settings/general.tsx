/*
 * Shows the general settings, or redirects when the guard returns an address; the permission asked
 * for is the one to edit.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { GeneralSettingsPage } from '@/features/settings/general/GeneralSettingsPage';

export default function GeneralSettingsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.SETTINGS_GENERAL_EDIT);
  return redirect ? <Redirect href={redirect} /> : <GeneralSettingsPage />;
}
