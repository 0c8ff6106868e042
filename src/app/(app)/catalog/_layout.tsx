/*
 * Wraps the catalog screens in a stack guarded as '/catalog'.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function CatalogLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/catalog')} />;
}
