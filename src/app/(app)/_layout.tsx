/*
 * Guards the signed-in part of the app: a redirect from the auth check wins, otherwise the
 * signed-in area is rendered.
 */
import { useRequireAuth } from '@/core/permissions/routeGuards';
import { useSyncMyPermissions } from '@/core/session/useSyncMyPermissions';
import { FallbackRedirect } from '@/shell/FallbackRedirect';
import { SignedInArea } from '@/start-up/SignedInArea';

export default function AppLayout() {
  useSyncMyPermissions();
  const redirect = useRequireAuth();
  return redirect ? <FallbackRedirect href={redirect} /> : <SignedInArea />;
}
