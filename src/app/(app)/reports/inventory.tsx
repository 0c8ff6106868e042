import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { InventoryReportPage } from '@/features/reports/inventory/InventoryReportPage';

export default function InventoryReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return redirect ? <Redirect href={redirect} /> : <InventoryReportPage />;
}
