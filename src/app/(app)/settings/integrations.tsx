/*
 * Shows the integrations page, or redirects when the guard for the permission to manage
 * integrations returns an address to go to.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { IntegrationsPage } from '@/features/settings/integrations/IntegrationsPage';

export default function IntegrationsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.SETTINGS_INTEGRATIONS_MANAGE);
  return redirect ? <Redirect href={redirect} /> : <IntegrationsPage />;
}
