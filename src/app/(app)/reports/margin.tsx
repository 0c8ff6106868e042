/*
 * Shows the margin report, unless the guard for 'margin' answers with an address to redirect to.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { MarginReportPage } from '@/features/reports/margin/MarginReportPage';

export default function MarginReportRoute() {
  const redirect = useRequireReport('margin');
  return redirect ? <Redirect href={redirect} /> : <MarginReportPage />;
}
