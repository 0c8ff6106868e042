import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { CashVarianceReportPage } from '@/features/reports/cash-variance/CashVarianceReportPage';

export default function CashVarianceReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return redirect ? <Redirect href={redirect} /> : <CashVarianceReportPage />;
}
