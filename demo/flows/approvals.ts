import { z } from 'zod';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import { mayDo, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import { type Member, rowsOf, type State } from '../state';
import { userView } from './sessions';

const request = z.strictObject({
  action: z.enum(PERMISSIONS),
  pin: z.string(),
  approverUserId: z.string().optional(),
  context: z.unknown(),
});

function approversOf(state: State, caller: Caller, action: PermissionKey): Member[] {
  return rowsOf(state.members, caller.tenant.id).filter(
    (member) =>
      member.isActive &&
      member.pin &&
      member.id !== caller.member.id &&
      mayDo({ ...caller, member }, action),
  );
}

/** Passes who holds the permission, or carries a colleague's approval, which is then used up. */
export function needOrApproval(service: Service, c: Request, action: PermissionKey): void {
  const caller = c.get('caller');
  if (mayDo(caller, action)) return;
  const token = c.req.header('X-Approval-Token') ?? '';
  const approval = service.state.approvals.get(token);
  if (approval?.action === action && approval.tenantId === caller.tenant.id) {
    service.state.approvals.delete(token);
    return;
  }
  if (!approversOf(service.state, caller, action).length) need(caller, action);
  throw new Refusal(403, 'APPROVAL_REQUIRED', 'Un encargado debe autorizar esta acción.');
}

/** A colleague with the permission approves one action by PIN. */
export const approvals: Flow = (api, service) => {
  api.get('/pos/approvers', (c) => {
    const action = z.enum(PERMISSIONS).parse(c.req.query('action'));
    const people = approversOf(service.state, c.get('caller'), action);
    return c.json(
      people.map((member) => ({ id: member.id, name: userView(service.state, member).name })),
    );
  });

  api.post('/pos/approve-action', async (c) => {
    const { action, pin, approverUserId } = await readBody(c, request);
    const caller = c.get('caller');
    const holdsPin = (member: Member) =>
      member.pin === pin && (!approverUserId || member.id === approverUserId);
    if (!rowsOf(service.state.members, caller.tenant.id).some(holdsPin)) {
      throw new Refusal(401, null, 'PIN inválido.');
    }
    if (!approversOf(service.state, caller, action).some(holdsPin)) {
      throw new Refusal(403, null, 'Ese PIN no puede autorizar esta acción.');
    }
    const id = newId();
    service.state.approvals.set(id, { id, tenantId: caller.tenant.id, action });
    return c.json({ approvalToken: id });
  });
};
