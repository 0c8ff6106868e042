/*
 * Shows the insights page unless the guard, asked about two report permissions, returns an address
 * to go to instead.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { InsightsPage } from '@/features/reports/insights/InsightsPage';

/**
 * Lives outside the component, so renders share one array.
 */
const ANY_REPORT = [PERMISSIONS.REPORTS_DAILY, PERMISSIONS.REPORTS_FINANCIAL_DETAILED];

export default function InsightsRoute() {
  const redirect = useRequireAnyPermission(ANY_REPORT);
  return redirect ? <Redirect href={redirect} /> : <InsightsPage />;
}
