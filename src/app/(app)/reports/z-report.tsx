/*
 * Shows the Z report, or redirects to the address that its report guard returns.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { ZReportPage } from '@/features/reports/z-report/ZReportPage';

export default function ZReportRoute() {
  const redirect = useRequireReport('z-report');
  return redirect ? <Redirect href={redirect} /> : <ZReportPage />;
}
