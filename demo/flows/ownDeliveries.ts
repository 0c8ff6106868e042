/*
 * Lets couriers manage their own record, see and claim pending deliveries, and report how a
 * delivery goes. The handlers find the courier through courierOf, and the lists stay within that
 * courier's tenant. Claiming hands a PENDING delivery to the caller, and from then on only that
 * courier can move it. Reporting DELIVERED reaches beyond the delivery: it can book the customer's
 * payment and, depending on a setting, carry the order through its last statuses.
 */
import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { DeliveryAssignment } from '../records/deliveries';
import { PLAIN_PAYMENT } from '../records/plainPayment';
import type { Order } from '../records/sales';
import { rowsOf } from '../state';
import { openDeliveriesOf, previewOf } from './courierAccounts';
import { courierOf, courierView, deliveryView, hand, isUnderWay, release } from './deliveries';
import { changed, closeIfSettled, moveOrder } from './orderBook';
import { isSettled, owedOf } from './pricing';

/**
 * The parsed bodies of this schema and of courierStatus are copied whole onto the courier, so
 * being strict is what keeps a request from writing other fields.
 */
const vehicle = z.strictObject({ vehicleType: z.string() });
const availability = z.strictObject({ isAvailable: z.boolean() });
const courierStatus = z.strictObject({ status: z.enum(['AVAILABLE', 'BUSY', 'OFFLINE']) });
/**
 * paymentMethodId matters only together with DELIVERED, and only while the order still has
 * something to pay.
 */
const step = z.strictObject({
  status: z.enum(['PICKED_UP', 'EN_ROUTE', 'DELIVERED', 'FAILED']),
  paymentMethodId: z.string().optional(),
});

/** The customer pays at the door; cash stays with the courier until it is settled. */
function collect(
  service: Service,
  delivery: DeliveryAssignment,
  order: Order,
  paymentMethodId: string,
): void {
  // Looked up first, so an unknown method throws before a payment is booked.
  const method = found(service.state.paymentMethods.get(paymentMethodId), 'el método de pago');
  const amount = owedOf(order).toFixed(2);
  // Books everything that is still owed as one payment that is COMPLETED at once, without the
  // separate completing call that payments at the till need. PLAIN_PAYMENT comes first so that the
  // fields below win over its defaults.
  order.payments.push({
    ...PLAIN_PAYMENT,
    id: newId(),
    posOrderId: order.id,
    sessionId: order.sessionId,
    offlineId: null,
    paymentMethodId,
    amount,
    status: 'COMPLETED',
    createdAt: service.clock.iso(),
  });
  if (method.type === 'CASH') delivery.cashCollected = amount;
}

/** What couriers do themselves. Everybody else gets a 404. */
export const ownDeliveries: Flow = (api, service) => {
  const me = (c: Request) => courierOf(service, c);
  const view = (delivery: DeliveryAssignment) => deliveryView(service.state, delivery);
  // Going through me also refuses these lists to a caller who is no courier.
  const rows = (c: Request) => rowsOf(service.state.deliveries, me(c).tenantId);

  api.get('/couriers/me', (c) => c.json(courierView(me(c))));
  // me(c) is evaluated before the body is read, and the assignment happens only after the body has
  // passed, so a bad request leaves the courier unchanged.
  api.patch('/couriers/me/status', async (c) =>
    c.json(courierView(Object.assign(me(c), await readBody(c, courierStatus)))),
  );
  api.patch('/couriers/me/profile', async (c) =>
    c.json(courierView(Object.assign(me(c), await readBody(c, vehicle)))),
  );
  // The flag itself isn't stored; it is translated into the status, true to AVAILABLE and false to
  // OFFLINE. BUSY can't be set this way.
  api.patch('/couriers/me/availability', async (c) => {
    const { isAvailable } = await readBody(c, availability);
    return c.json(
      courierView(Object.assign(me(c), { status: isAvailable ? 'AVAILABLE' : 'OFFLINE' })),
    );
  });

  api.get('/delivery-assignments/available', (c) =>
    c.json(
      rows(c)
        .filter(({ status }) => status === 'PENDING')
        .map(view),
    ),
  );
  api.get('/delivery-assignments/mine', (c) =>
    c.json(
      rows(c)
        .filter((delivery) => delivery.courierId === me(c).id && isUnderWay(delivery))
        .map(view),
    ),
  );
  api.get('/delivery-assignments/mine/summary', (c) =>
    c.json(previewOf(openDeliveriesOf(service, me(c).tenantId, me(c).id))),
  );
  // Gift cards are left out: paying with one takes a card code, and the status step has no field
  // for it.
  api.get('/delivery-assignments/payment-methods', (c) =>
    c.json(
      rowsOf(service.state.paymentMethods, me(c).tenantId)
        .filter(({ isActive, type }) => isActive && type !== 'GIFT_CARD')
        .map(({ id, name, type }) => ({ id, name, type })),
    ),
  );

  api.patch('/delivery-assignments/:id/claim', (c) => {
    const delivery = found(
      rows(c).find(({ id }) => id === c.req.param('id')),
      'la entrega',
    );
    // Nothing is awaited between this check and hand, so within this process no second claim can
    // slip in between the two.
    if (delivery.status !== 'PENDING') {
      throw new Refusal(409, 'DELIVERY_ALREADY_CLAIMED', 'Otro repartidor ya la tomó.');
    }
    hand(service, delivery, me(c));
    return c.json(view(delivery));
  });

  api.patch('/delivery-assignments/mine/:id/status', async (c) => {
    const { status, paymentMethodId } = await readBody(c, step);
    // A delivery of another courier is answered like one that doesn't exist.
    const delivery = found(
      rows(c).find(({ id, courierId }) => id === c.req.param('id') && courierId === me(c).id),
      'la entrega',
    );
    // A finished delivery takes no further step. While it is under way, each of the four statuses
    // is accepted, whatever the current one is.
    if (!isUnderWay(delivery)) {
      throw new Refusal(409, 'DELIVERY_NOT_ACTIVE', 'La entrega ya terminó.');
    }
    const order = found(service.state.orders.get(delivery.posOrderId), 'la orden');
    // Collecting comes before the status is written, so a failing payment leaves the delivery as
    // it was. If the order is already settled, the payment method is ignored.
    if (status === 'DELIVERED' && paymentMethodId && !isSettled(order)) {
      collect(service, delivery, order, paymentMethodId);
    }
    delivery.status = status;
    // Asked a second time, now about the new status, to learn whether this step has ended the
    // delivery.
    if (!isUnderWay(delivery)) release(service.state, delivery);
    if (status === 'DELIVERED' && !service.settings.ordersFollowCouriers) changed(service, order);
    else if (status === 'DELIVERED') {
      // Its customer has it, though nobody in the kitchen said that it was ready.
      if (order.status === 'PREPARING') moveOrder(service, order, 'READY');
      // A separate test rather than an else: an order that was PREPARING goes through both moves
      // in one request, and an else would leave it at READY.
      if (order.status === 'READY') moveOrder(service, order, 'DELIVERED');
      closeIfSettled(service, order);
    }
    return c.json(view(delivery));
  });
};
