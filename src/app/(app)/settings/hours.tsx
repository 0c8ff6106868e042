/*
 * Shows the opening hours, guarded by the permission to edit the branch itself rather than the one
 * for its settings.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { OpeningHoursPage } from '@/features/settings/hours/OpeningHoursPage';

export default function OpeningHoursRoute() {
  const redirect = useRequirePermission(PERMISSIONS.BRANCH_EDIT);
  return redirect ? <Redirect href={redirect} /> : <OpeningHoursPage />;
}
