/*
 * Shows the followers page. The key asked for is CUSTOMERS_VIEW, not one of the online store or
 * website keys.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { FollowersPage } from '@/features/online-store/followers/FollowersPage';

export default function OnlineFollowersRoute() {
  const redirect = useRequirePermission(PERMISSIONS.CUSTOMERS_VIEW);
  return redirect ? <Redirect href={redirect} /> : <FollowersPage />;
}
