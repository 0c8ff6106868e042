/*
 * Opens, closes and reports on the tills of a branch over HTTP. While a till is open its expected
 * cash is worked out on every request, from the payments inside orders, the opening float and the
 * cash movements. Closing writes the counted cash and the difference onto the till, and from then
 * on expectedCash reads those two fields instead of the payments. The list, the active till, and
 * opening and closing all answer through tillView, which blanks the expected cash while a blind
 * till is open. activeTill decides which till a caller works on, and also whether another may be
 * opened.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { branchOf, mayDo, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { recordAsked } from '../engine/recordHere';
import { Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import type { Order, Payment, Till } from '../records/sales';
import { put, rowsOf, type State } from '../state';
import { needOrApproval } from './approvals';
import { needsOwnTill, refuseOffShift } from './branchRules';
import { cashMoved } from './cashMovements';
import { tellManager } from './managerMails';
import { openingCountOf } from './openingCounts';
import { isOpen, orderView } from './orderBook';
import { isBegunToPay, isReceived, isSettled, PAID_ONLINE } from './pricing';

/**
 * Strict: a body with any other key is refused. The reason may be left out here, because only the
 * route knows whether an opening count is due.
 */
const opening = z.strictObject({
  openingFloat: z.number().min(0),
  skipOpeningCountReason: z.string().min(3).optional(),
  locationId: z.string().optional(),
});
const closing = z.strictObject({
  countedCash: z.number().min(0),
  closingNotes: z.string().optional(),
});

/** What a till received, also the money that has gone back since. */
export function paymentsOf(state: State, till: Till): Payment[] {
  const received: Payment[] = [];
  // Payments have no table of their own, so every order is walked. The match is on the payment's
  // sessionId and not on the order's, so an order begun on one till can be paid on another.
  for (const { payments } of state.orders.values()) {
    for (const payment of payments) {
      if (payment.sessionId === till.id && isReceived(payment)) received.push(payment);
    }
  }
  return received;
}

/**
 * Tips count as money received: an amount of 10 with a tip of 1.5 adds 11.5. Decimal avoids the
 * rounding errors of floating-point sums, and an empty list gives 0.
 */
const taken = (payments: Payment[]) =>
  payments.reduce((sum, { amount, tip }) => sum.plus(amount).plus(tip), new Decimal(0));

/**
 * A payment whose method is not in the map counts as not cash.
 */
const isCash = (state: State, { paymentMethodId }: Payment) =>
  state.paymentMethods.get(paymentMethodId)?.type === 'CASH';

/** Nothing counts on a till any more that has closed: what it was counted against stays. */
export function expectedCash(state: State, till: Till): Decimal {
  const { countedCash, difference } = till;
  // Undoes the sum made at closing, where difference = counted - expected. Counted 98000 with a
  // difference of -2000 gives back 100000, even if payments on the orders change later.
  if (countedCash !== null) return new Decimal(countedCash).minus(difference ?? 0);
  const inCash = paymentsOf(state, till).filter((payment) => isCash(state, payment));
  const { cashIn, cashOut } = cashMoved(state, till);
  // A float of 50, cash payments of 30, 10 put in and 5 taken out give 85. Card payments are left
  // out, since they never reach the drawer.
  return taken(inCash).plus(till.openingFloat).plus(cashIn).minus(cashOut);
}

/** Once it is counted, there is nothing left to hide. */
const isBlind = (state: State, { locationId, status }: Till) =>
  status === 'OPEN' && state.branches.get(locationId)?.settings.cashCloseMode === 'BLIND';

export function tillView(state: State, till: Till) {
  const { tenantId, ...fields } = till;
  return {
    ...fields,
    expectedCash: isBlind(state, till) ? '' : expectedCash(state, till).toFixed(2),
  };
}

/** What is paid may still wait for its customer: the money is in the till that closes. */
const isPaidAhead = (order: Order) => isBegunToPay(order) && isSettled(order);

/**
 * An order belongs here by its own sessionId, while paymentsOf goes by that of each payment.
 * Closing refuses as long as this list has anything in it.
 */
const openOrdersOf = (state: State, till: Till) =>
  rowsOf(state.orders, till.tenantId).filter(
    (order) => order.sessionId === till.id && isOpen(order) && !isPaidAhead(order),
  );

/** With one till per cashier everybody has their own; otherwise the branch shares one. */
export function activeTill(service: Service, caller: Caller, branchId: string) {
  const open = rowsOf(service.state.tills, caller.tenant.id).filter(
    (till) => till.status === 'OPEN' && till.locationId === branchId,
  );
  const own = open.find((till) => till.userId === caller.member.id);
  // Where each cashier needs a till, a colleague's open one does not count and the result may be
  // undefined. Where the till is shared, the caller's own still comes first, then the first open
  // one.
  return needsOwnTill(service, caller, branchId) ? own : (own ?? open[0]);
}

export const tills: Flow = (api, service) => {
  const tillNamed = (c: Request): Till => {
    const till = service.state.tills.get(c.req.param('id') ?? '');
    return recordAsked(c, till, 'la caja', PERMISSIONS.POS_VIEW_ALL_SESSIONS);
  };
  const view = (till: Till) => tillView(service.state, till);

  api.get('/pos-sessions/active', (c) => {
    const caller = c.get('caller');
    const till = activeTill(service, caller, branchOf(caller));
    return c.json(till ? view(till) : null);
  });

  api.get('/pos-sessions/transfer-targets', (c) => {
    const { tenant, branchId } = c.get('caller');
    const open = rowsOf(service.state.tills, tenant.id).filter(
      (till) => till.status === 'OPEN' && till.locationId === branchId,
    );
    return c.json(open.map(view));
  });

  api.get('/pos-sessions', (c) => {
    const caller = c.get('caller');
    const status = c.req.query('status');
    // Without this permission the list is cut down to the caller's current branch. The status
    // filter applies only when the query names one.
    const seesAll = mayDo(caller, PERMISSIONS.POS_VIEW_ALL_SESSIONS);
    const rows = rowsOf(service.state.tills, caller.tenant.id)
      .filter((till) => seesAll || till.locationId === caller.branchId)
      .filter((till) => !status || till.status === status)
      .reverse();
    // The page is cut before the views are made, because each view of an open till that isn't
    // blind walks all orders.
    const page = pageOf(c, rows);
    return c.json({ ...page, items: page.items.map(view) });
  });

  api.post('/pos-sessions', async (c) => {
    const caller = c.get('caller');
    need(caller, PERMISSIONS.POS_OPEN_SESSION);
    const body = await readBody(c, opening);
    const locationId = body.locationId ?? branchOf(caller);
    // The same rule that finds the caller's till guards the opening: on a shared branch any open
    // till blocks a second one, while with one till per cashier only the caller's own does.
    if (activeTill(service, caller, locationId)) {
      throw new Refusal(409, 'POS_SESSION_ALREADY_OPEN', 'Ya hay una caja abierta.');
    }
    // An unknown branch leaves settings undefined instead of failing on the destructuring.
    const { settings } = service.state.branches.get(locationId) ?? {};
    refuseOffShift(service, caller, locationId);
    // The switch holds back cashiers only; other user types need just the permission checked
    // above.
    if (caller.member.userType === 'CASHIER' && !isSwitchedOn(settings, 'cashierCanOpenSession')) {
      throw new Refusal(403, 'POS_SESSION_OPEN_NOT_ALLOWED', 'La caja la abre un encargado.');
    }
    const openingCount = openingCountOf(service, caller);
    // A due count can be skipped only with a reason. When the count also needs a PIN to skip, the
    // permission or an approval is asked for on top, so a reason alone is not enough there.
    if (openingCount.isDue) {
      if (!body.skipOpeningCountReason) {
        throw new Refusal(409, null, 'Falta el conteo de apertura.');
      }
      if (openingCount.needsPinToSkip) needOrApproval(service, c, PERMISSIONS.INVENTORY_ADJUST);
    }
    // Amounts are kept as text with two decimals: 50 becomes "50.00". countedCash must start as
    // null, since that is how expectedCash tells a running till from a counted one.
    const till = put(service.state.tills, {
      id: newId(),
      tenantId: caller.tenant.id,
      locationId,
      userId: caller.member.id,
      openedBy: caller.member.id,
      status: 'OPEN',
      openedAt: service.clock.iso(),
      closedAt: null,
      openingFloat: body.openingFloat.toFixed(2),
      countedCash: null,
      difference: null,
      closingNotes: null,
    });
    // Sent after the till is stored, so that whoever reacts by asking for it finds it.
    service.realtime.emit(till.tenantId, 'pos:session_opened', { sessionId: till.id });
    return c.json(view(till), 201);
  });

  api.post('/pos-sessions/:id/close', async (c) => {
    const caller = c.get('caller');
    need(caller, PERMISSIONS.POS_CLOSE_SESSION);
    const till = tillNamed(c);
    const { countedCash, closingNotes = null } = await readBody(c, closing);
    // Nothing is awaited from here on, so the checks and the closing run without another request
    // in between. Of two closings sent at once, the second finds the till closed and gets the 409.
    if (till.status !== 'OPEN') {
      throw new Refusal(409, 'POS_SESSION_NOT_OPEN', 'La caja ya está cerrada.');
    }
    if (openOrdersOf(service.state, till).length) {
      throw new Refusal(409, 'SESSION_HAS_OPEN_ORDERS', 'Quedan ventas sin cobrar.');
    }
    // Must be worked out before the till is changed: once countedCash is set, expectedCash answers
    // from the stored figures. Negative means that money is missing.
    const difference = new Decimal(countedCash).minus(expectedCash(service.state, till));
    const mayForce = mayDo(caller, PERMISSIONS.POS_CLOSE_SESSION_FORCE);
    // The limit counts in both directions and includes 1000 itself: 99000 counted against 100000
    // expected needs the force permission, 99001 does not.
    if (difference.abs().greaterThanOrEqualTo(1000) && !mayForce) {
      throw new Refusal(403, 'SESSION_CLOSE_FORCE_REQUIRED', 'El efectivo no cuadra.');
    }
    // countedCash and difference have to be written together, because expectedCash subtracts one
    // from the other. The status also ends the blind mode, so the view returned below shows the
    // expected cash.
    Object.assign(till, {
      status: 'CLOSED',
      closedAt: service.clock.iso(),
      countedCash: countedCash.toFixed(2),
      difference: difference.toFixed(2),
      closingNotes,
    });
    // An exact count tells nobody; a difference below the limit is still reported.
    if (!difference.isZero()) {
      tellManager(service.state, till.locationId, 'notifyManagerOnSessionDiff', till.id);
    }
    service.realtime.emit(till.tenantId, 'pos:session_closed', { sessionId: till.id });
    return c.json(view(till));
  });

  api.get('/pos-sessions/:id/expected-cash', (c) => {
    const till = tillNamed(c);
    const { cashIn, cashOut } = cashMoved(service.state, till);
    return c.json({
      expectedCash: expectedCash(service.state, till).toFixed(2),
      blind: isBlind(service.state, till),
      openingFloat: till.openingFloat,
      cashIn: cashIn.toFixed(2),
      cashOut: cashOut.toFixed(2),
    });
  });

  api.get('/pos-sessions/:id/open-orders', (c) =>
    c.json(openOrdersOf(service.state, tillNamed(c)).map(orderView)),
  );

  api.get('/pos-sessions/:id/payment-breakdown', (c) => {
    const till = tillNamed(c);
    const payments = paymentsOf(service.state, till);
    // PAID_ONLINE is added by hand so that online payments get a line beside the methods of the
    // business.
    const methods = [...rowsOf(service.state.paymentMethods, till.tenantId), PAID_ONLINE];
    const items = methods.flatMap((method) => {
      const own = payments.filter((payment) => payment.paymentMethodId === method.id);
      // A method that received nothing gets no line at all, rather than one with zero.
      if (!own.length) return [];
      const { id: paymentMethodId, name, type } = method;
      return [{ paymentMethodId, name, type, count: own.length, total: taken(own).toFixed(2) }];
    });
    const blind = isBlind(service.state, till);
    // The total is summed from the payments and not from the lines, so a payment whose method is
    // no longer listed still counts.
    return c.json({ items, totalCollected: taken(payments).toFixed(2), blind });
  });
};
