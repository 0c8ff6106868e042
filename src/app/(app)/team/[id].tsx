/*
 * Shows one user of the team, or redirects when the guard for viewing users returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { UserDetailPage } from '@/features/team/people/UserDetailPage';
import { useTextParams } from '@/shell/useTextParams';

export default function UserDetailRoute() {
  const { id = '' } = useTextParams('id');
  const redirect = useRequirePermission(PERMISSIONS.USERS_VIEW);
  // The key gives a different user a freshly mounted page.
  return redirect ? <Redirect href={redirect} /> : <UserDetailPage key={id} id={id} />;
}
