/*
 * Shows the kitchen board after an app check and a permission check.
 */
import { Redirect } from 'expo-router';
import { useAppRouteGuard, useRequirePermission } from '@/core/permissions/routeGuards';
import { KdsBoardPage } from '@/features/kitchen/board/KdsBoardPage';

export default function KdsRoute() {
  const appRedirect = useAppRouteGuard('/kds');
  const redirect = useRequirePermission('KDS_VIEW');
  // When both return an address, the app guard's wins.
  const target = appRedirect ?? redirect;
  return target ? <Redirect href={target} /> : <KdsBoardPage />;
}
