/*
 * Keeps the working time of staff: routes to clock in and out, to start and end breaks, and to
 * read shifts. A shift is put into state as ACTIVE, gathers breaks only while it stays so, and
 * becomes CLOSED on clocking out, which ends a running break too. The handlers change the stored
 * row in place, so a lookup hands out the very object that is then altered. Answers go through one
 * view that drops the tenant id and adds the worker's name.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { mayDo, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Actor, Caller, Flow, Request, Service } from '../engine/service';
import type { StaffShift } from '../records/staffShifts';
import { type Member, put, rowsOf, type State } from '../state';

const { STAFF_SHIFT_CLOCK, STAFF_SHIFT_MANAGE } = PERMISSIONS;

const clockIn = z.strictObject({ locationId: z.string() });
const nothing = z.strictObject({});
const breakStart = z.strictObject({ type: z.enum(['PAID', 'UNPAID']) });

export const openShiftsAt = (state: State, tenantId: string, locationId: string): StaffShift[] =>
  rowsOf(state.staffShifts, tenantId).filter(
    (shift) => shift.locationId === locationId && shift.status === 'ACTIVE',
  );

/**
 * A shift's userId holds the id of the member, not of the account, so it is compared with
 * member.id.
 */
export function isClockedIn(state: State, { member }: Actor, locationId: string): boolean {
  const shifts = openShiftsAt(state, member.tenantId, locationId);
  return shifts.some(({ userId }) => userId === member.id);
}

/**
 * Goes from member to account, since the names are on the account. Where either is not found, both
 * names come out empty instead of failing.
 */
export function workerOf(state: State, { userId }: StaffShift) {
  const account = state.accounts.get(state.members.get(userId)?.accountId ?? '');
  return { firstName: account?.firstName ?? '', lastName: account?.lastName ?? '' };
}

/**
 * Returns never, so it can stand where a value is expected, as after ?? or in a ternary.
 */
const refuse = (message: string): never => {
  throw new Refusal(409, null, message);
};

/** Who works when. */
export const staffShifts: Flow = (api, service) => {
  const view = ({ tenantId, ...shift }: StaffShift) => ({
    ...shift,
    user: workerOf(service.state, { tenantId, ...shift }),
  });

  api.get('/staff-shifts', (c) => {
    const caller = c.get('caller');
    need(caller, STAFF_SHIFT_CLOCK, STAFF_SHIFT_MANAGE);
    const page = pageOf(c, shiftsSeenBy(service, caller, c).map(view));
    return c.json({ ...page, total: page.meta.total });
  });

  api.get('/staff-shifts/:id', (c) => {
    const shift = shiftNamed(service, c);
    // The shift is looked up first because its owner decides whether the managing permission is
    // needed: one's own can be read without it.
    if (shift.userId !== c.get('caller').member.id) need(c.get('caller'), STAFF_SHIFT_MANAGE);
    return c.json(view(shift));
  });

  api.post('/staff-shifts/clock-in', async (c) => {
    const caller = c.get('caller');
    need(caller, STAFF_SHIFT_CLOCK);
    const { locationId } = await readBody(c, clockIn);
    const branch = service.state.branches.get(locationId);
    found(branch?.tenantId === caller.tenant.id ? branch : null, 'la sucursal');
    // Looks at every branch of the tenant, so a shift left open elsewhere blocks this one too.
    // Nothing is awaited between this check and the put, so two requests cannot both pass it.
    if (openShiftOf(service, caller.member)) refuse('Ya tienes un turno abierto.');
    const shift = put(service.state.staffShifts, {
      id: newId(),
      tenantId: caller.tenant.id,
      userId: caller.member.id,
      locationId,
      status: 'ACTIVE',
      clockedInAt: service.clock.iso(),
      clockedOutAt: null,
      breaks: [],
    });
    return c.json(view(shift), 201);
  });

  api.post('/staff-shifts/clock-out', async (c) => {
    await readBody(c, nothing);
    const shift = clockOut(service, c.get('caller').member);
    return c.json(view(shift ?? refuse('No tienes un turno abierto.')));
  });

  api.post('/staff-shifts/:id/breaks/start', async (c) => {
    const { type } = await readBody(c, breakStart);
    const shift = openShiftInPath(service, c);
    // At most one break runs at a time; ending a break relies on that.
    if (shift.breaks.some(({ endAt }) => !endAt)) refuse('Ya estás en un descanso.');
    shift.breaks.push({ id: newId(), type, startAt: service.clock.iso(), endAt: null });
    return c.json(view(shift), 201);
  });

  api.post('/staff-shifts/:id/breaks/:breakId/end', async (c) => {
    await readBody(c, nothing);
    const shift = openShiftInPath(service, c);
    const pause = found(
      shift.breaks.find(({ id }) => id === c.req.param('breakId')),
      'el descanso',
    );
    if (pause.endAt) refuse('El descanso ya terminó.');
    // Ends whatever break is open. As the named one has no end yet and only one can be open, that
    // is the named one.
    endBreaks(service, shift);
    return c.json(view(shift));
  });
};

/** The own open shift first, then the latest. Only who manages shifts sees those of colleagues. */
function shiftsSeenBy({ state }: Service, caller: Caller, c: Request): StaffShift[] {
  const isManager = mayDo(caller, STAFF_SHIFT_MANAGE);
  const isEverywhere = isManager && c.req.query('all') === 'true';
  // A locationId in the query wins over all=true. Without one, a manager gets the caller's branch,
  // or with all=true undefined, which lets every branch through the filter. One's own shifts pass
  // it whatever their branch.
  const locationId = c.req.query('locationId') ?? (isEverywhere ? undefined : caller.branchId);
  const isOwn = ({ userId }: StaffShift) => userId === caller.member.id;
  // Gives 1 to the caller's active shift and 0 to others, so b minus a puts it on top and the
  // clock-in time orders the rest, newest first.
  const rank = (shift: StaffShift) => Number(isOwn(shift) && shift.status === 'ACTIVE');
  return rowsOf(state.staffShifts, caller.tenant.id)
    .filter(
      (shift) => isOwn(shift) || (isManager && (shift.locationId === locationId || !locationId)),
    )
    .sort((a, b) => rank(b) - rank(a) || b.clockedInAt.localeCompare(a.clockedInAt));
}

const openShiftOf = ({ state }: Service, { id, tenantId }: Member) =>
  rowsOf(state.staffShifts, tenantId).find(
    ({ userId, status }) => userId === id && status === 'ACTIVE',
  );

/** Ends the shift of whoever works one, with its break. */
export function clockOut(service: Service, member: Member): StaffShift | undefined {
  const shift = openShiftOf(service, member);
  if (!shift) return undefined;
  // Breaks end before the shift is closed, so no closed shift keeps a running break. Without an
  // open shift nothing changes and the caller gets undefined, which the route turns into a
  // refusal.
  endBreaks(service, shift);
  return Object.assign(shift, { status: 'CLOSED', clockedOutAt: service.clock.iso() });
}

function shiftNamed({ state }: Service, c: Request): StaffShift {
  const shift = state.staffShifts.get(c.req.param('id') ?? '');
  // A shift of another tenant is treated just like one that does not exist.
  return found(shift?.tenantId === c.get('caller').tenant.id ? shift : null, 'el turno');
}

function openShiftInPath(service: Service, c: Request): StaffShift {
  const shift = shiftNamed(service, c);
  if (shift.userId !== c.get('caller').member.id) need(c.get('caller'), STAFF_SHIFT_MANAGE);
  return shift.status === 'ACTIVE' ? shift : refuse('El turno ya está cerrado.');
}

function endBreaks({ clock }: Service, shift: StaffShift): void {
  // Only breaks without an end get the present time; those already ended keep theirs.
  for (const pause of shift.breaks) pause.endAt ??= clock.iso();
}
