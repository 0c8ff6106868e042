import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { useRoles } from './roles/roleQueries';
import type { UserRoleAssignment } from './types';
import { useUserRoles } from './userAccessQueries';

/**
 * Whether a colleague's highest role stands above that of the signed-in user, whom the server then lets
 * change nothing of theirs. Whoever may not see the roles goes by who administers the business.
 */
export function useStandsAbove({ id: userId, userType }: User): boolean {
  const ownId = useCurrentUserStore(({ user }) => user?.id ?? '');
  const ownType = useCurrentUserStore(({ user }) => user?.userType);
  const maySeeRoles = useCan(PERMISSIONS.ROLES_VIEW);
  const isAsked = maySeeRoles && userId !== ownId;
  const roles = useRoles(isAsked).data?.items ?? [];
  const theirs = useUserRoles(isAsked ? userId : '').data;
  const own = useUserRoles(isAsked ? ownId : '').data;
  if (!maySeeRoles) return userType === 'ADMIN' && ownType !== 'ADMIN';
  if (!theirs || !own) return false;
  const levelOf = (held: readonly UserRoleAssignment[]) =>
    Math.max(
      0,
      ...held.map(({ roleId }) => roles.find(({ id }) => id === roleId)?.hierarchyLevel ?? 0),
    );
  return levelOf(theirs) > levelOf(own);
}
