/*
 * Guards the orders stack twice: first as part of '/pos', then by either order-viewing permission.
 */
import { useAppRouteGuard, useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function OrdersLayout() {
  const appRedirect = useAppRouteGuard('/pos');
  const ordersRedirect = useRequireAnyPermission(['POS_VIEW_HISTORY', 'ONLINE_ORDER_VIEW']);
  // The '/pos' address wins.
  return <SubAppStack redirect={appRedirect ?? ordersRedirect} />;
}
