/*
 * Shows the activity page unless the DASHBOARD_VIEW check yields an address, which is then
 * followed instead.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { ActivityPage } from '@/features/home/activity/ActivityPage';

export default function ActivityRoute() {
  const redirect = useRequirePermission('DASHBOARD_VIEW');
  return redirect ? <Redirect href={redirect} /> : <ActivityPage />;
}
