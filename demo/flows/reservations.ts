/*
 * Keeps a branch's reservations and moves each one through its states: created as PENDING, then
 * confirmed, seated, cancelled or marked as a no-show. Creating and editing pass the whole
 * candidate through checkBooking before anything is stored. The other actions are routes built by
 * step, which checks the permission, finds the reservation and lets a handler change it in place.
 * Check-in reaches furthest, since it needs an open till and places an order for the table.
 * Reservations go out through view, without their business and branch ids.
 */
import { z } from 'zod';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import type { Reservation } from '../records/reservations';
import { put, rowsOf } from '../state';
import { placeOrder } from './placeOrder';
import { checkBooking, refuse, settingsOf, slotsOf } from './reservationBook';
import { reservationSettings } from './reservationSettings';
import { activeTill } from './tills';
import { waitlist } from './waitlist';

const text = z.string().trim().min(1);
/**
 * By default zod takes only UTC instants ending in Z here, so start times can be compared as text
 * in the list's date filters.
 */
const instant = z.iso.datetime();
const booking = {
  customerName: text.max(160),
  partySize: z.int().min(1).max(1000),
  startAt: instant,
  endAt: instant,
  tableId: z.uuid().optional(),
};
const creation = z.strictObject({
  ...booking,
  customerPhone: text.max(40).optional(),
  notes: text.max(500).optional(),
});
const changes = z
  .strictObject({
    ...booking,
    customerPhone: text.max(40).nullable(),
    notes: text.max(500).nullable(),
  })
  .partial();
const arrival = z.strictObject({ tableId: z.uuid().optional(), waiterId: z.uuid().optional() });
const charge = z.strictObject({ amount: z.number().positive(), reference: text.optional() });

const view = ({ tenantId, locationId, ...reservation }: Reservation) => reservation;

const byStart = (a: Reservation, b: Reservation) => Date.parse(a.startAt) - Date.parse(b.startAt);

/**
 * Narrows the business's reservations to the caller's branch and then by the query. A filter that
 * is missing or empty is left out, and both date bounds are inclusive.
 */
function listed({ state }: Service, c: Request): Reservation[] {
  const caller = c.get('caller');
  const { status, dateFrom, dateTo, tableId } = c.req.query();
  return rowsOf(state.reservations, caller.tenant.id)
    .filter(({ locationId }) => locationId === branchOf(caller))
    .filter((one) => !status || one.status === status)
    .filter((one) => !tableId || one.tableId === tableId)
    .filter(({ startAt }) => !dateFrom || startAt >= dateFrom)
    .filter(({ startAt }) => !dateTo || startAt <= dateTo)
    .sort(byStart);
}

/** The party sits down: from now on its table has an open order. */
function seat(
  service: Service,
  caller: Caller,
  reservation: Reservation,
  { tableId = reservation.tableId ?? undefined, waiterId }: z.infer<typeof arrival>,
): void {
  // Has its own code, so it must come before the general status check, which would refuse a seated
  // party as an invalid transition.
  if (reservation.status === 'SEATED') refuse('RESERVATION_ALREADY_CHECKED_IN', 'Ya llegaron.');
  needStatus(reservation, 'CONFIRMED');
  // The table named at arrival wins over the one booked. This stops a party that has neither
  // before an order is placed.
  if (!tableId) refuse('RESERVATION_TABLE_REQUIRED', 'La reserva no tiene mesa.');
  const till = activeTill(service, caller, reservation.locationId);
  if (!till) throw new Refusal(409, 'NO_OPEN_SESSION', 'No hay una caja abierta.');
  // The order starts without items, under the customer's name, and carries the reservation's id as
  // its offlineId. Without a waiter in the request, the member doing the check-in is put down as
  // the waiter.
  const order = placeOrder(service, caller, {
    sessionId: till.id,
    waiterId: waiterId ?? caller.member.id,
    channel: 'POS',
    diningMode: 'DINE_IN',
    tableId,
    orderName: reservation.customerName,
    offlineId: reservation.id,
    items: [],
  });
  const { depositAmount, depositChargedAt } = reservation;
  // Only a deposit that was really charged comes off the bill: one of '50.00' with a charge date
  // adds a fixed discount of '50.00'. A null amount counts as 0 and adds nothing.
  if (service.settings.takesDepositsOff && depositChargedAt && Number(depositAmount) > 0) {
    order.adjustments.push({
      id: newId(),
      offlineId: null,
      orderItemId: null,
      type: 'DISCOUNT',
      mode: 'FIXED',
      value: String(depositAmount),
      reason: 'Abono de la reserva',
      createdAt: service.clock.iso(),
    });
  }
  // Comes last, so that a reservation whose order could not be placed stays CONFIRMED and can be
  // checked in again. It also records the table really used.
  Object.assign(reservation, { status: 'SEATED', tableId });
}

function needStatus({ status }: Reservation, ...allowed: Reservation['status'][]): void {
  if (!allowed.includes(status)) {
    refuse('RESERVATION_INVALID_TRANSITION', `La reserva está en ${status}.`);
  }
}

export const reservations: Flow = (api, service) => {
  // First: their addresses would be taken for ids of reservations.
  reservationSettings(api, service);
  waitlist(api, service);

  // Finds the reservation named in the address. One that belongs to another business is treated
  // just like an id that doesn't exist.
  const named = (c: Request): Reservation => {
    const reservation = service.state.reservations.get(c.req.param('id') ?? '');
    const isKnown = reservation?.tenantId === c.get('caller').tenant.id;
    return found(isKnown ? reservation : null, 'la reserva');
  };

  api.get('/reservations', (c) => {
    need(c.get('caller'), 'RESERVATION_VIEW');
    const page = pageOf(c, listed(service, c));
    return c.json({ ...page, items: page.items.map(view) });
  });

  // This address and the availability one are registered before '/reservations/:id', whose
  // parameter would otherwise match them.
  api.get('/reservations/calendar', (c) => {
    need(c.get('caller'), 'RESERVATION_VIEW');
    return c.json(listed(service, c).map(view));
  });

  api.get('/reservations/availability', (c) => {
    need(c.get('caller'), 'RESERVATION_VIEW');
    const { date = '', partySize, locationId = branchOf(c.get('caller')) } = c.req.query();
    const branch = found(service.state.branches.get(locationId), 'la sucursal');
    const slots = slotsOf(service, branch, date, Number(partySize));
    return c.json({ slots, timeZone: branch.timeZone });
  });

  api.get('/reservations/:id', (c) => {
    need(c.get('caller'), 'RESERVATION_VIEW');
    return c.json(view(named(c)));
  });

  api.post('/reservations', async (c) => {
    const caller = c.get('caller');
    need(caller, 'RESERVATION_CREATE');
    const locationId = branchOf(caller);
    const policy = settingsOf(service.state, locationId);
    // The nulls stand before the body, so optional fields the client leaves out stay null, and the
    // fields set by the server come after it. The deposit is copied from the policy now, so a
    // later change of policy doesn't touch this reservation.
    const reservation: Reservation = {
      id: newId(),
      tenantId: caller.tenant.id,
      locationId,
      customerPhone: null,
      tableId: null,
      notes: null,
      ...(await readBody(c, creation)),
      status: 'PENDING',
      channel: 'POS',
      depositAmount: policy.reservationDepositRequired ? policy.reservationDepositAmount : null,
      depositChargedAt: null,
      noShowFeeAmount: null,
      noShowFeeChargedAt: null,
    };
    checkBooking(service, reservation);
    return c.json(view(put(service.state.reservations, reservation)), 201);
  });

  api.patch('/reservations/:id', async (c) => {
    need(c.get('caller'), 'RESERVATION_EDIT');
    const reservation = named(c);
    needStatus(reservation, 'PENDING', 'CONFIRMED');
    // Works on a copy, so the stored reservation stays as it was if the check refuses. Only a copy
    // that passes is merged back.
    const next = { ...reservation, ...(await readBody(c, changes)) };
    checkBooking(service, next, next.startAt !== reservation.startAt);
    return c.json(view(Object.assign(reservation, next)));
  });

  // Builds the POST route for one action. The handler changes the reservation it is given or
  // throws; its result is awaited before the answer, so asynchronous handlers finish first.
  const step = (
    action: string,
    keys: PermissionKey[],
    take: (reservation: Reservation, c: Request) => Promise<void> | void,
  ) =>
    api.post(`/reservations/:id/${action}`, async (c) => {
      need(c.get('caller'), ...keys);
      const reservation = named(c);
      await take(reservation, c);
      return c.json(view(reservation));
    });

  step('confirm', ['RESERVATION_CONFIRM'], (reservation) => {
    needStatus(reservation, 'PENDING');
    // A null amount counts as 0, so a reservation without a deposit can be confirmed at once,
    // while one of '50.00' must have its charge date first.
    if (Number(reservation.depositAmount) > 0 && !reservation.depositChargedAt) {
      refuse('RESERVATION_INVALID_TRANSITION', 'Falta el depósito.');
    }
    reservation.status = 'CONFIRMED';
  });
  step('cancel', ['RESERVATION_CANCEL'], (reservation) => {
    needStatus(reservation, 'PENDING', 'CONFIRMED');
    reservation.status = 'CANCELLED';
  });
  step('no-show', ['RESERVATION_CANCEL'], (reservation) => {
    needStatus(reservation, 'CONFIRMED');
    // Unlike the deposit, the fee is read from the policy at the moment of the no-show, not when
    // the reservation was made.
    const { reservationNoShowFeeAmount } = settingsOf(service.state, reservation.locationId);
    reservation.status = 'NO_SHOW';
    // A deposit that was paid covers it.
    reservation.noShowFeeAmount = reservation.depositChargedAt ? null : reservationNoShowFeeAmount;
  });
  step('check-in', ['RESERVATION_SEAT'], async (reservation, c) =>
    seat(service, c.get('caller'), reservation, await readBody(c, arrival)),
  );
  step('charge-deposit', ['RESERVATION_EDIT', 'RESERVATION_CONFIRM'], async (reservation, c) => {
    const { amount } = await readBody(c, charge);
    if (reservation.depositChargedAt) {
      refuse('RESERVATION_DEPOSIT_ALREADY_CHARGED', 'El depósito ya se cobró.');
    }
    // The amount charged replaces the one copied from the policy, as text with two decimals: 50
    // becomes '50.00'. The charge date is what marks it as paid and blocks a second charge.
    reservation.depositAmount = amount.toFixed(2);
    reservation.depositChargedAt = service.clock.iso();
  });
  step('charge-no-show-fee', ['RESERVATION_EDIT'], async (reservation, c) => {
    const { amount } = await readBody(c, charge);
    if (reservation.status !== 'NO_SHOW') {
      refuse('RESERVATION_NOT_NO_SHOW', 'La reserva no es un no-show.');
    }
    // The fee follows the same rule as the deposit: its charge date, not its amount, tells whether
    // it was paid, since marking the no-show may already have set an amount.
    if (reservation.noShowFeeChargedAt) {
      refuse('RESERVATION_NO_SHOW_FEE_ALREADY_CHARGED', 'El cargo ya se cobró.');
    }
    reservation.noShowFeeAmount = amount.toFixed(2);
    reservation.noShowFeeChargedAt = service.clock.iso();
  });
};
