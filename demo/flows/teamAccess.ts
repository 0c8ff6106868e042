import {
  type GrantMap,
  PERMISSIONS,
  type PermissionGrant,
  type PermissionKey,
} from '@/core/permissions/permissionKeys';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Request, Service } from '../engine/service';
import type { Courier } from '../records/deliveries';
import type { PermissionOverride, Role, RoleAssignment } from '../records/people';
import { isForAllBranches } from '../records/permissions';
import { isCourierRole, userTypeOf } from '../seed/roles';
import { findIn, type Member, put, rowsOf, type State } from '../state';

/** The member that a path names by its id. */
export function colleagueNamed({ state }: Service, c: Request): Member {
  const member = state.members.get(c.req.param('id') ?? '');
  return found(member?.tenantId === c.get('caller').tenant.id ? member : null, 'a la persona');
}

export const assignmentsOf = (state: State, member: Member): RoleAssignment[] =>
  [...state.roleAssignments.values()].filter(({ memberId }) => memberId === member.id);

export const overridesOf = (state: State, member: Member): PermissionOverride[] =>
  [...state.permissionOverrides.values()].filter(({ memberId }) => memberId === member.id);

/** How high the highest role of a member stands. */
export const levelOf = (state: State, member: Member): number =>
  Math.max(
    0,
    ...assignmentsOf(state, member).map(
      ({ roleId }) => state.roles.get(roleId)?.hierarchyLevel ?? 0,
    ),
  );

/** Nobody gives or takes a role that stands above their own. */
export function refuseHigherRole(state: State, { member }: Caller, role: Role): void {
  if (role.hierarchyLevel <= levelOf(state, member)) return;
  throw new Refusal(403, 'ROLE_HIERARCHY_VIOLATION', 'El rol está por encima del tuyo.');
}

/** The member that a path names, for whoever changes what they may do, or sign with. */
export function colleagueToChange(service: Service, c: Request): Member {
  const member = colleagueNamed(service, c);
  const { state } = service;
  if (levelOf(state, member) <= levelOf(state, c.get('caller').member)) return member;
  throw new Refusal(
    403,
    'PERMISSION_ESCALATION_DENIED',
    'Está por encima de tu nivel. Pedíselo a un administrador.',
  );
}

/** The role that people name a member by. */
export function primaryRoleOf(state: State, member: Member): Role | undefined {
  const assignments = assignmentsOf(state, member);
  const primary = assignments.find(({ isPrimary }) => isPrimary) ?? assignments[0];
  return state.roles.get(primary?.roleId ?? '');
}

/** Gives a new member the role of that name, in each of their branches if it is held branch by branch. */
export function recordRole(state: State, member: Member, roleName: string | null): Member {
  const role = findIn(
    state.roles,
    ({ tenantId, name }) => tenantId === member.tenantId && name === roleName,
  );
  const places = role?.scope === 'BRANCH' ? (member.branchIds ?? []) : [null];
  if (role) for (const branchId of places) giveRole(state, member, role, branchId);
  return member;
}

export function giveRole(
  state: State,
  member: Member,
  role: Role,
  branchId: string | null,
): RoleAssignment {
  const assignment = put(state.roleAssignments, {
    id: newId(),
    memberId: member.id,
    roleId: role.id,
    branchId,
    isPrimary: assignmentsOf(state, member).length === 0,
  });
  followRoles(state, member);
  if (branchId && isCourierRole(role)) enrolCourier(state, member, branchId);
  return assignment;
}

export function takeRole(state: State, member: Member, assignment: RoleAssignment): void {
  state.roleAssignments.delete(assignment.id);
  followRoles(state, member);
  const role = state.roles.get(assignment.roleId);
  const courier = assignment.branchId && courierAt(state, member, assignment.branchId);
  // What they collected is still to be settled.
  if (role && isCourierRole(role) && courier) courier.status = 'OFFLINE';
}

const courierAt = (state: State, { id }: Member, branchId: string): Courier | undefined =>
  findIn(state.couriers, (one) => one.memberId === id && one.branchId === branchId);

function enrolCourier(state: State, member: Member, branchId: string): void {
  const { firstName, lastName, email } = found(state.accounts.get(member.accountId), 'la cuenta');
  const known = courierAt(state, member, branchId);
  put<Courier>(state.couriers, {
    id: known?.id ?? newId(),
    tenantId: member.tenantId,
    branchId,
    memberId: member.id,
    name: `${firstName} ${lastName}`,
    email,
    vehicleType: known?.vehicleType ?? null,
    status: 'AVAILABLE',
  });
}

/** People work where and as what their roles say. Whoever has lost the last one stays what they were. */
export function followRoles(state: State, member: Member): void {
  const held = assignmentsOf(state, member);
  if (held.length === 0) return;
  member.userType = userTypeOf(held.flatMap(({ roleId }) => state.roles.get(roleId) ?? []));
  const places = held.map(({ branchId }) => branchId);
  const branches = places.filter((branchId) => branchId !== null);
  member.branchIds = branches.length < places.length ? null : [...new Set(branches)];
}

type Exception = Pick<PermissionOverride, 'permission' | 'granted'> & Partial<PermissionOverride>;

/** Gives a member one permission or takes it, whatever their roles say. */
export const addException = (
  state: State,
  member: Member,
  exception: Exception,
): PermissionOverride =>
  put(state.permissionOverrides, {
    branchId: null,
    reason: null,
    expiresAt: null,
    ...exception,
    id: newId(),
    memberId: member.id,
  });

type Rule = Pick<PermissionOverride, 'permission' | 'branchId'>;

/** What a member may do at this moment: what their roles and exceptions give, less what others take. */
export function grantsOf({ state, clock }: Pick<Service, 'state' | 'clock'>, member: Member) {
  const exceptions = overridesOf(state, member).filter(
    ({ expiresAt }) => !expiresAt || new Date(expiresAt) > clock.now(),
  );
  const given: Rule[] = [
    ...assignmentsOf(state, member).flatMap(({ roleId, branchId }) =>
      (state.roles.get(roleId)?.permissions ?? []).map((permission) => ({ permission, branchId })),
    ),
    ...exceptions.filter(({ granted }) => granted),
  ];
  const grants: Record<string, PermissionGrant | undefined> = {};
  for (const { permission, branchId } of given.flatMap(withItsRead)) {
    grants[permission] = extended(
      grants[permission],
      isForAllBranches(permission) ? null : branchId,
    );
  }
  const branches = rowsOf(state.branches, member.tenantId).map(({ id }) => id);
  for (const { permission, branchId } of exceptions.filter(({ granted }) => !granted)) {
    grants[permission] = reduced(grants[permission], branchId, branches);
  }
  return Object.fromEntries(Object.entries(grants).filter(([, grant]) => grant)) as GrantMap;
}

/** Whoever may act in an area may read it. */
function withItsRead(rule: Rule): Rule[] {
  const read = readKeyOf(rule.permission);
  return read ? [rule, { ...rule, permission: read }] : [rule];
}

/** An area is what a key begins with, as far as there is a right to look at it. */
function readKeyOf(key: PermissionKey): PermissionKey | undefined {
  const words = key.split('_');
  const areas = words.map((_word, index) => words.slice(0, words.length - index).join('_'));
  return Object.values(PERMISSIONS).find((read) => areas.some((area) => read === `${area}_VIEW`));
}

function extended(grant: PermissionGrant | undefined, branchId: string | null): PermissionGrant {
  if (!branchId || grant?.scope === 'TENANT_ONLY') return { scope: 'TENANT_ONLY', branchIds: [] };
  return {
    scope: 'BRANCH_SCOPED',
    branchIds: [...new Set([...(grant?.branchIds ?? []), branchId])],
  };
}

function reduced(
  grant: PermissionGrant | undefined,
  branchId: string | null,
  allBranches: string[],
): PermissionGrant | undefined {
  const held = grant?.scope === 'TENANT_ONLY' ? allBranches : (grant?.branchIds ?? []);
  const left = branchId ? held.filter((id) => id !== branchId) : [];
  return left.length ? { scope: 'BRANCH_SCOPED', branchIds: left } : undefined;
}
