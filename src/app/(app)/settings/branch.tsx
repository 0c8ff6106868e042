/*
 * Shows the settings of a branch, or redirects when the guard for the permission to edit them
 * returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { BranchSettingsPage } from '@/features/settings/branch/BranchSettingsPage';

export default function BranchSettingsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  return redirect ? <Redirect href={redirect} /> : <BranchSettingsPage />;
}
