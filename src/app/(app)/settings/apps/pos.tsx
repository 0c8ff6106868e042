/*
 * Shows the settings of the POS terminal, or redirects when the guard returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { PosTerminalSettingsPage } from '@/features/settings/terminal/PosTerminalSettingsPage';

/**
 * Besides the two keys of the apps hub, this list holds the one for managing the online store.
 */
const VIEWERS = [
  PERMISSIONS.BRANCH_SETTINGS_EDIT,
  PERMISSIONS.SETTINGS_PAYMENT_METHODS_VIEW,
  PERMISSIONS.ONLINE_STORE_MANAGE,
];

export default function PosTerminalSettingsRoute() {
  const redirect = useRequireAnyPermission(VIEWERS);
  return redirect ? <Redirect href={redirect} /> : <PosTerminalSettingsPage />;
}
