/*
 * Shows the sales report, or goes to the address that the guard for 'sales' returns.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { SalesReportPage } from '@/features/reports/sales/SalesReportPage';

export default function SalesReportRoute() {
  const redirect = useRequireReport('sales');
  return redirect ? <Redirect href={redirect} /> : <SalesReportPage />;
}
