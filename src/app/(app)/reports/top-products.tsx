import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { TopProductsReportPage } from '@/features/reports/top-products/TopProductsReportPage';

export default function TopProductsReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_DAILY);
  return redirect ? <Redirect href={redirect} /> : <TopProductsReportPage />;
}
