/*
 * Wraps the team screens in a stack guarded as '/team'.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function TeamLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/team')} />;
}
