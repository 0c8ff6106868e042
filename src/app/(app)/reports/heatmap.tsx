import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { HeatmapReportPage } from '@/features/reports/heatmap/HeatmapReportPage';

export default function HeatmapReportRoute() {
  const redirect = useRequirePermission(PERMISSIONS.REPORTS_DAILY);
  return redirect ? <Redirect href={redirect} /> : <HeatmapReportPage />;
}
