/*
 * Lists online orders behind ONLINE_ORDER_VIEW. The check belongs here because the layout above
 * passes no redirect to its stack.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { OnlineOrdersListPage } from '@/features/orders-inbox/online-list/OnlineOrdersListPage';

export default function PosOnlineOrdersRoute() {
  const redirect = useRequirePermission('ONLINE_ORDER_VIEW');
  return redirect ? <Redirect href={redirect} /> : <OnlineOrdersListPage />;
}
