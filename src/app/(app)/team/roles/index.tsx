/*
 * Shows the roles, guarded by the same 'ROLES_VIEW' permission as the page of a single role.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { RolesListPage } from '@/features/team/roles/RolesListPage';

export default function RolesListRoute() {
  const redirect = useRequirePermission('ROLES_VIEW');
  return redirect ? <Redirect href={redirect} /> : <RolesListPage />;
}
