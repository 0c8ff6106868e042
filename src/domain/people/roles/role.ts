import type { UserRoleAssignment } from '../types';

/** Held in the whole business, or branch by branch. */
export type RoleScope = 'TENANT' | 'BRANCH';

/** A named bundle of permissions. */
export type Role = {
  id: string;
  name: string;
  description?: string | null;
  scope: RoleScope;
  /** Comes with the system: nobody changes or deletes it. */
  isSystem: boolean;
  hierarchyLevel: number;
  /** How many people hold it. */
  userCount?: number | null;
  colorHex?: string | null;
};

/** What people write of a role. */
export type RoleInput = Pick<Role, 'name' | 'description' | 'scope'>;

export const ROLE_SCOPE_OPTIONS: readonly { value: RoleScope; label: string }[] = [
  { value: 'TENANT', label: 'Todo el negocio' },
  { value: 'BRANCH', label: 'Por sucursal' },
];

/** The server may send scopes that this version doesn't know. */
export const roleScopeLabel = (scope: string) =>
  ROLE_SCOPE_OPTIONS.find(({ value }) => value === scope)?.label ?? scope;

/** What a person may still be given: a role of one branch can be held in another one, too. */
export function assignableRolesFor(
  roles: readonly Role[],
  assignments: readonly Pick<UserRoleAssignment, 'roleId'>[],
): Role[] {
  const held = new Set(assignments.map(({ roleId }) => roleId));
  return roles.filter(({ id, scope }) => scope === 'BRANCH' || !held.has(id));
}
