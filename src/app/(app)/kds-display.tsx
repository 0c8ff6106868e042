/*
 * Shows the pickup display for one screen, behind the same two checks as the kitchen board.
 */
import { Redirect } from 'expo-router';
import { useAppRouteGuard, useRequirePermission } from '@/core/permissions/routeGuards';
import { KdsPickupDisplayPage } from '@/features/kitchen/display/KdsPickupDisplayPage';
import { useTextParams } from '@/shell/useTextParams';

export default function KdsDisplayRoute() {
  const { screenId = '' } = useTextParams('screenId');
  const appRedirect = useAppRouteGuard('/kds');
  const redirect = useRequirePermission('KDS_VIEW');
  // The app guard's address wins; the permission's is used only when that is null or undefined.
  const target = appRedirect ?? redirect;
  return target ? <Redirect href={target} /> : <KdsPickupDisplayPage screenId={screenId} />;
}
