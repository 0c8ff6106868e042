/*
 * Wraps the report screens in a stack guarded as '/reports'.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function ReportsLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/reports')} />;
}
