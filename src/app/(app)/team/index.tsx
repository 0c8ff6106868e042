/*
 * Shows the people of the team, or redirects when the guard for the permission to view users
 * returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { UsersListPage } from '@/features/team/people/UsersListPage';

export default function UsersListRoute() {
  const redirect = useRequirePermission(PERMISSIONS.USERS_VIEW);
  return redirect ? <Redirect href={redirect} /> : <UsersListPage />;
}
