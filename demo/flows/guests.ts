/*
 * Acts for the guest, who has no account here: places online orders and calls for service at a
 * table. Both functions parse their input with a strict schema whose defaults fill in what was
 * left out, then store a record and announce it. The tenant comes from the branch or table that
 * was found, as the input can't name one. An order is priced and checked against the branch's
 * rules before it is stored.
 */
import { z } from 'zod';
import { newId } from '../engine/ids';
import { found } from '../engine/refusal';
import type { Service } from '../engine/service';
import type { DiningTable, OnlineOrder, ServiceCall } from '../records/sales';
import { BRANCHES } from '../seed/businesses';
import { findIn, put, type State } from '../state';
import { refuseGuestOrder } from './branchRules';
import { acceptUnseen, onlineOrderView } from './onlineOrders';
import { priceItem } from './pricing';
import { announceCall } from './serviceCalls';
import { orderInVisit } from './tableVisits';

/** The branch has a day to answer, counted from the promised time where the guest chose one. */
const TIME_TO_ACCEPT = 86_400_000;

/**
 * Only `items` is required, and in each item only the product's name. Unknown keys are refused.
 */
export const onlineOrderBody = z.strictObject({
  items: z
    .array(
      z.strictObject({
        product: z.string(),
        quantity: z.int().min(1).default(1),
        notes: z.string().optional(),
      }),
    )
    .min(1),
  customerName: z.string().default('Francisca Tapia'),
  customerPhone: z.string().nullable().default('+56987654321'),
  channel: z.enum(['ONLINE', 'QR', 'KIOSK']).default('ONLINE'),
  diningMode: z.enum(['DINE_IN', 'TAKEAWAY', 'DELIVERY']).default('TAKEAWAY'),
  /** Where a delivery goes. */
  deliveryAddress: z.string().default('Av. Irarrázaval 2401, depto. 52, Ñuñoa'),
  /** The table's code. */
  table: z.string().optional(),
  branchId: z.string().default(BRANCHES.center),
  paymentStatus: z.enum(['UNPAID', 'PENDING', 'PAID']).default('UNPAID'),
  scheduledAt: z.string().nullable().default(null),
  notes: z.string().nullable().default(null),
});

/**
 * Only the table's code is required.
 */
export const serviceCallBody = z.strictObject({
  table: z.string(),
  branchId: z.string().default(BRANCHES.center),
  kind: z
    .enum(['CALL_WAITER', 'REQUEST_BILL', 'REQUEST_PAYMENT', 'NEED_HELP'])
    .default('CALL_WAITER'),
  /** Nobody: it rings for every attendant. */
  assignedUserId: z.string().nullable().default(null),
  escalationLevel: z.int().default(2),
  note: z.string().nullable().default(null),
});

/**
 * Searches one branch only, so the same code in another branch doesn't match.
 */
const tableWithCode = (state: State, branchId: string, code: string): DiningTable =>
  found(
    findIn(state.tables, (table) => table.locationId === branchId && table.code === code),
    `la mesa ${code}`,
  );

/** A guest orders from outside, with products named as on the menu. */
export function placeOnlineOrder(
  service: Service,
  input: z.input<typeof onlineOrderBody>,
): OnlineOrder {
  const { state, clock, realtime } = service;
  // These three are taken out of `body` because the order stores them in another form: priced
  // lines, a table id, and an address only for deliveries.
  const { items, table: code, deliveryAddress, ...body } = onlineOrderBody.parse(input);
  const tenantId = found(state.branches.get(body.branchId), 'la sucursal').tenantId;
  const tenant = found(state.tenants.get(tenantId), 'el negocio');
  const table = code ? tableWithCode(state, body.branchId, code) : null;
  // Made before the order because the short code, the pickup token and the pricing of the lines
  // all use it. An id that starts with 3f9a1c2e gives the short code 3F9A1.
  const id = newId();
  // The schema fills in an address for every order, so it is kept only for DELIVERY. `expiresAt`
  // counts from the later of now and `scheduledAt`: ordered at noon for 18:00, the order expires
  // at 18:00 the next day. A missing or unreadable time parses to NaN, becomes 0 and leaves now.
  const order: OnlineOrder = {
    ...body,
    id,
    tenantId,
    shortCode: id.slice(0, 5).toUpperCase(),
    pickupToken: id.replaceAll('-', ''),
    customerEmail: null,
    status: 'PENDING',
    paymentMethodId: null,
    paymentProofUrl: null,
    tableId: table?.id ?? null,
    deliveryAddress: body.diningMode === 'DELIVERY' ? deliveryAddress : null,
    expiresAt: new Date(
      Math.max(clock.now().getTime(), Date.parse(body.scheduledAt ?? '') || 0) + TIME_TO_ACCEPT,
    ).toISOString(),
    rejectedReason: null,
    claimedBy: null,
    convertedToPosOrderId: null,
    items: items.map(({ product: name, ...item }) => {
      // The name has to match exactly, and within this tenant.
      const product = found(
        findIn(state.products, (one) => one.tenantId === tenantId && one.name === name),
        `el producto ${name}`,
      );
      // The guest names no variant, so the first one sets the price; a product without variants
      // costs 0.
      const [first] = state.variants.of(product.id);
      return priceItem(
        service,
        { tenant },
        { id, diningMode: body.diningMode },
        {
          ...item,
          productId: product.id,
          unitPrice: first?.price ?? '0',
        },
      );
    }),
    createdAt: clock.iso(),
  };
  const view = onlineOrderView(state, order);
  // Stands before the visit, the `put` and the event, so that an order refused here leaves no
  // trace. It needs the total, which is why the view is built first.
  refuseGuestOrder(state, order, view.total);
  // Only QR orders join the visit at the table. One from another channel keeps its `tableId` and
  // nothing more.
  if (table && body.channel === 'QR') orderInVisit(state, table, order.createdAt);
  put(state.onlineOrders, order);
  // Sent before `acceptUnseen`, so listeners learn of the order before anything that step does
  // with it.
  realtime.emit(tenantId, 'online:new_order', view);
  acceptUnseen(service, order);
  return order;
}

/** A guest asks for somebody at the table. */
export function callWaiter(service: Service, input: z.input<typeof serviceCallBody>): ServiceCall {
  const { state, clock } = service;
  const { table: code, ...body } = serviceCallBody.parse(input);
  // The input's code serves only to find the table, which then gives the call its tenant and its
  // `tableId`.
  const table = tableWithCode(state, body.branchId, code);
  const call = put<ServiceCall>(state.serviceCalls, {
    ...body,
    id: newId(),
    tenantId: table.tenantId,
    tableId: table.id,
    status: 'RINGING',
    createdAt: clock.iso(),
  });
  announceCall(service, call);
  return call;
}
