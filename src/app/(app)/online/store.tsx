/*
 * Shows the branch store configuration behind ONLINE_STORE_MANAGE; the website page has a separate
 * key, so one does not imply the other here.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { StoreConfigPage } from '@/features/online-store/branch-store/StoreConfigPage';

export default function OnlineStoreRoute() {
  const redirect = useRequirePermission(PERMISSIONS.ONLINE_STORE_MANAGE);
  return redirect ? <Redirect href={redirect} /> : <StoreConfigPage />;
}
