/*
 * Shows the cross-cashier report, guarded by the key 'cross-cashier-settlements'; an address from
 * the guard replaces the page with a redirect.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { CrossCashierReportPage } from '@/features/reports/cross-cashier-settlements/CrossCashierReportPage';

export default function CrossCashierReportRoute() {
  const redirect = useRequireReport('cross-cashier-settlements');
  return redirect ? <Redirect href={redirect} /> : <CrossCashierReportPage />;
}
