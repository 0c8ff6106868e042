import {
  type GrantMap,
  PERMISSIONS,
  type PermissionGrant,
  type PermissionKey,
} from '@/core/permissions/permissionKeys';
import { idOf, newId } from '../engine/ids';
import { found } from '../engine/refusal';
import type { Request, Service } from '../engine/service';
import type { PermissionOverride, RoleAssignment } from '../records/people';
import { findIn, type Member, put, rowsOf, type State } from '../state';

export const permissionId = (key: PermissionKey): string => idOf(`permission ${key}`);

export const permissionWithId = (id: string): PermissionKey | undefined =>
  Object.values(PERMISSIONS).find((key) => permissionId(key) === id);

/** The member that a path names by its id. */
export function colleagueNamed({ state }: Service, c: Request): Member {
  const member = state.members.get(c.req.param('id') ?? '');
  return found(member?.tenantId === c.get('caller').tenant.id ? member : null, 'a la persona');
}

export const assignmentsOf = (state: State, member: Member): RoleAssignment[] =>
  [...state.roleAssignments.values()].filter(({ memberId }) => memberId === member.id);

export const overridesOf = (state: State, member: Member): PermissionOverride[] =>
  [...state.permissionOverrides.values()].filter(({ memberId }) => memberId === member.id);

/** Records the role that a new member comes with. */
export function recordRole(state: State, member: Member): Member {
  const role = findIn(
    state.roles,
    ({ tenantId, name }) => tenantId === member.tenantId && name === member.roleName,
  );
  if (!role) return member;
  const places = role.scope === 'BRANCH' ? (member.branchIds ?? []) : [null];
  for (const branchId of places) {
    const isPrimary = branchId === places[0];
    const id = newId();
    put(state.roleAssignments, { id, memberId: member.id, roleId: role.id, branchId, isPrimary });
  }
  return member;
}

/** What a member may do after a change of roles or exceptions, which come last and so prevail. */
export function updateAccess({ state, clock }: Service, member: Member): void {
  const assignments = assignmentsOf(state, member);
  const allBranches = rowsOf(state.branches, member.tenantId).map(({ id }) => id);
  const rules: Rule[] = [
    ...assignments.flatMap(({ roleId, branchId }) =>
      (state.roles.get(roleId)?.permissions ?? []).map((permission) => ({
        permission,
        branchId,
        granted: true,
      })),
    ),
    ...overridesOf(state, member).filter(
      ({ expiresAt }) => !expiresAt || new Date(expiresAt) > clock.now(),
    ),
  ];
  const grants: Record<string, PermissionGrant | null> = {};
  for (const rule of rules) {
    grants[rule.permission] = applyRule(grants[rule.permission] ?? null, rule, allBranches);
  }
  member.grants = withoutEmpty(grants);
  const primary = assignments.find(({ isPrimary }) => isPrimary) ?? assignments[0];
  member.roleName = state.roles.get(primary?.roleId ?? '')?.name ?? null;
  const places = assignments.flatMap(({ branchId }) => branchId ?? []);
  if (places.length < assignments.length) member.branchIds = null;
  else if (places.length) member.branchIds = [...new Set(places)];
}

type Rule = Pick<PermissionOverride, 'permission' | 'branchId' | 'granted'>;

function applyRule(
  grant: PermissionGrant | null,
  { branchId, granted }: Rule,
  allBranches: string[],
): PermissionGrant | null {
  if (!branchId) return granted ? { scope: 'TENANT_ONLY', branchIds: [] } : null;
  const isEverywhere = grant?.scope === 'TENANT_ONLY';
  if (isEverywhere && granted) return grant;
  const others = (isEverywhere ? allBranches : (grant?.branchIds ?? [])).filter(
    (id) => id !== branchId,
  );
  return { scope: 'BRANCH_SCOPED', branchIds: granted ? [...others, branchId] : others };
}

const withoutEmpty = (grants: Record<string, PermissionGrant | null>): GrantMap =>
  Object.fromEntries(
    Object.entries(grants).filter(
      ([, grant]) => grant && (grant.scope === 'TENANT_ONLY' || grant.branchIds?.length),
    ),
  );
