import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { SalesByBranchReportPage } from '@/features/reports/sales-by-branch/SalesByBranchReportPage';

export default function SalesByBranchReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_DAILY);
  return redirect ? <Redirect href={redirect} /> : <SalesByBranchReportPage />;
}
