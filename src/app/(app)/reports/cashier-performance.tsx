/*
 * Shows the cashier performance report, guarded by the report key 'cashier-performance'; an
 * address from the guard is followed instead.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { CashierPerformanceReportPage } from '@/features/reports/cashier-performance/CashierPerformanceReportPage';

export default function CashierPerformanceReportRoute() {
  const redirect = useRequireReport('cashier-performance');
  return redirect ? <Redirect href={redirect} /> : <CashierPerformanceReportPage />;
}
