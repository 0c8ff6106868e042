/*
 * Shows the QR points page behind BRANCH_SETTINGS_EDIT, the same key as the kitchen screens setup.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { QrPointsPage } from '@/features/qr-points/QrPointsPage';

export default function PosQrPointsRoute() {
  const redirect = useRequirePermission('BRANCH_SETTINGS_EDIT');
  return redirect ? <Redirect href={redirect} /> : <QrPointsPage />;
}
