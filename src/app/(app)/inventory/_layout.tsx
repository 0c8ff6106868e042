/*
 * Wraps the inventory screens in a stack guarded as '/inventory'.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function InventoryLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/inventory')} />;
}
