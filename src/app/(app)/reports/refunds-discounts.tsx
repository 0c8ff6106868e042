import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { RefundsDiscountsReportPage } from '@/features/reports/refunds-discounts/RefundsDiscountsReportPage';

export default function RefundsDiscountsReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return redirect ? <Redirect href={redirect} /> : <RefundsDiscountsReportPage />;
}
