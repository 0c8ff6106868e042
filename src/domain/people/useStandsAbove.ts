import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useRoles } from './roles/roleQueries';
import type { UserRoleAssignment } from './types';
import { useUserRoles } from './userAccessQueries';

/**
 * Whether a colleague's highest role stands above that of the signed-in user, whom the server then lets
 * change nothing of theirs. Whoever may not see the roles hears it from the server alone.
 */
export function useStandsAbove(userId: string): boolean {
  const ownId = useCurrentUserStore(({ user }) => user?.id ?? '');
  const isAsked = useCan(PERMISSIONS.ROLES_VIEW) && userId !== ownId;
  const roles = useRoles({}, isAsked).data?.items ?? [];
  const theirs = useUserRoles(isAsked ? userId : '').data;
  const own = useUserRoles(isAsked ? ownId : '').data;
  if (!theirs || !own) return false;
  const levelOf = (held: readonly UserRoleAssignment[]) =>
    Math.max(
      0,
      ...held.map(({ roleId }) => roles.find(({ id }) => id === roleId)?.hierarchyLevel ?? 0),
    );
  return levelOf(theirs) > levelOf(own);
}
