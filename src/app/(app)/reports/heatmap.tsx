/*
 * Shows the heatmap report, or redirects to the address that the report guard returns for
 * 'heatmap'.
 */
import { Redirect } from 'expo-router';
import { useRequireReport } from '@/core/permissions/routeGuards';
import { HeatmapReportPage } from '@/features/reports/heatmap/HeatmapReportPage';

export default function HeatmapReportRoute() {
  const redirect = useRequireReport('heatmap');
  return redirect ? <Redirect href={redirect} /> : <HeatmapReportPage />;
}
