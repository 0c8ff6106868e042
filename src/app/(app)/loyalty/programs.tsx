/*
 * Shows the loyalty programs page behind LOYALTY_VIEW, the same key as the accounts and history
 * routes; a returned address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { LoyaltyProgramsPage } from '@/features/loyalty/program/LoyaltyProgramsPage';

export default function LoyaltyProgramsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.LOYALTY_VIEW);
  return redirect ? <Redirect href={redirect} /> : <LoyaltyProgramsPage />;
}
