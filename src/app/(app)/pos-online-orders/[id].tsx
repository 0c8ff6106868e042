/*
 * Shows one online order behind the ONLINE_ORDER_VIEW check; the old '/online/[id]' address
 * forwards here.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { OnlineOrderDetailPage } from '@/features/orders-inbox/online-detail/OnlineOrderDetailPage';

export default function PosOnlineOrderDetailRoute() {
  // No fallback is set, so the page can receive undefined.
  const { id } = useLocalSearchParams<{ id?: string }>();
  const redirect = useRequirePermission('ONLINE_ORDER_VIEW');
  return redirect ? <Redirect href={redirect} /> : <OnlineOrderDetailPage id={id} />;
}
