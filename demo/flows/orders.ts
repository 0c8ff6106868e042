/*
 * Registers the routes that list, create, extend, adjust and move orders, and holds the rules for
 * who may allow a typed price, a pickup or a large discount. Handlers look up an order held in
 * service.state and change that same object, so the checks that throw a Refusal stand before the
 * first change. Creation runs its approval checks and then hands over to placeOrder. Later rounds
 * are priced as one batch, pushed onto the order and queued for the kitchen unless the order still
 * waits for review. Discounts are measured against the order's totals before they are added.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { BranchSettings } from '@/domain/branches/types';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { recordAsked, worksIn } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import { searchText } from '../engine/searchText';
import type { Flow, Request, Service } from '../engine/service';
import type { Adjustment, Order, OrderStatus } from '../records/sales';
import { findIn, rowsOf } from '../state';
import { needOrApproval, vouchesFor } from './approvals';
import { refusePickup, refuseShortStock } from './branchRules';
import { refuseOnTheRoad } from './deliveries';
import { tellKitchen } from './kitchenLines';
import { waitsForReview } from './kitchenRules';
import { tellManager } from './managerMails';
import {
  changed,
  closeIfServed,
  isEditable,
  isOpen,
  moveOrder,
  openAccountAt,
  orderNamed,
  orderView,
  seatOrder,
  tableAt,
} from './orderBook';
import { newOrder, orderSentAs, placeOrder } from './placeOrder';
import { adjustedBase, adjustmentAmount, orderItemBody, priceItem, totalsOf } from './pricing';
import { queueKitchenTicket, sendToKitchen } from './printJobs';
import { refuseUnsold } from './refuseUnsold';

/**
 * A PERCENT value of 100 passes and 100.5 is refused, for surcharges as well. FIXED has no upper
 * bound here, because only the order's totals can tell what is too much; refuseExcess looks at
 * that later.
 */
const adjustment = z
  .strictObject({
    type: z.enum(['DISCOUNT', 'SURCHARGE']),
    mode: z.enum(['FIXED', 'PERCENT']),
    value: z.number().positive(),
    reason: z.string().optional(),
    orderItemId: z.string().optional(),
    offlineId: z.string().optional(),
  })
  .refine(({ mode, value }) => mode === 'FIXED' || value <= 100, 'must not be greater than 100');
const round = z.strictObject({
  addItems: z.array(orderItemBody).min(1),
  reason: z.string().optional(),
});
const optionalReason = z.strictObject({ reason: z.string().optional() });

/**
 * A query name outside this list is answered with 400, so a new filter has to be added here as
 * well as in listedOrders. page and limit are listed because they arrive in the same query, though
 * only the paging reads them.
 */
const FILTERS = [
  'page',
  'limit',
  'status',
  'open',
  'sessionId',
  'waiterId',
  'tableId',
  'locationId',
  'channel',
  'dateFrom',
  'dateTo',
  'search',
  'orderNumber',
];

/**
 * Each key becomes a path segment and each value the status that this route moves the order to, so
 * an entry added here opens a new route.
 */
const STEPS: Record<string, OrderStatus> = {
  prepare: 'PREPARING',
  ready: 'READY',
  deliver: 'DELIVERED',
  complete: 'COMPLETED',
  cancel: 'CANCELLED',
};

/**
 * Narrows the tenant's orders filter by filter and turns the storage order around at the end. The
 * caller cuts out the page afterwards, so paging counts only orders that passed.
 */
function listedOrders(service: Service, c: Request): Order[] {
  const { tenant, branchId, member } = c.get('caller');
  const query = c.req.query();
  const unknown = Object.keys(query).filter((name) => !FILTERS.includes(name));
  if (unknown.length) throw new Refusal(400, null, `property ${unknown} should not exist`);
  // The two dates are compared with createdAt as strings, both ends included, so they have to come
  // in the same format.
  const { status, open, dateFrom, dateTo, search = '' } = query;
  // Only a missing locationId falls back to the caller's branch. An empty one stays empty and
  // switches the branch filter off, which leaves the orders of each branch where worksIn lets the
  // member in.
  const locationId = query.locationId ?? branchId;
  // These fields must match in full, compared as text. A null field reads as "null" and so doesn't
  // match an ordinary id.
  const exact = ['sessionId', 'waiterId', 'tableId', 'channel'] as const;
  return (
    rowsOf(service.state.orders, tenant.id)
      .filter((order) => worksIn(member, order.locationId))
      .filter((order) => !locationId || order.locationId === locationId)
      .filter((order) => !status || status.split(',').includes(order.status))
      .filter((order) => open === undefined || isOpen(order) === (open === 'true'))
      // Finds 42 in 142, too.
      .filter((order) => String(order.orderNumber).includes(query.orderNumber ?? ''))
      .filter((order) => exact.every((key) => !query[key] || query[key] === String(order[key])))
      .filter((order) => !dateFrom || order.createdAt >= dateFrom)
      .filter((order) => !dateTo || order.createdAt <= dateTo)
      .filter(({ orderNumber, orderName }) =>
        searchText(`${orderNumber} ${orderName ?? ''}`).includes(searchText(search)),
      )
      .reverse()
  );
}

export const orders: Flow = (api, service) => {
  // Builds one creation route; the status it is given is both where the order starts and what
  // decides whether the pickup checks apply.
  const create = (path: string, status: OrderStatus) =>
    api.post(path, async (c) => {
      const body = await readBody(c, newOrder);
      // A request whose offlineId already belongs to an order skips these checks, so a resend
      // needn't bring its approval again. placeOrder runs in both cases.
      if (!orderSentAs(service, c.get('caller'), body.offlineId)) {
        if (status === 'AWAITING_PICKUP') refusePickup(service, branchOf(c.get('caller')));
        // This has to come before needPrices, which takes the approver found here into account.
        const approverId = status === 'AWAITING_PICKUP' ? needPickupApproval(service, c) : null;
        needPrices(service, c, body.items, approverId);
      }
      const order = placeOrder(service, c.get('caller'), body, status);
      return c.json(orderView(order), 201);
    });

  api.get('/pos-orders', (c) => {
    const page = pageOf(c, listedOrders(service, c));
    return c.json({ ...page, items: page.items.map(orderView) });
  });
  create('/pos-orders', 'PENDING');
  create('/pos-orders/pickup', 'AWAITING_PICKUP');
  create('/pos-orders/delivery', 'AWAITING_DELIVERY');

  api.get('/pos-orders/by-token/:token', (c) => {
    const { tenant } = c.get('caller');
    const order = findIn(
      service.state.orders,
      ({ tenantId, qrToken }) => tenantId === tenant.id && qrToken === c.req.param('token'),
    );
    return c.json(orderView(recordAsked(c, order, 'el encargo')));
  });
  api.get('/pos-orders/:id', (c) => c.json(orderView(orderNamed(service, c))));

  api.post('/pos-orders/:id/modify', async (c) => {
    const caller = c.get('caller');
    need(caller, PERMISSIONS.POS_CREATE_ORDER);
    const order = orderNamed(service, c);
    const { addItems } = await readBody(c, round);
    if (!isEditable(order)) {
      throw new Refusal(409, 'POS_ORDER_NOT_EDITABLE', 'La orden ya no admite productos.');
    }
    // Makes a resent round harmless: with lines a and b on the order, a request for a and c adds
    // only c. An item without an offlineId can't be recognised and counts as new.
    const known = new Set(order.items.map((item) => item.offlineId));
    const added = addItems.filter((item) => !item.offlineId || !known.has(item.offlineId));
    // Asked only when something is really added, so a pure repeat is still answered after the
    // order has left.
    if (added.length > 0) refuseOnTheRoad(service.state, order);
    needPrices(service, c, added);
    refuseUnsold(service, order.locationId, added);
    // The whole round is priced and checked for stock before a line is pushed, so a refusal for
    // one item leaves the order without half a round.
    const lines = added.map((item) => priceItem(service, caller, order, item));
    refuseShortStock(service, order.locationId, lines);
    order.items.push(...lines);
    // Until it is sent on, a round waits with the rest of its order.
    if (lines.length > 0 && !waitsForReview(order)) queueKitchenTicket(service, order, lines);
    tellKitchen(service, order, 'kds:order_incoming');
    return c.json(changed(service, order));
  });

  api.post('/pos-orders/:id/adjustments', async (c) => {
    const order = orderNamed(service, c);
    const body = await readBody(c, adjustment);
    // The test on body.offlineId keeps an adjustment that was sent without one from being taken
    // for a repeat.
    const known = order.adjustments.find(
      (one) => body.offlineId && one.offlineId === body.offlineId,
    );
    // The order of the spreads matters: the body replaces the null defaults, and value comes after
    // it to turn the number into text. isByHand marks the discounts that isLargeDiscount later
    // adds up.
    const created: Adjustment = {
      id: newId(),
      offlineId: null,
      orderItemId: null,
      reason: null,
      ...body,
      ...(body.type === 'DISCOUNT' && { isByHand: true }),
      value: String(body.value),
      createdAt: service.clock.iso(),
    };
    // With this setting a repeated discount is measured as if it were a further one, before the
    // repeat is noticed. It can therefore be refused for its size although the first one was
    // accepted.
    if (service.settings.judgesRepeatedDiscounts && body.type === 'DISCOUNT') {
      refuseExcess(order, created);
    }
    if (known && service.settings.refusesRepeatedDiscounts) {
      throw new Refusal(409, 'ADJUSTMENT_DUPLICATE_OFFLINE_ID', 'El ajuste ya existe.');
    }
    // A repeat gets the stored adjustment with status 200 instead of 201. This stands before the
    // check for a closed order, so a late resend still gets its answer.
    if (known) return c.json(known);
    if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden está cerrada.');
    if (body.orderItemId) {
      found(
        order.items.find(({ id }) => id === body.orderItemId),
        'el ítem',
      );
    }
    // Both judgements run before the push below. Pushing first would count the new discount twice,
    // as isLargeDiscount adds it to the earlier ones itself.
    if (created.type === 'DISCOUNT') {
      need(c.get('caller'), PERMISSIONS.POS_APPLY_DISCOUNT, PERMISSIONS.POS_APPLY_LARGE_DISCOUNT);
      refuseExcess(order, created);
      if (isLargeDiscount(service, order, created)) {
        needOrApproval(service, c, PERMISSIONS.POS_APPLY_LARGE_DISCOUNT);
        tellManager(service.state, order.locationId, 'notifyManagerOnLargeDiscount', order.id);
      }
    } else need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
    order.adjustments.push(created);
    changed(service, order);
    return c.json(created, 201);
  });

  api.patch('/pos-orders/:id/order-name', async (c) => {
    need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
    const order = orderNamed(service, c);
    const body = await readBody(c, z.strictObject({ orderName: z.string().optional() }));
    // Leaving orderName out of the body clears the name.
    order.orderName = body.orderName ?? null;
    return c.json(changed(service, order));
  });

  api.patch('/pos-orders/:id/table', async (c) => {
    const order = orderNamed(service, c);
    const { tableId } = await readBody(c, z.strictObject({ tableId: z.string() }));
    if (!isOpen(order)) throw new Refusal(409, 'POS_ORDER_NOT_MOVABLE', 'La orden está cerrada.');
    tableAt(service.state, tableId, order.locationId);
    if (openAccountAt(service.state, tableId).length) {
      throw new Refusal(409, 'TABLE_ALREADY_OCCUPIED', 'La mesa está ocupada.');
    }
    seatOrder(service.state, order, tableId);
    return c.json(changed(service, order));
  });

  api.patch('/pos-orders/:id/transfer-session', async (c) => {
    const order = orderNamed(service, c);
    const { targetSessionId } = await readBody(c, z.strictObject({ targetSessionId: z.string() }));
    if (!isOpen(order)) {
      throw new Refusal(409, 'POS_ORDER_NOT_TRANSFERABLE', 'La orden está cerrada.');
    }
    if (order.sessionId === targetSessionId) {
      throw new Refusal(409, 'POS_ORDER_ALREADY_IN_SESSION', 'La orden ya está en esa caja.');
    }
    const target = service.state.tills.get(targetSessionId);
    // An unknown till has no status here and gets the same refusal as a closed one or one of
    // another branch.
    if (target?.status !== 'OPEN' || target.locationId !== order.locationId) {
      throw new Refusal(409, 'POS_TRANSFER_TARGET_INVALID', 'Esa caja no puede recibirla.');
    }
    // Moves the order only. Payments carry a sessionId of their own, which this line leaves alone.
    order.sessionId = target.id;
    return c.json(changed(service, order));
  });

  api.post('/pos-orders/:id/void', async (c) => {
    const order = orderNamed(service, c);
    await readBody(c, z.strictObject({ reason: z.string().min(1) }));
    needOrApproval(service, c, PERMISSIONS.POS_VOID_ORDER);
    return c.json(moveOrder(service, order, 'VOIDED'));
  });

  for (const [action, status] of Object.entries(STEPS)) {
    api.post(`/pos-orders/:id/${action}`, async (c) => {
      const order = orderNamed(service, c);
      await readBody(c, optionalReason);
      // Cancelling an order in one of these statuses asks for the right to void: a READY order
      // needs POS_VOID_ORDER, while a PENDING one needs just POS_CREATE_ORDER.
      const isInKitchen = ['PREPARING', 'READY', 'DELIVERED'].includes(order.status);
      const cancelsCooked = action === 'cancel' && isInKitchen;
      need(
        c.get('caller'),
        cancelsCooked ? PERMISSIONS.POS_VOID_ORDER : PERMISSIONS.POS_CREATE_ORDER,
      );
      // Read before moveOrder changes the order, since the question is whether it was waiting
      // until now. Only such an order is sent to the kitchen by the prepare step.
      const isReviewed = waitsForReview(order);
      moveOrder(service, order, status);
      if (isReviewed && status === 'PREPARING') sendToKitchen(service, order);
      closeIfServed(service, order);
      return c.json(orderView(order));
    });
  }
};

/**
 * A price that was typed at the sale needs who may set prices: also whoever has approved the whole order, as a
 * request has room for one approval.
 */
function needPrices(
  service: Service,
  c: Request,
  items: z.infer<typeof orderItemBody>[],
  approverId: string | null = null,
): void {
  // Only undefined means that no price was typed; an openPrice of 0 needs the right as well. An
  // empty list passes.
  if (items.every(({ openPrice }) => openPrice === undefined)) return;
  if (vouchesFor(service, c.get('caller'), PERMISSIONS.POS_OVERRIDE_PRICE, approverId)) return;
  needOrApproval(service, c, PERMISSIONS.POS_OVERRIDE_PRICE);
}

/** Pickups wait for a manager where online orders do. Answers who has allowed this one. */
function needPickupApproval(service: Service, c: Request): string | null {
  // A caller without a branch, or a branch that isn't found, ends up with undefined settings and
  // needs no approval. Null thus means that nobody had to approve.
  const settings = service.state.branches.get(c.get('caller').branchId ?? '')?.settings;
  if (settings?.onlineOrderConfirmMode !== 'MANUAL_MANAGER') return null;
  return needOrApproval(service, c, PERMISSIONS.ONLINE_ORDER_APPROVE);
}

/** A line's own discount ends at its price. That of a whole order is refused. */
function refuseExcess(order: Order, discount: Adjustment): void {
  if (discount.orderItemId) return;
  const { subtotal, discountTotal } = totalsOf(order);
  // With a subtotal of 100 and discounts of 30, 70 is left: a discount that comes to exactly 70
  // passes and one of 70.01 is refused. Surcharges don't enlarge what is left.
  const left = new Decimal(subtotal).minus(discountTotal);
  if (adjustmentAmount(discount, adjustedBase(order, discount)).lessThanOrEqualTo(left)) return;
  throw new Refusal(400, 'ADJUSTMENT_EXCEEDS_TOTAL', 'El descuento excede el total.');
}

/** Together with those before, of the same line and of the whole order: small ones add up. */
function isLargeDiscount({ state }: Service, order: Order, discount: Adjustment): boolean {
  const settings = state.branches.get(order.locationId)?.settings ?? {};
  if (!settings.requireManagerForLargeDiscount) return false;
  // Earlier discounts count only if they were entered by hand; the new one isn't on the order yet
  // and is appended.
  const given = [...order.adjustments.filter(({ isByHand }) => isByHand), discount];
  const { orderItemId } = discount;
  // Judged twice, since a discount can be small for the order and large for its line: 5 off a line
  // of 10 is half of that line, but only 5% of an order of 100. For a discount on the whole order
  // orderItemId is null, and this picks the others that have null too.
  const ofLine = given.filter((one) => one.orderItemId === orderItemId);
  return (
    exceedsLimit(settings, order, { discounts: given, orderItemId: null }) ||
    exceedsLimit(settings, order, { discounts: ofLine, orderItemId })
  );
}

type Given = Pick<Adjustment, 'orderItemId'> & { discounts: Adjustment[] };

/**
 * orderItemId chooses the base that the discounts are held against, the line or, with null, the
 * whole order. Each discount's amount is still worked out on its own base.
 */
function exceedsLimit(
  { largeDiscountAmountThreshold, largeDiscountPercentThreshold }: BranchSettings,
  order: Order,
  { discounts, orderItemId }: Given,
): boolean {
  const base = adjustedBase(order, { orderItemId });
  const amount = Decimal.sum(
    0,
    ...discounts.map((one) => adjustmentAmount(one, adjustedBase(order, one), order)),
  );
  const maxAmount = Number(largeDiscountAmountThreshold);
  // An unset or zero percentage becomes 100 if an amount limit exists, which leaves the decision
  // to the amount, and 50 if neither is set. With no limits and a base of 30, 15 is still allowed
  // and 15.01 is large.
  const maxPercent = Number(largeDiscountPercentThreshold) || (maxAmount ? 100 : 50);
  if (maxAmount && amount.greaterThan(maxAmount)) return true;
  return amount.greaterThan(base.times(maxPercent).dividedBy(100));
}
