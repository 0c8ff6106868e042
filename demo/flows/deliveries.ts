/*
 * Assigns orders to couriers and keeps three things in step: the delivery, the courier's status
 * and the order it belongs to. A delivery starts as PENDING without a courier or directly as
 * ASSIGNED, and ends as DELIVERED, FAILED or CANCELLED. openDelivery finds or prepares the row,
 * hand gives it to a courier and release frees the courier again. The order's own status decides
 * whether a delivery may begin and how endDelivery closes it.
 */
import { z } from 'zod';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Courier, DeliveryAssignment } from '../records/deliveries';
import type { Order } from '../records/sales';
import { findIn, put, rowsOf, type State } from '../state';

const CLOSED: readonly DeliveryAssignment['status'][] = ['DELIVERED', 'FAILED', 'CANCELLED'];

/**
 * Whatever is not closed counts as under way, including a PENDING delivery that nobody has taken.
 */
export const isUnderWay = ({ status }: DeliveryAssignment) => !CLOSED.includes(status);

export function deliveryView(state: State, assignment: DeliveryAssignment) {
  const { id, status, courierId, assignedAt, posOrderId } = assignment;
  const order = state.orders.get(posOrderId);
  // Number and address are read from the order at each view, so they follow later changes. A
  // missing order or courier gives null.
  return {
    id,
    status,
    courierId,
    courierName: (courierId && state.couriers.get(courierId)?.name) ?? null,
    orderNumber: order?.orderNumber ?? null,
    deliveryAddress: order?.deliveryAddress ?? null,
    assignedAt,
  };
}

export const courierView = ({ tenantId, branchId, memberId, ...courier }: Courier) => courier;

/**
 * Works on a stored delivery as well as on one that openDelivery has just prepared. Giving it
 * again to the courier who already has it is refused, because that courier is BUSY.
 */
export function hand(service: Service, assignment: DeliveryAssignment, courier: Courier): void {
  if (courier.status !== 'AVAILABLE') {
    throw new Refusal(409, 'COURIER_NOT_AVAILABLE', `${courier.name} no está disponible.`);
  }
  // The new courier is checked before the old one is freed, so a refusal leaves both as they were.
  // On a first assignment there is nobody to free.
  release(service.state, assignment);
  courier.status = 'BUSY';
  Object.assign(assignment, {
    courierId: courier.id,
    status: 'ASSIGNED',
    assignedAt: service.clock.iso(),
  });
}

/** Frees the courier who had the delivery. */
export function release(state: State, { courierId }: DeliveryAssignment): void {
  // Only the courier changes here. The delivery keeps its courierId, and the caller sets its new
  // status or courier.
  const courier = courierId ? state.couriers.get(courierId) : undefined;
  if (courier) courier.status = 'AVAILABLE';
}

const deliveriesOf = (state: State, { id, tenantId }: Order) =>
  rowsOf(state.deliveries, tenantId).filter(({ posOrderId }) => posOrderId === id);

/** A customer still waits for it, and nobody has sent it again. */
function hasFailed(state: State, delivery: DeliveryAssignment): boolean {
  // With a FAILED delivery followed by a new PENDING one, the last row is no longer the failed
  // one, so the failure stops being shown. A closed or missing order gives false as well.
  const order = state.orders.get(delivery.posOrderId);
  const isOpen = order && !['COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED'].includes(order.status);
  return (
    isOpen === true &&
    delivery.status === 'FAILED' &&
    deliveriesOf(state, order).at(-1) === delivery
  );
}

export const wasDelivered = (state: State, order: Order): boolean =>
  deliveriesOf(state, order).some(({ status }) => status === 'DELIVERED');

/** Nothing more goes with what a courier has taken along. */
export function refuseOnTheRoad(state: State, order: Order): void {
  // An ASSIGNED delivery does not count, since the courier has not picked up the order yet.
  const isOut = ({ status }: DeliveryAssignment) => ['PICKED_UP', 'EN_ROUTE'].includes(status);
  if (!deliveriesOf(state, order).some(isOut)) return;
  throw new Refusal(409, 'ORDER_HAS_ACTIVE_DELIVERY', 'El pedido ya está en reparto.');
}

/** An order that the branch closes itself keeps no courier busy; whoever took it there is paid for it. */
export function endDelivery(state: State, order: Order): void {
  // The order must already have its final status when this is called, because that status decides
  // how its deliveries end.
  for (const delivery of deliveriesOf(state, order).filter(isUnderWay)) {
    release(state, delivery);
    // A completed order with a courier becomes DELIVERED, which is what brings the fee into the
    // courier's settlement. One that was still waiting for a courier, or whose order was not
    // completed, becomes CANCELLED and pays nothing.
    const isDone = order.status === 'COMPLETED' && delivery.courierId !== null;
    delivery.status = isDone ? 'DELIVERED' : 'CANCELLED';
  }
}

/**
 * AWAITING_DELIVERY is enough by itself. The earlier statuses count only when the order is for
 * delivery, as an order eaten in the branch passes through PREPARING too.
 */
const waitsForCourier = ({ status, diningMode }: Order): boolean =>
  status === 'AWAITING_DELIVERY' ||
  (diningMode === 'DELIVERY' &&
    ['PENDING', 'PREPARING', 'READY', 'AWAITING_PICKUP'].includes(status));

/**
 * Returns the delivery of an order that can still be given to a courier: the waiting one if there
 * is one, otherwise a new row. The new row is not in the state yet; the caller has to put it
 * there.
 */
function openDelivery(service: Service, c: Request, posOrderId: string): DeliveryAssignment {
  const { state } = service;
  const { tenant } = c.get('caller');
  const known = state.orders.get(posOrderId);
  const order = found(known?.tenantId === tenant.id ? known : null, 'la orden');
  const running = deliveriesOf(state, order).find(isUnderWay);
  // A published delivery is reused, so assigning a courier afterwards does not give the order a
  // second one.
  if (running?.status === 'PENDING') return running;
  if (running) {
    throw new Refusal(409, 'ORDER_HAS_ACTIVE_DELIVERY', 'El pedido ya está en reparto.');
  }
  // Earlier deliveries that failed or were cancelled do not block a new one; only the order's
  // state counts here.
  if (!waitsForCourier(order)) {
    throw new Refusal(409, 'POS_ORDER_CLOSED', 'La orden no espera a un repartidor.');
  }
  // The courier's payout is copied from the order's delivery fee at this moment. The cash
  // collected starts at zero.
  return {
    id: newId(),
    tenantId: tenant.id,
    branchId: order.locationId,
    posOrderId: order.id,
    courierId: null,
    status: 'PENDING',
    assignedAt: null,
    cashCollected: '0.00',
    payout: order.deliveryFee,
    settledAt: null,
  };
}

/** What the branch does: it hands deliveries out and takes them back. */
export const deliveries: Flow = (api, service) => {
  // Narrows rows of the tenant to the branch the caller works at; it serves couriers and
  // deliveries alike.
  const ofBranch = <T extends { branchId: string }>(c: Request, rows: T[]) =>
    rows.filter(({ branchId }) => branchId === branchOf(c.get('caller')));
  const courierNamed = (c: Request, id: string) => {
    const courier = service.state.couriers.get(id);
    return found(courier?.tenantId === c.get('caller').tenant.id ? courier : null, 'el repartidor');
  };
  // The permission is checked here, so the routes that look a delivery up by id need no check of
  // their own.
  const deliveryNamed = (c: Request) => {
    need(c.get('caller'), 'DELIVERY_ASSIGN');
    const delivery = service.state.deliveries.get(c.req.param('id') ?? '');
    return found(delivery?.tenantId === c.get('caller').tenant.id ? delivery : null, 'la entrega');
  };
  const view = (delivery: DeliveryAssignment) => deliveryView(service.state, delivery);

  api.get('/couriers', (c) =>
    c.json(ofBranch(c, rowsOf(service.state.couriers, c.get('caller').tenant.id)).map(courierView)),
  );

  api.get('/delivery-assignments', (c) => {
    const rows = rowsOf(service.state.deliveries, c.get('caller').tenant.id);
    // Besides what is under way, the list keeps failed deliveries of open orders, because somebody
    // still has to send them again.
    const isShown = (one: DeliveryAssignment) => isUnderWay(one) || hasFailed(service.state, one);
    return c.json(ofBranch(c, rows).filter(isShown).map(view));
  });

  api.get('/delivery-assignments/by-order', (c) => {
    // Takes the last delivery of the order whatever its status, so a finished or cancelled one
    // shows too. An order never sent gives null.
    const latest = rowsOf(service.state.deliveries, c.get('caller').tenant.id)
      .filter(({ posOrderId }) => posOrderId === c.req.query('posOrderId'))
      .at(-1);
    return c.json(latest ? view(latest) : null);
  });

  api.post('/delivery-assignments', async (c) => {
    need(c.get('caller'), 'DELIVERY_ASSIGN');
    const body = await readBody(
      c,
      z.strictObject({ posOrderId: z.string(), courierId: z.string() }),
    );
    const delivery = openDelivery(service, c, body.posOrderId);
    // Comes before put, so when the courier is unknown or busy no new delivery is left behind in
    // the state.
    hand(service, delivery, courierNamed(c, body.courierId));
    return c.json(view(put(service.state.deliveries, delivery)), 201);
  });

  api.post('/delivery-assignments/publish', async (c) => {
    need(c.get('caller'), 'DELIVERY_ASSIGN', 'POS_CREATE_ORDER');
    const { posOrderId } = await readBody(c, z.strictObject({ posOrderId: z.string() }));
    // Publishing leaves the delivery PENDING for a courier to be found later. Publishing again
    // while it waits returns the same delivery.
    const delivery = openDelivery(service, c, posOrderId);
    return c.json(view(put(service.state.deliveries, delivery)), 201);
  });

  api.patch('/delivery-assignments/:id/reassign', async (c) => {
    const delivery = deliveryNamed(c);
    const { courierId } = await readBody(c, z.strictObject({ courierId: z.string() }));
    // Only a delivery that has a courier and has not left can change hands. A PENDING one is
    // refused too; it gets its first courier through the POST route.
    if (delivery.status !== 'ASSIGNED') {
      throw new Refusal(409, 'DELIVERY_NOT_REASSIGNABLE', 'La entrega ya salió.');
    }
    hand(service, delivery, courierNamed(c, courierId));
    return c.json(view(delivery));
  });

  api.patch('/delivery-assignments/:id/cancel', (c) => {
    const delivery = deliveryNamed(c);
    // Until the pick-up a delivery can be called back. From then on the goods are with the
    // courier, and it has to end in another way.
    if (delivery.status !== 'PENDING' && delivery.status !== 'ASSIGNED') {
      throw new Refusal(409, 'DELIVERY_NOT_CANCELLABLE', 'La entrega ya salió.');
    }
    // Frees the courier for other trips; for a PENDING delivery this does nothing.
    release(service.state, delivery);
    delivery.status = 'CANCELLED';
    return c.json(view(delivery));
  });
};

/**
 * Finds the courier profile through the member who makes the call. A member without one is
 * refused, so callers always get a courier back.
 */
export const courierOf = ({ state }: Service, c: Request): Courier =>
  found(
    findIn(state.couriers, ({ memberId }) => memberId === c.get('caller').member.id),
    'tu perfil de repartidor',
  );
