/*
 * Shows the number sequences, or redirects when the guard returns an address.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequireAnyPermission } from '@/core/permissions/routeGuards';
import { SequencesPage } from '@/features/settings/numbering/SequencesPage';

/**
 * Viewing branches is listed beside editing sequences, so the guard is not asked about editors
 * alone.
 */
const KEYS = [PERMISSIONS.BRANCH_VIEW, PERMISSIONS.SETTINGS_SEQUENCES_EDIT];

export default function SequencesRoute() {
  const redirect = useRequireAnyPermission(KEYS);
  return redirect ? <Redirect href={redirect} /> : <SequencesPage />;
}
