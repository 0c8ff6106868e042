/*
 * Shows the list of branches, or redirects when the guard for the permission to view branches
 * returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { BranchesListPage } from '@/features/branches/BranchesListPage';

export default function BranchesListRoute() {
  const redirect = useRequirePermission(PERMISSIONS.BRANCH_VIEW);
  return redirect ? <Redirect href={redirect} /> : <BranchesListPage />;
}
