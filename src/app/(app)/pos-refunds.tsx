/*
 * Shows the refunds page behind its own key, POS_VIEW_REFUNDS; a returned address causes a
 * redirect.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { RefundsPage } from '@/features/order-detail/refund/RefundsPage';

export default function PosRefundsRoute() {
  const redirect = useRequirePermission('POS_VIEW_REFUNDS');
  return redirect ? <Redirect href={redirect} /> : <RefundsPage />;
}
