/*
 * Shows the print queue, guarded by the same permission as the printers page, and redirects when
 * the guard returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { PrintQueuePage } from '@/features/printers/queue/PrintQueuePage';

export default function PrintQueueRoute() {
  const redirect = useRequirePermission(PERMISSIONS.SETTINGS_PRINTERS_VIEW);
  return redirect ? <Redirect href={redirect} /> : <PrintQueuePage />;
}
