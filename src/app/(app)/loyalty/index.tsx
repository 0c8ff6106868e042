/*
 * Loyalty's index route, listing the accounts. It repeats a LOYALTY_VIEW check of its own in
 * addition to the layout's '/loyalty' guard.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { LoyaltyAccountsListPage } from '@/features/loyalty/accounts/LoyaltyAccountsListPage';

export default function LoyaltyIndexRoute() {
  const redirect = useRequirePermission(PERMISSIONS.LOYALTY_VIEW);
  return redirect ? <Redirect href={redirect} /> : <LoyaltyAccountsListPage />;
}
