/*
 * Shows the inventory report, or follows the redirect that the report guard gives for the key
 * 'inventory'.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { InventoryReportPage } from '@/features/reports/inventory/InventoryReportPage';

export default function InventoryReportRoute() {
  const redirect = useRequireReport('inventory');
  return redirect ? <Redirect href={redirect} /> : <InventoryReportPage />;
}
