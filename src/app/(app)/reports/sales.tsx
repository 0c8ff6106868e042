import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { SalesReportPage } from '@/features/reports/sales/SalesReportPage';

export default function SalesReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_DAILY);
  return redirect ? <Redirect href={redirect} /> : <SalesReportPage />;
}
