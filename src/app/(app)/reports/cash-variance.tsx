/*
 * Shows the cash variance report. The guard takes a report key, 'cash-variance', in place of a
 * permission name.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { CashVarianceReportPage } from '@/features/reports/cash-variance/CashVarianceReportPage';

export default function CashVarianceReportRoute() {
  const redirect = useRequireReport('cash-variance');
  return redirect ? <Redirect href={redirect} /> : <CashVarianceReportPage />;
}
