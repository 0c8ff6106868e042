/*
 * Shows the permissions of one role, or redirects when the guard for 'ROLES_VIEW' returns an
 * address.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { RolePermissionsPage } from '@/features/team/roles/permissions/RolePermissionsPage';
import { useTextParams } from '@/shell/useTextParams';

export default function RolePermissionsRoute() {
  const { id = '' } = useTextParams('id');
  const redirect = useRequirePermission('ROLES_VIEW');
  // The key drops the page's state when the role changes.
  return redirect ? <Redirect href={redirect} /> : <RolePermissionsPage key={id} id={id} />;
}
