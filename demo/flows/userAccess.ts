/*
 * Serves the roles a person holds and the exceptions that grant or deny single permissions on top
 * of them. Each route first checks the caller's permission, then finds the person: reading goes
 * through colleagueNamed, changing through the stricter colleagueToChange. Changes then pass their
 * own checks, so that callers can't hand out more than they have, and only after that touch the
 * state. The storing itself lies with the functions of teamAccess, except for the removal of an
 * exception, which is done here.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { Role } from '../records/people';
import { isForAllBranches, permissionId, permissionWithId } from '../records/permissions';
import { type Member, rowsOf, type State } from '../state';
import { refuseEscalation } from './roles';
import {
  addException,
  assignmentsOf,
  colleagueNamed,
  colleagueToChange,
  giveRole,
  grantsOf,
  overridesOf,
  refuseHigherRole,
  takeRole,
} from './teamAccess';

/**
 * branchId may be missing because only the scope of the role tells whether one is needed.
 */
const roleBody = z.strictObject({ roleId: z.string(), branchId: z.string().optional() });
const overrideBody = z.strictObject({
  permissionId: z.string(),
  granted: z.boolean(),
  branchId: z.string().optional(),
  reason: z.string().optional(),
  expiresAt: z.string().optional(),
});

/** What people may do: their roles, and exceptions to them. */
export const userAccess: Flow = (api, service) => {
  const colleague = (c: Request) => colleagueNamed(service, c);
  const colleagueBelow = (c: Request) => colleagueToChange(service, c);

  api.get('/users/:id/roles', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    const roles = assignmentsOf(service.state, colleague(c));
    // The member is known from the path and is left out; branchId appears only for a role held at
    // one branch.
    return c.json(
      roles.map(({ memberId, branchId, ...role }) => ({ ...role, ...(branchId && { branchId }) })),
    );
  });

  api.post('/users/:id/roles', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.USERS_ASSIGN_ROLES);
    const member = colleagueBelow(c);
    // A missing branch becomes null, the value that the comparison with held roles below relies
    // on.
    const { roleId, branchId = null } = await readBody(c, roleBody);
    const known = service.state.roles.get(roleId);
    // A role of another business and a deleted one get the same answer as one that doesn't exist.
    const role = found(known?.tenantId === tenant.id && !known.deletedAt ? known : null, 'el rol');
    refuseHigherRole(service.state, c.get('caller'), role);
    // A role for branches needs a branch, and one for the whole business must not have any. Both
    // mismatches are refused rather than corrected.
    if (role.scope === 'BRANCH' && !branchId) {
      throw new Refusal(400, 'BRANCH_ID_REQUIRED', 'El rol es por sucursal.');
    }
    if (role.scope === 'TENANT' && branchId) {
      throw new Refusal(400, 'BRANCH_ID_NOT_ALLOWED', 'El rol vale en todo el negocio.');
    }
    const held = assignmentsOf(service.state, member);
    // Role and branch count together: the same role at a second branch is no duplicate.
    if (held.some((one) => one.roleId === roleId && one.branchId === branchId)) {
      throw new Refusal(409, 'USER_ROLE_DUPLICATE', 'La persona ya tiene ese rol.');
    }
    const { id } = giveRole(service.state, member, role, branchId);
    return c.json({ id }, 201);
  });

  api.delete('/users/:id/roles/:roleId', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_ASSIGN_ROLES);
    const member = colleagueBelow(c);
    // Without the query only a role held for the whole business matches. To take away one held at
    // a branch, the caller has to name that branch.
    const branchId = c.req.query('branchId') ?? null;
    const held = assignmentsOf(service.state, member).find(
      (one) => one.roleId === c.req.param('roleId') && one.branchId === branchId,
    );
    const assignment = found(held, 'el rol');
    const role = found(service.state.roles.get(assignment.roleId), 'el rol');
    refuseHigherRole(service.state, c.get('caller'), role);
    // Has to run before the role is taken. Roles that the business made itself may lose their last
    // holder.
    if (role.isSystem) refuseLastHolder(service.state, member, role);
    takeRole(service.state, member, assignment);
    return c.body(null, 204);
  });

  api.get('/users/:id/permission-overrides', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    const overrides = overridesOf(service.state, colleague(c));
    // Inside, an exception carries the permission's key; callers get its id instead, the same form
    // that the POST below accepts.
    return c.json(
      overrides.map(({ memberId, permission, ...override }) => ({
        ...withoutNulls(override),
        permissionId: permissionId(permission),
      })),
    );
  });

  api.post('/users/:id/permission-overrides', async (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_MANAGE_PERMISSIONS);
    const member = colleagueBelow(c);
    const { permissionId: wanted, ...exception } = await readBody(c, overrideBody);
    const permission = found(permissionWithId(wanted), 'el permiso');
    // Some permissions can't be split by branch, so an exception for one branch would have no
    // meaning.
    if (exception.branchId && isForAllBranches(permission)) {
      throw new Refusal(400, 'PERMISSION_SCOPE_MISMATCH', 'El permiso vale en todo el negocio.');
    }
    // Only granting can raise somebody above the caller; a denial skips this check. The caller is
    // weighed at the branch of the exception, or with null for all branches, so a right held at
    // one branch can't be passed on for the whole business.
    if (exception.granted) {
      refuseEscalation({ ...c.get('caller'), branchId: exception.branchId ?? null }, [permission]);
    }
    const { id } = addException(service.state, member, { ...exception, permission });
    return c.json({ id }, 201);
  });

  api.delete('/users/:id/permission-overrides/:overrideId', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_MANAGE_PERMISSIONS);
    // Searched among this person's own exceptions, so the id of somebody else's is not found even
    // if it exists.
    const override = overridesOf(service.state, colleagueBelow(c)).find(
      ({ id }) => id === c.req.param('overrideId'),
    );
    service.state.permissionOverrides.delete(found(override, 'la excepción').id);
    return c.body(null, 204);
  });

  api.get('/users/:id/effective-permissions', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    return c.json(grantsOf(service, colleague(c)));
  });
};

/** Somebody stays who can let the others in. */
function refuseLastHolder(state: State, member: Member, role: Role): void {
  // Blocked members don't count, as they can't let anybody in. With two holders of whom one is
  // blocked, the active one is refused. The role counts at whichever branch the other person holds
  // it.
  const others = rowsOf(state.members, member.tenantId).filter(
    (one) => one !== member && one.isActive,
  );
  const isHeld = others.some((one) =>
    assignmentsOf(state, one).some(({ roleId }) => roleId === role.id),
  );
  if (!isHeld) throw new Refusal(409, 'LAST_ADMIN_PROTECTED', 'Es el último administrador.');
}

/**
 * Drops null only; false stays, which matters for the granted flag of a denial.
 */
const withoutNulls = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));
