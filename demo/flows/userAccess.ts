import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import { put } from '../state';
import {
  assignmentsOf,
  colleagueNamed,
  overridesOf,
  permissionId,
  permissionWithId,
  updateAccess,
} from './teamAccess';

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

  api.get('/users/:id/roles', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    const roles = assignmentsOf(service.state, colleague(c));
    return c.json(
      roles.map(({ memberId, branchId, ...role }) => ({ ...role, ...(branchId && { branchId }) })),
    );
  });

  api.post('/users/:id/roles', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.USERS_ASSIGN_ROLES);
    const member = colleague(c);
    const { roleId, branchId = null } = await readBody(c, roleBody);
    const role = service.state.roles.get(roleId);
    const { scope } = found(role?.tenantId === tenant.id ? role : null, 'el rol');
    if ((scope === 'BRANCH') !== Boolean(branchId)) {
      throw new Refusal(400, null, 'Sólo un rol por sucursal lleva sucursal, y la necesita.');
    }
    const held = assignmentsOf(service.state, member);
    if (held.some((one) => one.roleId === roleId && one.branchId === branchId)) {
      throw new Refusal(409, 'USER_ROLE_DUPLICATE', 'La persona ya tiene ese rol.');
    }
    const assignment = put(service.state.roleAssignments, {
      id: newId(),
      memberId: member.id,
      roleId,
      branchId,
      isPrimary: held.length === 0,
    });
    updateAccess(service, member);
    return c.json({ id: assignment.id }, 201);
  });

  api.delete('/users/:id/roles/:roleId', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_ASSIGN_ROLES);
    const member = colleague(c);
    const branchId = c.req.query('branchId') ?? null;
    const assignment = assignmentsOf(service.state, member).find(
      (one) => one.roleId === c.req.param('roleId') && one.branchId === branchId,
    );
    service.state.roleAssignments.delete(found(assignment, 'el rol').id);
    updateAccess(service, member);
    return c.body(null, 204);
  });

  api.get('/users/:id/permission-overrides', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    const overrides = overridesOf(service.state, colleague(c));
    return c.json(
      overrides.map(({ memberId, permission, ...override }) => ({
        ...withoutNulls(override),
        permissionId: permissionId(permission),
      })),
    );
  });

  api.post('/users/:id/permission-overrides', async (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_MANAGE_PERMISSIONS);
    const member = colleague(c);
    const body = await readBody(c, overrideBody);
    const { id } = put(service.state.permissionOverrides, {
      id: newId(),
      memberId: member.id,
      permission: found(permissionWithId(body.permissionId), 'el permiso'),
      granted: body.granted,
      branchId: body.branchId ?? null,
      reason: body.reason ?? null,
      expiresAt: body.expiresAt ?? null,
    });
    updateAccess(service, member);
    return c.json({ id }, 201);
  });

  api.delete('/users/:id/permission-overrides/:overrideId', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_MANAGE_PERMISSIONS);
    const member = colleague(c);
    const override = overridesOf(service.state, member).find(
      ({ id }) => id === c.req.param('overrideId'),
    );
    service.state.permissionOverrides.delete(found(override, 'la excepción').id);
    updateAccess(service, member);
    return c.body(null, 204);
  });

  api.get('/users/:id/effective-permissions', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    return c.json(colleague(c).grants);
  });
};

const withoutNulls = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));
