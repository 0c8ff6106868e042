import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { CashierPerformanceReportPage } from '@/features/reports/cashier-performance/CashierPerformanceReportPage';

export default function CashierPerformanceReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return redirect ? <Redirect href={redirect} /> : <CashierPerformanceReportPage />;
}
