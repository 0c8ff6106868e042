/*
 * Lets signed-in people look after their own account: permissions, branches, sessions, password
 * and PIN. Most answers are worked out from the caller that the request carries, while the routes
 * under /users act on a colleague. Sessions are read through mySignIns, so listing and ending them
 * share one idea of which belong to the caller. Password changes check everything before they
 * write.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { worksIn } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow } from '../engine/service';
import { rowsOf, type SignIn } from '../state';
import { checkNewPassword } from './credentials';
import { endOtherDevices, endSignIns } from './sessions';
import { colleagueNamed, colleagueToChange, primaryRoleOf } from './teamAccess';

const passwordChange = z.strictObject({ currentPassword: z.string(), newPassword: z.string() });
const newPassword = z.strictObject({ newPassword: z.string() });
/**
 * Kept as text, so a PIN such as 0123 keeps its leading zero.
 */
const pin = z.strictObject({ pin: z.string().regex(/^\d{4,6}$/) });

/** What signed-in people see and change of themselves. */
export const me: Flow = (api, service) => {
  api.get('/auth/me/permissions', (c) =>
    c.json({ permissions: c.get('caller').grants, evaluatedAt: service.clock.iso() }),
  );

  api.get('/auth/me/workspaces', (c) => {
    const { member, tenant } = c.get('caller');
    // Leaves out closed and deleted branches and those where the member doesn't work.
    const branches = rowsOf(service.state.branches, tenant.id).filter(
      (branch) => branch.isActive && !branch.deletedAt && worksIn(member, branch.id),
    );
    // Looked up once, outside the loop, because the role belongs to the member and is the same in
    // each branch.
    const role = primaryRoleOf(service.state, member);
    const items = branches.map((branch) => ({
      branchId: branch.id,
      branchName: branch.name,
      ...(branch.city && { branchCity: branch.city }),
      isOwner: member.userType === 'ADMIN',
      roles: role ? [{ roleName: role.name }] : [],
    }));
    return c.json({ items });
  });

  // Both conditions count: the kind keeps other sorts of sign-in out, even if an owner id were
  // equal.
  const mySignIns = ({ member }: Caller): SignIn[] =>
    [...service.state.signIns.values()].filter(
      (signIn) => signIn.kind === 'business' && signIn.ownerId === member.id,
    );

  api.get('/auth/sessions', (c) => {
    const caller = c.get('caller');
    const sessions = mySignIns(caller).map((signIn) => ({
      id: signIn.id,
      isCurrent: signIn.id === caller.signIn.id,
      createdAt: signIn.createdAt,
      ...(signIn.userAgent && { userAgent: signIn.userAgent }),
      ...(signIn.deviceId && { deviceId: signIn.deviceId }),
      ...(signIn.ipAddress && { ipAddress: signIn.ipAddress }),
    }));
    return c.json(sessions);
  });

  api.delete('/auth/sessions/:id', (c) => {
    // Searches the caller's own sign-ins, so somebody else's session id gives the same result as
    // an unknown one.
    const signIn = mySignIns(c.get('caller')).find(({ id }) => id === c.req.param('id'));
    endSignIns(service.state, [found(signIn, 'la sesión')], c.get('caller').signIn);
    return c.body(null, 204);
  });

  api.post('/auth/sessions/revoke-others', (c) => {
    const caller = c.get('caller');
    // Collected into an array before anything ends, so the count in the answer stays right. The
    // current session is left out.
    const others = mySignIns(caller).filter(({ id }) => id !== caller.signIn.id);
    endSignIns(service.state, others, caller.signIn);
    return c.json({ revoked: others.length });
  });

  api.post('/auth/change-password', async (c) => {
    const body = await readBody(c, passwordChange);
    const caller = c.get('caller');
    const { account } = caller;
    if (account.password !== body.currentPassword) {
      // The same refusal code goes out with 401 or 400, depending on the service's settings.
      const status = service.settings.wrongSecretsAreUnauthorized ? 401 : 400;
      throw new Refusal(status, 'INVALID_CREDENTIALS', 'La contraseña actual no es correcta.');
    }
    // Its result isn't used, so it can object only by throwing. It stands before the assignment so
    // that a refused password leaves the old one and the other devices as they were.
    checkNewPassword(body.newPassword);
    account.password = body.newPassword;
    endOtherDevices(service.state, caller);
    return c.body(null, 204);
  });

  api.post('/auth/set-password', async (c) => {
    const body = await readBody(c, newPassword);
    const { account } = c.get('caller');
    // Serves accounts that have no password yet. Those with one must use change-password, which
    // asks for the current one.
    if (account.password) {
      throw new Refusal(409, 'PASSWORD_ALREADY_SET', 'La cuenta ya tiene contraseña.');
    }
    checkNewPassword(body.newPassword);
    account.password = body.newPassword;
    return c.body(null, 204);
  });

  // Answers whether a PIN is set, without giving the PIN itself.
  api.get('/pos/pin-status', (c) => c.json({ hasPosPin: Boolean(c.get('caller').member.pin) }));

  api.get('/users/:id/pin-status', (c) =>
    c.json({ hasPosPin: Boolean(colleagueNamed(service, c).pin) }),
  );

  api.post('/users/:id/pin', async (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_MANAGE_PIN);
    const body = await readBody(c, pin);
    // The colleague is looked up after the body has passed, so an ill-formed PIN changes nobody.
    colleagueToChange(service, c).pin = body.pin;
    return c.body(null, 204);
  });

  api.post('/users/:id/pin/clear', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_MANAGE_PIN);
    // Null makes pin-status answer false from then on.
    colleagueToChange(service, c).pin = null;
    return c.body(null, 204);
  });
};
