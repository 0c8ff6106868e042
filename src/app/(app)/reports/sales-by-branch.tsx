/*
 * Shows the sales by branch report, unless the guard for 'sales-by-branch' returns an address to
 * redirect to.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { SalesByBranchReportPage } from '@/features/reports/sales-by-branch/SalesByBranchReportPage';

export default function SalesByBranchReportRoute() {
  const redirect = useRequireReport('sales-by-branch');
  return redirect ? <Redirect href={redirect} /> : <SalesByBranchReportPage />;
}
