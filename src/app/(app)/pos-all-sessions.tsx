/*
 * Shows all till sessions behind POS_VIEW_ALL_SESSIONS, a different key from the POS_OPEN_SESSION
 * used by the till page.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { AllSessionsPage } from '@/features/till/supervision/AllSessionsPage';

export default function PosAllSessionsRoute() {
  const redirect = useRequirePermission('POS_VIEW_ALL_SESSIONS');
  return redirect ? <Redirect href={redirect} /> : <AllSessionsPage />;
}
