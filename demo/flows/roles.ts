/*
 * Manages the roles of a business and the permissions they carry. The roles themselves are handled
 * by addCollection, which gets its rules from here, while separate routes change a role's
 * permissions. Those changes go through roleToChange, which guards the role, and then allow, which
 * stores the new list and runs followRoles for each holder. Permissions that a change adds must be
 * ones the caller has.
 */
import { z } from 'zod';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import { mayDo, need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow, Request } from '../engine/service';
import type { Role } from '../records/people';
import { permissionView, permissionWithId } from '../records/permissions';
import { findIn, rowsOf, type State } from '../state';
import { assignmentsOf, followRoles, levelOf, takeRole } from './teamAccess';

const body = z.strictObject({
  name: z.string().min(1),
  description: z.string().nullish(),
  scope: z.enum(['TENANT', 'BRANCH']).optional(),
});
const onePermission = z.strictObject({ permissionId: z.string() });
const allPermissions = z.strictObject({ permissionIds: z.array(z.string()) });

/**
 * A set, because one person can hold the same role through several assignments: two assignments of
 * one member count as one holder.
 */
const holdersOf = (state: State, id: string) =>
  new Set(
    [...state.roleAssignments.values()]
      .filter(({ roleId }) => roleId === id)
      .map(({ memberId }) => memberId),
  );

/** What can be allowed, and the bundles of it that people hold. */
export const roles: Flow = (api, service) => {
  // Leaves out the permissions, which have their own route, and drops an empty description or
  // color instead of sending null. The number of holders is counted afresh from the assignments.
  const view = ({ tenantId, deletedAt, permissions, description, colorHex, ...role }: Role) => ({
    ...role,
    ...(description && { description }),
    ...(colorHex && { colorHex }),
    userCount: holdersOf(service.state, role.id).size,
  });

  api.get('/permissions', (c) => {
    need(c.get('caller'), PERMISSIONS.ROLES_VIEW, PERMISSIONS.USERS_VIEW);
    return c.json(Object.values(PERMISSIONS).map(permissionView));
  });

  // Before the roles themselves, whose ids stand in the same place.
  api.get('/roles/assignable', (c) => {
    const caller = c.get('caller');
    const branchId = c.req.query('branchId') ?? caller.branchId;
    // The permission is checked for the branch asked about, not the one the caller works in, hence
    // the copy with another branchId.
    need({ ...caller, branchId }, PERMISSIONS.USERS_ASSIGN_ROLES, PERMISSIONS.INVITATIONS_CREATE);
    const ownLevel = levelOf(service.state, caller.member);
    const known = rowsOf(service.state.roles, caller.tenant.id);
    // Roles up to and including the caller's own level can be given: at level 50, a role of 50 is
    // listed and one of 51 is not.
    return c.json(
      known.filter((role) => !role.deletedAt && role.hierarchyLevel <= ownLevel).map(view),
    );
  });

  addCollection<Role>(api, service, {
    path: 'roles',
    what: 'el rol',
    rows: (state) => state.roles,
    body,
    // The body has no field for isSystem, hierarchyLevel or permissions, so these values come from
    // here and a client can't set them through it. Permissions are added afterwards through their
    // own routes.
    defaults: () => ({
      name: '',
      description: null,
      scope: 'TENANT',
      isSystem: false,
      hierarchyLevel: 10,
      colorHex: null,
      permissions: [],
    }),
    view,
    searchIn: ['name'],
    order: (a, b) => b.hierarchyLevel - a.hierarchyLevel,
    may: {
      read: PERMISSIONS.ROLES_VIEW,
      create: PERMISSIONS.ROLES_MANAGE,
      change: PERMISSIONS.ROLES_MANAGE,
    },
    // Compares the candidate with the stored role of the same id. A new role has no stored
    // version, so the scope rule applies only to edits.
    check(next, state) {
      refuseSystemRole(next);
      const known = state.roles.get(next.id);
      if (known && known.scope !== next.scope && holdersOf(state, known.id).size) {
        throw new Refusal(
          409,
          'ROLE_SCOPE_CHANGE_WITH_ASSIGNMENTS',
          'Quitáselo a quienes lo tienen antes de cambiar su alcance.',
        );
      }
      // Names are compared exactly within the business, and the role's own id is skipped so that
      // it can keep its name. Deleted roles still hold theirs, which gets a code of its own.
      const namesake = findIn(
        state.roles,
        ({ id, tenantId, name }) =>
          id !== next.id && tenantId === next.tenantId && name === next.name,
      );
      if (namesake?.deletedAt) {
        throw new Refusal(409, 'ROLE_NAME_HELD_BY_DELETED', 'Un rol eliminado se llama así.');
      }
      if (namesake) throw new Refusal(409, null, 'Ya hay un rol con ese nombre.');
    },
    checkDelete: refuseSystemRole,
    removed(role, state) {
      // Both the holders and their assignments are collected into fresh lists first, so takeRole
      // can change the state while these loops run.
      for (const memberId of holdersOf(state, role.id)) {
        const member = found(state.members.get(memberId), 'a la persona');
        const held = assignmentsOf(state, member).filter(({ roleId }) => roleId === role.id);
        for (const assignment of held) takeRole(state, member, assignment);
      }
    },
  });

  const roleNamed = (c: Request): Role => {
    const role = service.state.roles.get(c.req.param('id') ?? '');
    const isKnown = role?.tenantId === c.get('caller').tenant.id && !role.deletedAt;
    return found(isKnown ? role : null, 'el rol');
  };

  // Every route that changes permissions starts here, so the caller's permission, the role's
  // existence and the ban on system roles are checked in that order before the body is read.
  const roleToChange = (c: Request): Role => {
    need(c.get('caller'), PERMISSIONS.ROLES_ASSIGN_PERMISSIONS);
    const role = roleNamed(c);
    refuseSystemRole(role);
    return role;
  };

  // Stores the list and then brings the holders along. Writing role.permissions directly would
  // skip followRoles for them.
  const allow = (role: Role, permissions: PermissionKey[]) => {
    role.permissions = permissions;
    for (const memberId of holdersOf(service.state, role.id)) {
      followRoles(service.state, found(service.state.members.get(memberId), 'a la persona'));
    }
  };

  api.get('/roles/:id/permissions', (c) => {
    need(c.get('caller'), PERMISSIONS.ROLES_VIEW);
    return c.json(roleNamed(c).permissions.map(permissionView));
  });

  api.post('/roles/:id/permissions', async (c) => {
    const role = roleToChange(c);
    const permission = permissionNamed((await readBody(c, onePermission)).permissionId);
    if (role.permissions.includes(permission)) {
      throw new Refusal(409, null, 'El rol ya tiene ese permiso.');
    }
    refuseEscalation(c.get('caller'), [permission]);
    allow(role, [...role.permissions, permission]);
    return c.json(permissionView(permission), 201);
  });

  api.put('/roles/:id/permissions', async (c) => {
    const role = roleToChange(c);
    // One unknown id refuses the whole request before anything is changed.
    const wanted = (await readBody(c, allPermissions)).permissionIds.map(permissionNamed);
    // Only the additions are checked. If a role has A and B and the request wants A and C, the
    // caller needs C alone; A may stay and B is dropped.
    refuseEscalation(
      c.get('caller'),
      wanted.filter((key) => !role.permissions.includes(key)),
    );
    // The set removes ids sent twice, so the role holds each permission once.
    allow(role, [...new Set(wanted)]);
    return c.json(role.permissions.map(permissionView));
  });

  api.delete('/roles/:id/permissions/:permissionId', (c) => {
    const role = roleToChange(c);
    const permission = permissionWithId(c.req.param('permissionId'));
    // Refuses a permission that the role doesn't hold. Taking one away needs no escalation check,
    // since nobody gains anything by it.
    const held = found(
      role.permissions.find((key) => key === permission),
      'el permiso',
    );
    allow(
      role,
      role.permissions.filter((key) => key !== held),
    );
    return c.body(null, 204);
  });
};

/**
 * Defined below its users, which works because they run only when a request comes in, after the
 * module has loaded.
 */
const permissionNamed = (id: string): PermissionKey => found(permissionWithId(id), 'el permiso');

function refuseSystemRole({ isSystem }: Role): void {
  if (isSystem) throw new Refusal(403, 'FORBIDDEN', 'Es un rol de sistema.');
}

/** Nobody gives away what they don't have. */
export function refuseEscalation(caller: Caller, added: PermissionKey[]): void {
  // With nothing added this is true, so a request that only removes permissions passes.
  if (added.every((key) => mayDo(caller, key))) return;
  throw new Refusal(
    403,
    'PERMISSION_ESCALATION_DENIED',
    'No podés dar un permiso que vos no tenés.',
  );
}
