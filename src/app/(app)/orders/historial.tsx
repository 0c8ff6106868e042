/*
 * Shows the order history behind POS_VIEW_HISTORY alone; the layout also lets ONLINE_ORDER_VIEW
 * through, so this check is narrower.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { OrderHistoryPage } from '@/features/orders-inbox/history/OrderHistoryPage';

export default function OrderHistoryRoute() {
  const redirect = useRequirePermission('POS_VIEW_HISTORY');
  return redirect ? <Redirect href={redirect} /> : <OrderHistoryPage />;
}
