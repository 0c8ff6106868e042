/*
 * Takes a sale sent from a till, checks it, and either adds its lines to the open account of its
 * table or stores it as a new order. All the refusals come before the order book is touched, so a
 * refused sale leaves no half-made order behind. Lines are priced on the way in, and stock is
 * checked against those priced lines. Only then is the order written, its stock settled, its table
 * taken and the kitchen told. A sale is recognised by its `offlineId`, also after it has been
 * merged into another order.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { wishesOf } from '@/domain/orders/dishWishes';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { need } from '../engine/access';
import { newId, newPickupToken } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Actor, Service } from '../engine/service';
import type { Order, OrderItem, OrderStatus } from '../records/sales';
import { put, rowsOf, type State } from '../state';
import { refuseForeignTill, refuseOffShift, refuseShortStock } from './branchRules';
import { defaultTaxRate } from './defaultTaxRate';
import { statusOfLine, tellKitchen } from './kitchenLines';
import { reviewsOrders, waitsForReview } from './kitchenRules';
import { refuseOffMenu } from './menuInForce';
import {
  changed,
  isEditable,
  nextOrderNumber,
  openAccountAt,
  openTill,
  orderView,
  seatOrder,
  tableAt,
} from './orderBook';
import { orderItemBody, priceItem } from './pricing';
import { queueKitchenTicket } from './printJobs';
import { refuseUnsold } from './refuseUnsold';
import { liveSplitsOf } from './splitBook';
import { settleStock } from './stockBook';
import { taxModeOf } from './taxModeOf';

/**
 * Unknown keys are refused, and `satisfies` stops the build when the DTO and this schema no longer
 * have the same keys.
 */
export const newOrder = z.strictObject({
  sessionId: z.string(),
  waiterId: z.string(),
  channel: z.literal('POS'),
  locationId: z.string().optional(),
  tableId: z.string().optional(),
  joinExisting: z.literal(true).optional(),
  orderName: z.string().optional(),
  customerId: z.string().optional(),
  loyaltyIdentifier: z.string().optional(),
  notes: z.string().optional(),
  deliveryAddress: z.string().optional(),
  deliveryFee: z.number().min(0).optional(),
  diningMode: z.enum(['DINE_IN', 'TAKEAWAY', 'DELIVERY']),
  offlineId: z.string(),
  items: z.array(orderItemBody).min(1),
} satisfies Record<keyof CreatePosOrderDto, z.ZodType>);
export type NewOrder = z.infer<typeof newOrder>;

/**
 * A round added to an account has no order of its own, so its id is looked up in `joinedAs` too.
 * Without that, sending the round again would add its dishes twice.
 */
export const orderSentAs = ({ state }: Service, { tenant }: Actor, offlineId: string) =>
  rowsOf(state.orders, tenant.id).find(
    (one) => one.offlineId === offlineId || one.joinedAs?.includes(offlineId),
  );

function refuseRepeated(service: Service, actor: Actor, offlineId: string): void {
  const known = orderSentAs(service, actor, offlineId);
  if (!known) return;
  // The id of the known order goes along only where the settings ask for it; otherwise `fields` is
  // empty.
  throw new Refusal(409, 'ORDER_DUPLICATE_OFFLINE_ID', 'La orden ya existe.', {
    fields: service.settings.conflictsNameTheRecord ? { orderId: known.id } : {},
  });
}

/** A device may send the sale hours later, when its people are gone. */
function checkPeople({ state }: Service, { tenant }: Actor, body: NewOrder): void {
  // Members and customers are looked up by id alone, so the tenant has to be compared here. A
  // seller must also still be active, while a customer only has to exist.
  const seller = state.members.get(body.waiterId);
  found(seller?.tenantId === tenant.id && seller.isActive ? seller : null, 'a quien atiende');
  if (!body.customerId) return;
  const customer = state.customers.get(body.customerId);
  found(customer?.tenantId === tenant.id ? customer : null, 'el cliente');
}

function checkTable(service: Service, body: NewOrder, locationId: string): void {
  if (!body.tableId) return;
  tableAt(service.state, body.tableId, locationId);
  // With `joinExisting` an occupied table passes, even if `accountFor` then finds nothing to add
  // to and a separate order is made.
  if (!body.joinExisting && openAccountAt(service.state, body.tableId).length) {
    throw new Refusal(409, 'TABLE_ALREADY_OCCUPIED', 'La mesa ya tiene una cuenta abierta.');
  }
}

/** The order that gets what was sent for the account of its table, where this service adds to it. */
function accountFor({ state, settings }: Service, { joinExisting, tableId }: NewOrder) {
  if (!settings.joinsOpenOrders || !joinExisting || !tableId) return undefined;
  return openAccountAt(state, tableId).find(isEditable);
}

function addTo(service: Service, actor: Actor, order: Order, { offlineId, items }: NewOrder) {
  // Priced with the account's own id, dining mode and branch, not with the dining mode of the new
  // body.
  const added = items.map((item) => priceItem(service, actor, order, item));
  // Has to come before the push: a refusal here leaves the account as it was.
  refuseShortStock(service, order.locationId, added);
  order.items.push(...added);
  order.joinedAs = [...(order.joinedAs ?? []), offlineId];
  settleStock(service, order);
  // Equal lines are merged only after stock has been settled for the lines as they were added.
  for (const line of added) joinEqual(service.state, order, line);
  // Until it is sent on, what is added waits with the rest of its order.
  if (!waitsForReview(order)) queueKitchenTicket(service, order, added);
  tellKitchen(service, order, 'kds:order_incoming');
  changed(service, order);
  return order;
}

/** One more of a dish that nobody has begun to cook. A discount, or a guest's part, was agreed without it. */
function joinEqual(state: State, order: Order, line: OrderItem) {
  // Adjustments and splits point at a line by its id, so growing such a line would change what was
  // agreed on.
  const isAgreed = ({ id }: OrderItem) =>
    order.adjustments.some(({ orderItemId }) => orderItemId === id) ||
    liveSplitsOf(state, order).some(({ itemIds }) => itemIds.includes(id));
  // The added line is already in `order.items`, so it has to be kept from matching itself.
  const same = order.items.find(
    (one) =>
      one.id !== line.id &&
      !isAgreed(one) &&
      statusOfLine(state, one.id) === 'PENDING' &&
      textOfThing(one) === textOfThing(line),
  );
  // Without a match the added line stays as a line of its own.
  if (!same) return;
  // One dish at 8900.00 and two more at 17800.00 become three at 26700.00. The older line survives
  // with its id, and the added one is dropped from the order below.
  same.quantity += line.quantity;
  same.lineTotal = new Decimal(same.lineTotal).plus(line.lineTotal).toFixed(2);
  same.depositTotal = new Decimal(same.depositTotal).plus(line.depositTotal).toFixed(2);
  order.items = order.items.filter(({ id }) => id !== line.id);
}

/**
 * Two lines are equal when this text is equal. The order of the options counts: the same two
 * options chosen the other way round give a different text, and the lines stay apart.
 */
const textOfThing = (line: OrderItem) =>
  JSON.stringify([
    line.variantId,
    line.unitPrice,
    line.measureQuantity,
    line.components,
    wishesOf(line),
    line.options.map(({ modifierOptionId, quantity }) => [modifierOptionId, quantity]),
  ]);

/** Makes a sale of what a device sent, once for each `offlineId`. */
export function placeOrder(
  service: Service,
  actor: Actor,
  body: NewOrder,
  status: OrderStatus = 'PENDING',
): Order {
  need(actor, PERMISSIONS.POS_CREATE_ORDER);
  const { judgesRepeatedOrders } = service.settings;
  // Without this setting a repeated sale is refused before anything else is looked at. With it,
  // the question waits until the other checks have passed, so a repeated sale that also fails one
  // of them gets that refusal instead.
  if (!judgesRepeatedOrders) refuseRepeated(service, actor, body.offlineId);
  // The branch comes from the till that is open; every check below and the order itself use its
  // `locationId`.
  const till = openTill(service, actor, body.sessionId);
  refuseForeignTill(service, actor, till);
  refuseOffShift(service, actor, till.locationId);
  checkPeople(service, actor, body);
  checkTable(service, body, till.locationId);
  refuseUnsold(service, till.locationId, body.items);
  refuseOffMenu(service, till.locationId, body.items);

  // Decided after the checks on people, table and menu, so a round for an open account has passed
  // the same ones as a new order.
  const account = accountFor(service, body);
  if (account) {
    if (judgesRepeatedOrders) refuseRepeated(service, actor, body.offlineId);
    return addTo(service, actor, account, body);
  }

  const { state, clock } = service;
  // Made ahead of the order because `priceItem` writes it into each line as `posOrderId`.
  const id = newId();
  const now = clock.iso();
  const order: Order = {
    id,
    tenantId: actor.tenant.id,
    offlineId: body.offlineId,
    orderNumber: nextOrderNumber(state, actor.tenant.id, till.locationId),
    orderName: body.orderName ?? null,
    status,
    channel: 'POS',
    diningMode: body.diningMode,
    locationId: till.locationId,
    sessionId: till.id,
    responsibleSessionId: null,
    waiterId: body.waiterId,
    tableId: null,
    customerId: body.customerId ?? null,
    loyaltyIdentifier: body.loyaltyIdentifier ?? null,
    notes: body.notes ?? null,
    deliveryAddress: body.deliveryAddress ?? null,
    deliveryFee: (body.deliveryFee ?? 0).toFixed(2),
    qrToken: status === 'AWAITING_PICKUP' ? newPickupToken() : null,
    taxModeSnapshot: taxModeOf(state, till.locationId),
    taxRate: defaultTaxRate(state, actor.tenant.id) ?? 0,
    hasCentavos: service.settings.ordersHaveCentavos,
    items: body.items.map((item) =>
      priceItem(
        service,
        actor,
        { id, diningMode: body.diningMode, locationId: till.locationId },
        item,
      ),
    ),
    adjustments: [],
    payments: [],
    awaitsReview: reviewsOrders(state, till.locationId),
    createdAt: now,
    updatedAt: now,
  };
  // Needs the priced lines, and must throw before `put`, or a sale that cannot be served would
  // stay in the books.
  refuseShortStock(service, till.locationId, order.items);
  if (judgesRepeatedOrders) refuseRepeated(service, actor, body.offlineId);
  put(state.orders, order);
  settleStock(service, order);
  // The order is stored with no table; seating it is a step of its own, taken before the view is
  // sent out.
  seatOrder(state, order, body.tableId ?? null);
  service.realtime.emit(order.tenantId, 'order:created', orderView(order));
  // Only the kitchen is told here. Unlike in `addTo`, no ticket is queued for a new order.
  tellKitchen(service, order, 'kds:order_incoming');
  return order;
}
