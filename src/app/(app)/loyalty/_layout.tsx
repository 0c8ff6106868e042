/*
 * Wraps the loyalty screens in a stack guarded as '/loyalty'.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function LoyaltyLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/loyalty')} />;
}
