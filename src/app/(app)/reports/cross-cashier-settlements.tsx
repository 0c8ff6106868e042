import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { CrossCashierReportPage } from '@/features/reports/cross-cashier-settlements/CrossCashierReportPage';

export default function CrossCashierReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return redirect ? <Redirect href={redirect} /> : <CrossCashierReportPage />;
}
