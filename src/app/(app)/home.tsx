/*
 * Shows the home page unless the DASHBOARD_VIEW check yields an address to go to instead.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { HomePage } from '@/features/home/HomePage';

export default function HomeRoute() {
  const redirect = useRequirePermission('DASHBOARD_VIEW');
  return redirect ? <Redirect href={redirect} /> : <HomePage />;
}
