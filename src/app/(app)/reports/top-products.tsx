/*
 * Shows the top products report, unless the guard for 'top-products' returns an address to
 * redirect to.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { TopProductsReportPage } from '@/features/reports/top-products/TopProductsReportPage';

export default function TopProductsReportRoute() {
  const redirect = useRequireReport('top-products');
  return redirect ? <Redirect href={redirect} /> : <TopProductsReportPage />;
}
