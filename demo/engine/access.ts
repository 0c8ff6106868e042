/*
 * Finds out who sends a request and what that person may do. The two middlewares read the bearer
 * token, look up its sign-in and leave the person in the request's context; handlers registered
 * after them then ask for permissions and a branch with what was left there. Each refusal is
 * thrown as a Refusal, so the code after a check can count on it having passed.
 */
import type { MiddlewareHandler } from 'hono';
import type { PermissionGrant, PermissionKey } from '@/core/permissions/permissionKeys';
import { grantsOf } from '../flows/teamAccess';
import type { SignIn } from '../state';
import { Refusal } from './refusal';
import type { Actor, Caller, Env, Request, Service } from './service';
import { readToken } from './tokens';

/**
 * The record in signIns is needed beside a token that still reads well: once it is gone, the token
 * no longer works, however long it had left.
 */
function signInOf(c: Request, service: Service, kind: SignIn['kind']): SignIn {
  const token = c.req.header('Authorization')?.replace(/^Bearer /, '');
  if (!token) throw new Refusal(401, 'UNAUTHORIZED', 'Unauthorized');
  const claims = readToken(token, service.clock.now());
  // Both words have to be ruled out before a field of the claims is read.
  if (claims === 'expired') throw new Refusal(401, 'TOKEN_EXPIRED', 'jwt expired');
  if (claims === 'invalid' || claims.kind !== kind) {
    throw new Refusal(401, 'UNAUTHORIZED', 'Unauthorized');
  }
  const signIn = service.state.signIns.get(claims.sid);
  if (!signIn) throw new Refusal(401, 'UNAUTHORIZED', 'La sesión se cerró.');
  return signIn;
}

/**
 * Member, account and grants are looked up for each request, so a changed role or a deactivated
 * member counts from the next one.
 */
function callerOf(service: Service, signIn: SignIn, branchId: string | null): Caller {
  const member = service.state.members.get(signIn.ownerId);
  const account = member && service.state.accounts.get(member.accountId);
  const tenant = member && service.state.tenants.get(member.tenantId);
  if (!member?.isActive || !account || !tenant) {
    throw new Refusal(401, 'USER_INACTIVE', 'La cuenta está inactiva.');
  }
  return { member, account, tenant, grants: grantsOf(service, member), signIn, branchId };
}

/** Who a token of a business belongs to, or why it is refused. */
export function identify(service: Service, token: string): Caller | 'invalid' | 'expired' {
  const claims = readToken(token, service.clock.now());
  if (typeof claims === 'string') return claims;
  const signIn = service.state.signIns.get(claims.sid);
  // Asked here because callerOf throws for an inactive member, while this function answers with a
  // word.
  const isActive = service.state.members.get(claims.sub)?.isActive;
  return signIn?.kind === 'business' && isActive ? callerOf(service, signIn, null) : 'invalid';
}

/** Lets only people pass who are signed in to a business; the rest gets a 401. */
export const requireBusiness =
  (service: Service): MiddlewareHandler<Env> =>
  async (c, next) => {
    const signIn = signInOf(c, service, 'business');
    const caller = callerOf(service, signIn, c.req.header('X-Branch-Id') ?? null);
    const branch = caller.branchId && service.state.branches.get(caller.branchId);
    const isOwn = branch && branch.tenantId === caller.tenant.id && !branch.deletedAt;
    // A request without the header passes with no branch. A deleted branch or one of another
    // business gets the same 404 as an unknown id.
    if (caller.branchId && !isOwn) {
      throw new Refusal(404, 'BRANCH_NOT_FOUND', 'La sucursal no existe.');
    }
    c.set('caller', caller);
    await next();
  };

/**
 * Takes tokens of the kind 'account' and sets no 'caller', so need and branchOf have no actor
 * behind it.
 */
export const requireAccount =
  (service: Service): MiddlewareHandler<Env> =>
  async (c, next) => {
    const signIn = signInOf(c, service, 'account');
    const account = service.state.accounts.get(signIn.ownerId);
    if (!account) throw new Refusal(401, 'UNAUTHORIZED', 'Unauthorized');
    c.set('account', account);
    c.set('accountSignIn', signIn);
    await next();
  };

/**
 * A TENANT_ONLY grant holds in each branch and without one. Any other needs the branch by name:
 * with branchIds ['a'] it holds in 'a', but not in 'b' or when branchId is null.
 */
function holds(grant: PermissionGrant | null | undefined, branchId: string | null): boolean {
  if (!grant) return false;
  if (grant.scope === 'TENANT_ONLY') return true;
  return Boolean(branchId && grant.branchIds?.includes(branchId));
}

export const mayDo = ({ grants, branchId }: Actor, key: PermissionKey): boolean =>
  holds(grants[key], branchId);

/** Refuses with the record of what is missing, unless one of the keys is held in this branch. */
export function need(actor: Actor, ...keys: PermissionKey[]): void {
  // Without keys this refuses everybody, so a caller with an optional key must skip the call.
  if (keys.some((key) => mayDo(actor, key))) return;
  throw new Refusal(403, 'PERMISSION_DENIED', 'No tienes permiso para esta acción.', {
    fields: {
      permission: {
        required: keys,
        missing: keys,
        mode: keys.length > 1 ? 'any' : 'all',
        action: keys.every((key) => key.endsWith('_VIEW')) ? 'read' : 'write',
        branchScoped: actor.branchId !== null,
      },
    },
  });
}

/**
 * For work that makes no sense without a branch; null and an empty id are both refused.
 */
export function branchOf({ branchId }: Actor): string {
  if (branchId) return branchId;
  throw new Refusal(400, 'BRANCH_ID_REQUIRED', 'Falta la sucursal.');
}
