/*
 * Lets a member without a permission act on a colleague's approval. `/pos/approve-action` checks
 * the PIN, stores an approval and answers its id as a token; the client sends that in
 * `X-Approval-Token` with the action itself, where `needOrApproval` checks and deletes it. The
 * branch settings are read at both steps, so turning codes off also stops approvals already given.
 */
import { z } from 'zod';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import type { BranchSettings, BranchSwitch } from '@/domain/branches/types';
import { mayDo } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import { type Member, put, rowsOf } from '../state';
import { userView } from './sessions';
import { grantsOf } from './teamAccess';

const ATTEMPTS_BEFORE_LOCK = 5;
const LOCK_MINUTES = 15;
const TOKEN_MINUTES = 5;

/** Off, the action stays with those who hold its permission. */
const SWITCHES: Partial<Record<PermissionKey, BranchSwitch>> = {
  POS_VOID_ORDER: 'requireManagerForVoid',
  POS_REFUND: 'requireManagerForRefund',
  POS_OVERRIDE_PRICE: 'requireManagerForPriceOverride',
  POS_CASH_OUT: 'requireManagerForCashOut',
};

const request = z.strictObject({
  action: z.enum(PERMISSIONS),
  pin: z.string(),
  approverUserId: z.string().optional(),
  context: z.unknown(),
});

const minutesFrom = (now: Date, minutes: number) =>
  new Date(now.getTime() + minutes * 60_000).toISOString();

/**
 * The general switch must be on and, for an action listed in `SWITCHES`, its own switch as well.
 * `POS_REFUND` needs `requireManagerForRefund` too; an action without an entry needs the general
 * one alone.
 */
function acceptsCodes({ state }: Service, { branchId }: Caller, action: PermissionKey): boolean {
  const settings: BranchSettings = state.branches.get(branchId ?? '')?.settings ?? {};
  const own = SWITCHES[action];
  return Boolean(settings.posApprovalCodesEnabled && (!own || settings[own]));
}

const noCodes = () =>
  new Refusal(403, 'PERMISSION_DENIED', 'Esta sucursal no permite autorizarlo con un código.');

/**
 * `mayDo` runs with the colleague's own grants in the caller's place. The caller is left out, so
 * nobody approves their own action.
 */
function approversOf(service: Service, caller: Caller, action: PermissionKey): Member[] {
  return rowsOf(service.state.members, caller.tenant.id).filter(
    (member) =>
      member.isActive &&
      member.pin &&
      member.id !== caller.member.id &&
      mayDo({ ...caller, member, grants: grantsOf(service, member) }, action),
  );
}

/**
 * Passes who holds the permission, or carries a colleague's approval, which is then used up. Answers who
 * allowed it.
 */
export function needOrApproval(service: Service, c: Request, action: PermissionKey): string {
  const caller = c.get('caller');
  // Whoever holds the permission passes before the header is read, so a token sent along is not
  // used up.
  if (mayDo(caller, action)) return caller.member.id;
  const approval = service.state.approvals.get(c.req.header('X-Approval-Token') ?? '');
  // An approval holds for one action, one member and one branch, and ends at the very moment of
  // `expiresAt`.
  const isGood =
    acceptsCodes(service, caller, action) &&
    approval?.action === action &&
    approval.memberId === caller.member.id &&
    approval.branchId === caller.branchId &&
    new Date(approval.expiresAt) > service.clock.now();
  if (isGood) {
    service.state.approvals.delete(approval.id);
    return approval.approverId;
  }
  // The two refusals differ for the client: the first means that no code will help here, the
  // second that asking a colleague will.
  if (!acceptsCodes(service, caller, action)) throw noCodes();
  throw new Refusal(403, 'APPROVAL_REQUIRED', 'Un encargado debe autorizar esta acción.');
}

/** Whether whoever has approved a request could have approved this part of it, too. */
export const vouchesFor = (
  service: Service,
  caller: Caller,
  action: PermissionKey,
  approverId: string | null,
): boolean =>
  acceptsCodes(service, caller, action) &&
  approversOf(service, caller, action).some(({ id }) => id === approverId);

/** Counts the wrong PINs in the name of one person, and takes no more for a while after too many. */
function checkPin({ state, clock }: Service, ownerId: string, isRight: boolean): void {
  const known = state.pinAttempts.get(ownerId);
  const attempts = known ?? put(state.pinAttempts, { id: ownerId, failed: 0, lockedUntil: null });
  const now = clock.now();
  // The lock is checked before the PIN, so even the right one is refused while it lasts. With 90.2
  // seconds left, `Retry-After` says 91.
  if (attempts.lockedUntil && new Date(attempts.lockedUntil) > now) {
    const seconds = Math.ceil((Date.parse(attempts.lockedUntil) - now.getTime()) / 1000);
    throw new Refusal(429, 'PIN_LOCKED', 'Demasiados intentos de PIN.', {
      headers: { 'Retry-After': String(seconds) },
    });
  }
  attempts.failed = isRight ? 0 : attempts.failed + 1;
  if (isRight) return;
  // The fifth wrong PIN in a row still gets the 401 below, but sets the lock; the next try gets
  // the 429. The count starts again at 0, so after the lock there are five new tries.
  if (attempts.failed >= ATTEMPTS_BEFORE_LOCK) {
    Object.assign(attempts, { failed: 0, lockedUntil: minutesFrom(now, LOCK_MINUTES) });
  }
  throw new Refusal(401, null, 'PIN inválido.');
}

/** A colleague with the permission approves one action by PIN. */
export const approvals: Flow = (api, service) => {
  api.get('/pos/approvers', (c) => {
    const action = z.enum(PERMISSIONS).parse(c.req.query('action'));
    const people = approversOf(service, c.get('caller'), action);
    return c.json(
      people.map((member) => ({ id: member.id, name: userView(service.state, member).name })),
    );
  });

  api.post('/pos/approve-action', async (c) => {
    const { action, pin, approverUserId } = await readBody(c, request);
    const caller = c.get('caller');
    if (!acceptsCodes(service, caller, action)) throw noCodes();
    const holdsPin = (member: Member) =>
      member.pin === pin && (!approverUserId || member.id === approverUserId);
    // Looks at all members of the tenant, not just at possible approvers. The PIN of a colleague
    // without the permission thus is not counted as wrong, but ends in the 403 below.
    const isRight = rowsOf(service.state.members, caller.tenant.id).some(holdsPin);
    // Tries count against the named approver or, if none is named, against the caller.
    checkPin(service, approverUserId ?? caller.member.id, isRight);
    const approver = approversOf(service, caller, action).find(holdsPin);
    if (!approver) {
      throw new Refusal(403, null, 'Ese PIN no puede autorizar esta acción.');
    }
    const { id } = put(service.state.approvals, {
      id: newId(),
      memberId: caller.member.id,
      approverId: approver.id,
      branchId: caller.branchId,
      action,
      expiresAt: minutesFrom(service.clock.now(), TOKEN_MINUTES),
    });
    return c.json({ approvalToken: id });
  });
};
