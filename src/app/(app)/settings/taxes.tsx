/*
 * Shows the taxes, or redirects when the guard returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { TaxesPage } from '@/features/settings/taxes/TaxesPage';

/**
 * The catalog permission is listed too, not just the one for branch settings.
 */
const VIEWERS = [PERMISSIONS.BRANCH_SETTINGS_EDIT, PERMISSIONS.CATALOG_VIEW];

export default function SettingsTaxesRoute() {
  const redirect = useRequireAnyPermission(VIEWERS);
  return redirect ? <Redirect href={redirect} /> : <TaxesPage />;
}
