/*
 * Shows the printers, or redirects when the guard for the permission to view them returns an
 * address to go to.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { PrintersPage } from '@/features/printers/PrintersPage';

export default function SettingsPrintersRoute() {
  const redirect = useRequirePermission(PERMISSIONS.SETTINGS_PRINTERS_VIEW);
  return redirect ? <Redirect href={redirect} /> : <PrintersPage />;
}
