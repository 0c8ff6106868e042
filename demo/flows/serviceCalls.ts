/*
 * Shows staff the open calls from a branch's tables and moves them on to ACKNOWLEDGED or RESOLVED.
 * Both actions run through step, which checks the permission and the current status, changes the
 * stored call and then announces it in real time to the business.
 */
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { ServiceCall } from '../records/sales';
import { rowsOf, type State } from '../state';

const tableCode = (state: State, call: ServiceCall) => state.tables.get(call.tableId)?.code ?? '';

export function announceCall({ state, realtime }: Service, call: ServiceCall): void {
  // The business's id says whom to tell and stays out of the message itself, while the branch and
  // table ids, which the view drops, stay in.
  const { id: callId, tenantId, ...fields } = call;
  realtime.emit(tenantId, 'table_service_call', {
    callId,
    ...fields,
    tableCode: tableCode(state, call),
  });
}

/**
 * Serves both as the list's filter and as the states from which a call can be resolved, so a call
 * may be resolved without being acknowledged first.
 */
const OPEN: readonly ServiceCall['status'][] = ['PENDING', 'RINGING', 'ACKNOWLEDGED'];

/** Guests who call the staff from their table. */
export const serviceCalls: Flow = (api, service) => {
  const view = (call: ServiceCall) => {
    const { id, tenantId, branchId, tableId, ...fields } = call;
    const code = tableCode(service.state, call);
    return { id, tableCode: code, ...fields };
  };
  const step = (c: Request, from: readonly ServiceCall['status'][], to: ServiceCall['status']) => {
    const { tenant, member } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.TABLE_SERVICE_ATTEND);
    const calls = rowsOf(service.state.serviceCalls, tenant.id);
    const call = found(
      calls.find(({ id }) => id === c.req.param('id')),
      'la llamada',
    );
    // Of two people acknowledging the same call, the second finds it ACKNOWLEDGED and gets a 409.
    if (!from.includes(call.status)) {
      throw new Refusal(409, null, 'Otra persona ya atiende esta llamada.');
    }
    call.status = to;
    // Keeps whoever took the call first: if one member acknowledges and another resolves, the
    // first stays assigned. The announcement follows because it copies the fields as they are
    // then.
    call.assignedUserId ??= member.id;
    announceCall(service, call);
    return c.json(view(call));
  };

  api.get('/table-service-calls', (c) => {
    need(c.get('caller'), PERMISSIONS.TABLE_SERVICE_ATTEND);
    const branchId = c.req.query('locationId') ?? c.get('caller').branchId;
    const calls = rowsOf(service.state.serviceCalls, c.get('caller').tenant.id).filter(
      (call) => call.branchId === branchId && OPEN.includes(call.status),
    );
    return c.json(calls.map(view));
  });
  api.post('/table-service-calls/:id/acknowledge', (c) =>
    step(c, ['PENDING', 'RINGING'], 'ACKNOWLEDGED'),
  );
  api.post('/table-service-calls/:id/resolve', (c) => step(c, OPEN, 'RESOLVED'));
};
