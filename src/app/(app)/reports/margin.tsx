import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { MarginReportPage } from '@/features/reports/margin/MarginReportPage';

export default function MarginReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return redirect ? <Redirect href={redirect} /> : <MarginReportPage />;
}
