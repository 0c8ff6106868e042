import { Redirect } from 'expo-router';
import { useAppRouteGuard, useRequirePermission } from '@/core/permissions/routeGuards';
import { TerminalPage } from '@/features/terminal/TerminalPage';
import { useTextParams } from '@/shell/useTextParams';

export default function PosRoute() {
  const appRedirect = useAppRouteGuard('/pos');
  const redirect = useRequirePermission('POS_CREATE_ORDER');
  const { recoverOrderId } = useTextParams('recoverOrderId');
  if (appRedirect ?? redirect) return <Redirect href={appRedirect ?? redirect ?? '/'} />;
  return <TerminalPage recoverOrderId={recoverOrderId} />;
}
