/*
 * Shows the refunds and discounts report, or redirects when the guard for the key
 * 'refunds-discounts' hands back an address.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { RefundsDiscountsReportPage } from '@/features/reports/refunds-discounts/RefundsDiscountsReportPage';

export default function RefundsDiscountsReportRoute() {
  const redirect = useRequireReport('refunds-discounts');
  return redirect ? <Redirect href={redirect} /> : <RefundsDiscountsReportPage />;
}
