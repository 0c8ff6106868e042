/*
 * Decides whether a set of grants covers a permission, for the whole business or in one branch.
 * Every check ends in the same single-key function, which first looks at a module-wide switch. The
 * hooks apply these checks to the user store and render again only when the answer changes.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { GrantMap, PermissionKey } from './permissionKeys';

/** Off until start-up has wired the session: until then nothing is refused. */
let isEnforced = false;

/**
 * The switch is a plain variable: flipping it does not itself render components that use the
 * hooks.
 */
export function setPermissionEnforcement(enforced: boolean) {
  isEnforced = enforced;
}

export const isPermissionEnforcementEnabled = () => isEnforced;

export function hasPermission(
  grants: GrantMap,
  key: PermissionKey,
  branchId?: string | null,
): boolean {
  if (!isEnforced) return true;
  const grant = grants[key];
  if (!grant) return false;
  if (grant.scope === 'TENANT_ONLY') return true;
  // A branch grant needs a branch to compare with; without one it is refused.
  if (grant.scope !== 'BRANCH_SCOPED' || !branchId) return false;
  return Array.isArray(grant.branchIds) && grant.branchIds.includes(branchId);
}

/**
 * No keys at all give false, even while enforcement is off.
 */
export const hasAnyPermission = (
  grants: GrantMap,
  keys: readonly PermissionKey[],
  branchId?: string | null,
) => keys.some((key) => hasPermission(grants, key, branchId));

/**
 * No keys at all give true, so an empty requirement is met by everybody.
 */
export const hasAllPermissions = (
  grants: GrantMap,
  keys: readonly PermissionKey[],
  branchId?: string | null,
) => keys.every((key) => hasPermission(grants, key, branchId));

export const useCan = (key: PermissionKey) =>
  useCurrentUserStore((state) => hasPermission(state.permissions, key, state.activeBranchId));

/** In a branch that need not be the active one. */
export const useCanAt = (branchId: string, key: PermissionKey) =>
  useCurrentUserStore((state) => hasPermission(state.permissions, key, branchId));

export const useCanAny = (keys: readonly PermissionKey[]) =>
  useCurrentUserStore((state) => hasAnyPermission(state.permissions, keys, state.activeBranchId));

export const useCanAll = (keys: readonly PermissionKey[]) =>
  useCurrentUserStore((state) => hasAllPermissions(state.permissions, keys, state.activeBranchId));

export { useCan as usePermission };
