/*
 * Shows the invitations to the team, or redirects when the guard returns an address; they have a
 * viewing permission of their own.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { InvitationsListPage } from '@/features/team/invitations/InvitationsListPage';

export default function InvitationsListRoute() {
  const redirect = useRequirePermission(PERMISSIONS.INVITATIONS_VIEW);
  return redirect ? <Redirect href={redirect} /> : <InvitationsListPage />;
}
