/*
 * Shows the loyalty history behind the LOYALTY_VIEW check; if the check returns an address, a
 * redirect is rendered in its place.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { LoyaltyHistoryListPage } from '@/features/loyalty/history/LoyaltyHistoryListPage';

export default function LoyaltyHistoryRoute() {
  const redirect = useRequirePermission(PERMISSIONS.LOYALTY_VIEW);
  return redirect ? <Redirect href={redirect} /> : <LoyaltyHistoryListPage />;
}
