/*
 * Shows the export page to holders of either report permission, not through a single report's key.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { ExportReportsPage } from '@/features/reports/exports/ExportReportsPage';

/**
 * Module-level, so the guard gets the same array each render.
 */
const KEYS = [PERMISSIONS.REPORTS_DAILY, PERMISSIONS.REPORTS_FINANCIAL_DETAILED];

export default function ExportReportsRoute() {
  const redirect = useRequireAnyPermission(KEYS);
  return redirect ? <Redirect href={redirect} /> : <ExportReportsPage />;
}
