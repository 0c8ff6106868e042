/*
 * Shows one purchase order behind the PURCHASE_ORDER_VIEW check.
 */
import { Redirect, useLocalSearchParams } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { PurchaseOrderDetailPage } from '@/features/purchases/order/PurchaseOrderDetailPage';

export default function PurchaseOrderDetailRoute() {
  // A missing id becomes an empty string, so the page receives a string in either case.
  const { id = '' } = useLocalSearchParams<{ id?: string }>();
  const redirect = useRequirePermission(PERMISSIONS.PURCHASE_ORDER_VIEW);
  return redirect ? <Redirect href={redirect} /> : <PurchaseOrderDetailPage id={id} />;
}
