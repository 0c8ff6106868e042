/*
 * Gathers what a screen needs to block a colleague and to give or take their roles. Queries about
 * roles and branches are switched by the permission to assign roles. A picked role goes to
 * addRole, which either assigns it at once or parks it in pendingRole until chooseBranch names the
 * place. Giving and removing roles share one runner, `assigning`, while blocking has its own.
 */
import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useBranches } from '@/domain/branches/branchQueries';
import { onlyBranchId } from '@/domain/branches/onlyBranchId';
import { assignableRolesFor, type Role } from '@/domain/people/roles/role';
import { useAssignableRoles, useRoles } from '@/domain/people/roles/roleQueries';
import {
  useAssignUserRole,
  useUnassignUserRole,
  useUserRoles,
} from '@/domain/people/userAccessQueries';
import { useSetUserBlocked } from '@/domain/people/userQueries';

/** What the signed-in user may change of a colleague's access and roles. */
export function useUserAdmin({ id, isActive }: User) {
  const isSelf = useCurrentUserStore((state) => state.user?.id === id);
  const canEdit = useCan(PERMISSIONS.USERS_EDIT);
  const canAssignRoles = useCan(PERMISSIONS.USERS_ASSIGN_ROLES);
  /** A role that is held in one branch, until somebody says in which. */
  const [pendingRole, setPendingRole] = useState<Role | null>(null);
  // The branch being tried for pendingRole. It also selects which assignable roles are asked for
  // in offeredThere.
  const [branchId, setBranchId] = useState<string | null>(null);

  const held = useUserRoles(canAssignRoles ? id : '');
  const roles = useRoles(canAssignRoles);
  const offered = useAssignableRoles(null, canAssignRoles);
  const offeredThere = useAssignableRoles(branchId, canAssignRoles);
  const branches = useBranches({ isActive: true }, canAssignRoles);

  const { mutateAsync: setBlocked } = useSetUserBlocked();
  const { mutateAsync: assign } = useAssignUserRole(id);
  const { mutateAsync: unassign } = useUnassignUserRole(id);
  const toggling = useOneAtATime();
  const assigning = useOneAtATime();

  const assigned = held.data ?? [];
  // Until the chosen branch has its own list, the general one stands in, so the options don't
  // vanish while it loads.
  const assignable = offeredThere.data ?? offered.data ?? [];
  const options = assignableRolesFor(assignable, assigned);
  // Not everybody who gives roles may see the list of all of them.
  const knownRoles = [...assignable, ...(roles.data?.items ?? [])];

  // Resolves to true only after the assignment went through. A failure is shown here and becomes
  // false, so callers need no catch of their own.
  const give = (roleId: string, place?: string) =>
    assigning.run(async () => {
      try {
        await assign({ roleId, branchId: place });
        return true;
      } catch (error) {
        showErrorToast(error);
        return false;
      }
    });

  // The place is set before the request so that the choice shows meanwhile. If the request fails,
  // role and place both stay, and the user can choose again without picking the role anew.
  async function giveAt(role: Role, place: string) {
    setBranchId(place);
    if (!(await give(role.id, place))) return;
    setPendingRole(null);
    setBranchId(null);
  }

  return {
    isSelf,
    canEdit,
    canAssignRoles,
    held,
    assigned,
    roleById: new Map(knownRoles.map((role) => [role.id, role])),
    branchNameById: new Map(branches.data?.items.map((branch) => [branch.id, branch.name])),
    choices: [offered, branches],
    roleOptions: options.map((role) => ({ value: role.id, label: role.name })),
    // A null or an id that is not among the options does nothing. A role of another scope than
    // BRANCH is given without a place. A BRANCH role goes straight to the only branch if
    // onlyBranchId finds one, and otherwise waits in pendingRole with any earlier place cleared.
    addRole(roleId: string | null) {
      const role = options.find((one) => one.id === roleId);
      if (!role) return;
      if (role.scope !== 'BRANCH') return void give(role.id);
      const onlyPlace = onlyBranchId(branches.data?.items);
      if (onlyPlace) return void give(role.id, onlyPlace);
      setBranchId(null);
      setPendingRole(role);
    },
    removeRole: (roleId: string, place?: string | null) =>
      void assigning.run(() => unassign({ roleId, branchId: place }).catch(showErrorToast)),
    pendingRole,
    branchId,
    branchOptions: (branches.data?.items ?? []).map(({ id: value, name }) => ({
      value,
      label: name,
    })),
    chooseBranch(place: string | null) {
      if (pendingRole && place) void giveAt(pendingRole, place);
    },
    isAssigning: assigning.isRunning,
    // The present state is sent as the wish: an active user gets blocked: true, an inactive one
    // blocked: false.
    toggleActive: () =>
      void toggling.run(() => setBlocked({ id, blocked: isActive }).catch(showErrorToast)),
    isToggling: toggling.isRunning,
  };
}

export type UserAdmin = ReturnType<typeof useUserAdmin>;
