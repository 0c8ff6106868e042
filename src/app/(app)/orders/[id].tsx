import { Redirect, useLocalSearchParams } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { OrderDetailPage } from '@/features/order-detail/OrderDetailPage';

export default function OrderDetailRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const redirect = useRequirePermission('POS_VIEW_HISTORY');
  // Another order is another screen: nothing that was open on the one before stays.
  return redirect ? <Redirect href={redirect} /> : <OrderDetailPage key={id} id={id} />;
}
