/*
 * Shows the till page behind POS_OPEN_SESSION, a key shared with the cash movements route; a
 * returned address causes a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { TillPage } from '@/features/till/TillPage';

export default function PosSessionRoute() {
  const redirect = useRequirePermission(PERMISSIONS.POS_OPEN_SESSION);
  return redirect ? <Redirect href={redirect} /> : <TillPage />;
}
