/*
 * Shows the hub of app settings, or redirects when the guard returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { AppsHubPage } from '@/features/settings/area/AppsHubPage';

/**
 * Branch settings and payment methods each have their own permission, and the guard gets both.
 */
const KEYS = [PERMISSIONS.BRANCH_SETTINGS_EDIT, PERMISSIONS.SETTINGS_PAYMENT_METHODS_VIEW];

export default function AppsHubRoute() {
  const redirect = useRequireAnyPermission(KEYS);
  return redirect ? <Redirect href={redirect} /> : <AppsHubPage />;
}
