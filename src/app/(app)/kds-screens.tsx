/*
 * Shows the kitchen screens setup. It asks for BRANCH_SETTINGS_EDIT, not the KDS_VIEW key used by
 * the board.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { KdsScreensConfigPage } from '@/features/kitchen/stations/KdsScreensConfigPage';

export default function KdsScreensRoute() {
  const redirect = useRequirePermission('BRANCH_SETTINGS_EDIT');
  return redirect ? <Redirect href={redirect} /> : <KdsScreensConfigPage />;
}
