/*
 * Wraps the online screens in a stack guarded as '/online'.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function OnlineLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/online')} />;
}
