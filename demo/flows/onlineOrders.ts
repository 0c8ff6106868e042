/*
 * Serves the queue of orders that customers place themselves and turns them into sales of the
 * branch. Accepting leads to convert, which refuses first, then stores the sale, seats it, links
 * both records and sends it to the kitchen unless it awaits review. Routes that settle payment go
 * through convertPaid, which marks the order paid beforehand and takes that back if converting
 * fails. Online orders are changed in place in the shared state, and listeners hear of it over
 * realtime, save for automatic sales where the settings keep them quiet.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { recordAsked } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import { PLAIN_PAYMENT } from '../records/plainPayment';
import type { OnlineOrder, Order, Till } from '../records/sales';
import { findIn, put, rowsOf, type State } from '../state';
import { needOrApproval } from './approvals';
import {
  isAcceptedUnseen,
  refuseCompletion,
  refuseShortStock,
  refuseWaiterCharge,
  waitsForManager,
} from './branchRules';
import { defaultTaxRate } from './defaultTaxRate';
import { reviewsOrders } from './kitchenRules';
import { nextOrderNumber, orderView, seatOrder } from './orderBook';
import { methodAtBranch } from './payments';
import { PAID_ONLINE, totalsOf } from './pricing';
import { sendToKitchen } from './printJobs';
import { taxModeOf } from './taxModeOf';
import { activeTill } from './tills';

/**
 * At least one id is needed, so an empty batch is refused before a handler does anything.
 */
const selection = z.strictObject({ orderIds: z.array(z.string()).min(1) });
const rejection = z.strictObject({ reason: z.string() });

/**
 * Amounts are not stored with the online order but worked out anew for each view, from its items
 * and the tax rate and mode in force now. There are no adjustments and no delivery fee, and a
 * business without a default rate counts as 0. The tenant, the pickup token and the table's id are
 * left out of the result; the table shows by its code instead.
 */
export function onlineOrderView(state: State, order: OnlineOrder) {
  const { tenantId, pickupToken, tableId, items, ...fields } = order;
  const totals = totalsOf({
    items,
    adjustments: [],
    deliveryFee: '0',
    taxRate: defaultTaxRate(state, tenantId) ?? 0,
    taxModeSnapshot: taxModeOf(state, order.branchId),
  });
  // Stays falsy until the order is converted, so posOrderStatus is null up to then and follows the
  // sale's own status afterwards.
  const posOrder = order.convertedToPosOrderId && state.orders.get(order.convertedToPosOrderId);
  return {
    ...fields,
    ...totals,
    tableCode: (tableId && state.tables.get(tableId)?.code) || null,
    posOrderStatus: posOrder ? posOrder.status : null,
    items: items.map((item) => ({
      ...item,
      requiresConfirmation: state.products.get(item.productId)?.requiresConfirmation ?? false,
    })),
  };
}

/**
 * Call it after the order was altered: the view is built here, and the same object is sent to the
 * business and returned for the response.
 */
function changed(service: Service, order: OnlineOrder) {
  const view = onlineOrderView(service.state, order);
  service.realtime.emit(order.tenantId, 'online:order_updated', view);
  return view;
}

/**
 * Takes the first open till found in the order's branch, whoever runs it. With none open the order
 * can't be received, as a sale has to carry the session of a till.
 */
function tillFor({ state }: Service, order: OnlineOrder): Till {
  const till = findIn(
    state.tills,
    ({ status, locationId }) => status === 'OPEN' && locationId === order.branchId,
  );
  if (till) return till;
  throw new Refusal(409, 'NO_OPEN_SESSION', 'No hay una caja abierta para recibir el pedido.');
}

/** Turns what the customer sent into a sale of the branch. Without a caller, it is that of an open till. */
function convert(
  service: Service,
  caller: Caller | null,
  online: OnlineOrder,
  /** Its guest pays at the branch. */
  isPaidHere = false,
): Order {
  const { state, clock, settings } = service;
  const { tenantId } = online;
  // A second conversion would make a second sale of one order, so the link to the first one blocks
  // it, as does a cancellation.
  if (online.convertedToPosOrderId || online.status === 'CANCELLED') {
    throw new Refusal(409, 'ONLINE_ORDER_NOT_CONVERTIBLE', 'El pedido ya no se puede aceptar.');
  }
  const now = clock.iso();
  // Both are compared as text, which follows time as long as they share one ISO format. An order
  // that expires at this very moment is already too late, and one without expiresAt doesn't
  // expire.
  if (online.expiresAt && online.expiresAt <= now) {
    throw new Refusal(409, 'ONLINE_ORDER_EXPIRED', 'El pedido venció.');
  }
  // Stock and till are checked before anything is stored, so a refusal here leaves no half-made
  // sale behind.
  refuseShortStock(service, online.branchId, online.items);
  // The caller's own till comes first. If there is none, or nobody is calling, any open till of
  // the branch takes the sale, and without a caller its user stands as the waiter.
  const own = caller && activeTill(service, caller, online.branchId);
  const till = own ?? tillFor(service, online);
  // Decides two things that must agree: a sale under review starts as PENDING and isn't sent to
  // the kitchen below, any other starts as PREPARING and is.
  const awaitsReview = reviewsOrders(state, online.branchId);
  const id = newId();
  const order = put<Order>(state.orders, {
    id,
    tenantId,
    offlineId: null,
    orderNumber: nextOrderNumber(state, tenantId, online.branchId),
    orderName: online.customerName,
    status: awaitsReview ? 'PENDING' : 'PREPARING',
    channel: online.channel,
    diningMode: online.diningMode,
    locationId: online.branchId,
    sessionId: till.id,
    responsibleSessionId: null,
    waiterId: caller?.member.id ?? till.userId,
    tableId: null,
    customerId: null,
    loyaltyIdentifier: online.customerPhone,
    notes: online.notes,
    deliveryAddress: online.deliveryAddress,
    deliveryFee: '0.00',
    qrToken: online.pickupToken,
    taxModeSnapshot: taxModeOf(state, online.branchId),
    taxRate: defaultTaxRate(state, tenantId) ?? 0,
    hasCentavos: service.settings.ordersHaveCentavos,
    items: online.items.map((item) => ({ ...item, posOrderId: id })),
    adjustments: [],
    payments: [],
    awaitsReview,
    createdAt: now,
    updatedAt: now,
  });
  // The sale is stored with no table and seated here, so that the table becomes OCCUPIED in the
  // same step. As it had no table before, none is freed.
  seatOrder(state, order, online.tableId);
  // Link and status are set before anything is announced, so that the views sent below already
  // show the sale.
  online.convertedToPosOrderId = order.id;
  online.status = 'PREPARING';
  // Money taken at the branch becomes a payment of the sale. Money paid on the web does so only if
  // the settings say it, and otherwise just its amount is noted in paidOnWeb, with no entry in
  // payments.
  if (online.paymentStatus === 'PAID') {
    if (isPaidHere || settings.salesTellWebPayments) {
      addPaid(service, order, online.paymentMethodId);
    } else order.paidOnWeb = totalsOf(order).total;
  }
  // With a caller the sale is always announced; an automatic one only if the settings want it.
  const isTold = caller !== null || settings.announcesAutomaticSales;
  if (isTold) service.realtime.emit(tenantId, 'order:created', orderView(order));
  if (!awaitsReview) sendToKitchen(service, order);
  if (isTold) changed(service, online);
  return order;
}

/** Where the branch wants it so. What can't be accepted, as without an open till, waits for somebody. */
export function acceptUnseen(service: Service, online: OnlineOrder): void {
  if (!isAcceptedUnseen(service.state, online)) return;
  try {
    convert(service, null, online);
  } catch (refusal) {
    // A Refusal is an expected outcome and leaves the online order in the queue. Anything else is
    // a real failure and must not be swallowed.
    if (!(refusal instanceof Refusal)) throw refusal;
  }
}

/** Paid and converted, or neither. */
function convertPaid(
  service: Service,
  caller: Caller,
  online: OnlineOrder,
  paidHere?: Pick<OnlineOrder, 'paymentMethodId'>,
): Order {
  if (online.paymentStatus === 'PAID') {
    throw new Refusal(409, 'ONLINE_ORDER_ALREADY_PAID', 'El pedido ya está pagado.');
  }
  // Kept to restore both fields on failure. PAID has to be set before converting, because convert
  // reads it to decide whether to record the money.
  const { paymentStatus, paymentMethodId } = online;
  Object.assign(online, { paymentStatus: 'PAID', ...paidHere });
  try {
    // Whether paidHere was given, and not what it holds, tells convert that the guest pays at the
    // branch.
    return convert(service, caller, online, paidHere !== undefined);
  } catch (refusal) {
    // Without this an order refused for, say, a closed till would stay PAID, and the next try
    // would end in ONLINE_ORDER_ALREADY_PAID.
    Object.assign(online, { paymentStatus, paymentMethodId });
    throw refusal;
  }
}

/**
 * Pays the whole total in one completed payment on the sale's own till session. An order that
 * names no payment method is booked under PAID_ONLINE.
 */
function addPaid({ clock }: Service, order: Order, paymentMethodId: string | null): void {
  order.payments.push({
    ...PLAIN_PAYMENT,
    id: newId(),
    posOrderId: order.id,
    sessionId: order.sessionId,
    offlineId: null,
    paymentMethodId: paymentMethodId ?? PAID_ONLINE.id,
    amount: new Decimal(totalsOf(order).total).toFixed(2),
    status: 'COMPLETED',
    createdAt: clock.iso(),
  });
}

function reject(service: Service, order: OnlineOrder, reason: string) {
  // This looks at the order's status, not at paymentStatus: once it is PREPARING or CANCELLED it
  // can't be rejected.
  if (order.status !== 'PENDING' && order.status !== 'PAID') {
    throw new Refusal(409, 'ONLINE_ORDER_NOT_PENDING', 'El pedido ya no está pendiente.');
  }
  Object.assign(order, { status: 'CANCELLED', rejectedReason: reason });
  return changed(service, order);
}

/** Orders of the web store, of table QRs and kiosks, until somebody accepts them. */
export const onlineOrders: Flow = (api, service) => {
  const view = (order: OnlineOrder) => onlineOrderView(service.state, order);
  const ofCaller = (c: Request) => rowsOf(service.state.onlineOrders, c.get('caller').tenant.id);
  const orderNamed = (c: Request, id = c.req.param('id')): OnlineOrder =>
    recordAsked(c, service.state.onlineOrders.get(id ?? ''), 'el pedido');
  const needValidate = (c: Request) =>
    need(c.get('caller'), PERMISSIONS.ONLINE_ORDER_VALIDATE, PERMISSIONS.ONLINE_ORDER_APPROVE);
  /** One approval counts for the whole request. */
  const needManager = (c: Request, orders: OnlineOrder[]) => {
    // One order that waits for a manager is enough to ask for approval, and it is asked once
    // however many there are.
    if (orders.some((order) => waitsForManager(service.state, order))) {
      needOrApproval(service, c, PERMISSIONS.ONLINE_ORDER_APPROVE);
    }
  };

  api.get('/online-orders', (c) => {
    need(c.get('caller'), PERMISSIONS.ONLINE_ORDER_VIEW);
    // Without a branchId in the query the caller's branch is taken. Several statuses can be asked
    // for at once, as in status=PENDING,PAID.
    const { status, branchId = c.get('caller').branchId } = c.req.query();
    const rows = ofCaller(c)
      .filter((order) => !branchId || order.branchId === branchId)
      .filter((order) => !status || status.split(',').includes(order.status))
      .reverse();
    const page = pageOf(c, rows);
    return c.json({ ...page, items: page.items.map(view) });
  });

  api.get('/online-orders/by-token/:token', (c) => {
    const order = ofCaller(c).find(({ pickupToken }) => pickupToken === c.req.param('token'));
    return c.json(view(found(order, 'el pedido')));
  });
  // Has to be registered before /online-orders/:id, whose pattern matches this path too.
  api.get('/online-orders/lookup-by-code', (c) => {
    const order = ofCaller(c).find(({ shortCode }) => shortCode === c.req.query('code'));
    return c.json(view(found(order, 'el pedido')));
  });
  api.get('/online-orders/:id', (c) => c.json(view(orderNamed(c))));

  api.post('/online-orders/batch-accept', async (c) => {
    needValidate(c);
    const { orderIds } = await readBody(c, selection);
    // All ids are looked up and the approval is settled before the first conversion, so an unknown
    // id refuses the batch while nothing has changed.
    const orders = orderIds.map((id) => orderNamed(c, id));
    needManager(c, orders);
    const succeeded: { posOrderId: string }[] = [];
    const failed: { message: string }[] = [];
    for (const order of orders) {
      // Each order succeeds or fails alone. An id given twice lands in both lists: the first pass
      // converts it, the second is refused as no longer convertible.
      try {
        succeeded.push({ posOrderId: convert(service, c.get('caller'), order).id });
      } catch (refusal) {
        if (!(refusal instanceof Refusal)) throw refusal;
        failed.push({ message: refusal.message });
      }
    }
    return c.json({ succeeded, failed });
  });
  api.post('/online-orders/batch-reject', async (c) => {
    need(c.get('caller'), PERMISSIONS.ONLINE_ORDER_REJECT);
    const { orderIds, reason } = await readBody(c, selection.extend(rejection.shape));
    for (const id of orderIds) reject(service, orderNamed(c, id), reason);
    return c.json({ rejected: orderIds.length });
  });

  api.post('/online-orders/:id/claim', (c) => {
    needValidate(c);
    const order = orderNamed(c);
    const { member } = c.get('caller');
    const isWaiting = order.status !== 'CANCELLED' && !order.convertedToPosOrderId;
    // Claiming again is fine for the member who already holds the order; only somebody else's
    // claim stands in the way.
    if (!isWaiting || (order.claimedBy && order.claimedBy !== member.id)) {
      throw new Refusal(409, 'ONLINE_ORDER_NOT_CLAIMABLE', 'Otra persona ya tomó el pedido.');
    }
    order.claimedBy = member.id;
    return c.json(changed(service, order));
  });

  api.post('/online-orders/:id/convert', (c) => {
    needValidate(c);
    const order = orderNamed(c);
    needManager(c, [order]);
    try {
      return c.json(orderView(convert(service, c.get('caller'), order)), 201);
    } catch (refusal) {
      // A failed conversion gives the order back, so that a colleague can claim it.
      order.claimedBy = null;
      throw refusal;
    }
  });

  api.post('/online-orders/:id/collect-prepay', async (c) => {
    const { paymentMethodId } = await readBody(c, z.strictObject({ paymentMethodId: z.string() }));
    const order = orderNamed(c);
    if (order.channel === 'ONLINE') {
      throw new Refusal(409, 'PREPAY_ONLY_QR', 'Sólo se cobran así los pedidos de mesa o kiosco.');
    }
    const caller = c.get('caller');
    need(caller, PERMISSIONS.POS_CREATE_ORDER);
    refuseWaiterCharge(service, caller, order.branchId);
    // The check wants a locationId, which an online order calls branchId, hence the copy.
    methodAtBranch(service.state, { ...order, locationId: order.branchId }, paymentMethodId);
    // The last check before the order is touched; it is given the same total the caller sees in
    // the view.
    refuseCompletion(service, caller, order.branchId, view(order).total);
    const sale = convertPaid(service, caller, order, { paymentMethodId });
    return c.json({ posOrderId: sale.id }, 201);
  });

  api.post('/online-orders/:id/confirm-transfer', (c) => {
    needValidate(c);
    const order = orderNamed(c);
    // No method is passed, so the order keeps the one it came with and the money counts as paid on
    // the web.
    convertPaid(service, c.get('caller'), order);
    return c.json(view(order));
  });

  api.post('/online-orders/:id/reject', async (c) => {
    need(c.get('caller'), PERMISSIONS.ONLINE_ORDER_REJECT);
    const { reason } = await readBody(c, rejection);
    return c.json(reject(service, orderNamed(c), reason));
  });
};
