/*
 * Serves purchase orders to the staff of a business and, through a link with a token, to the
 * supplier. Orders move from DRAFT or APPROVED to SENT, CONFIRMED and the received states, or to
 * CANCELLED. The staff routes that move an order go through step, which names the states a move
 * may start from. Sending creates the token that the public routes look up, and the supplier's
 * answer is then handled by confirmOrder. Both sides get their replies from orderView.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { PurchaseOrder } from '../records/purchases';
import { findIn, rowsOf, type State } from '../state';
import { decimalText, nameOf } from './inventoryItems';
import { confirmOrder, linesOf, openPurchaseOrder, receive } from './purchaseBook';

/**
 * Ordered and delivered quantities must be above zero: "0.5" passes and "0" does not. The
 * confirmation below uses plain decimalText and leaves this check out.
 */
const quantityText = decimalText.refine((text) => Number(text) > 0, 'must be greater than 0');

const newOrder = z.strictObject({
  supplierId: z.string(),
  expectedDate: z.iso.date().optional(),
  notes: z.string().optional(),
  items: z
    .array(
      z.strictObject({
        inventoryItemId: z.string(),
        quantityOrdered: quantityText,
        unitCost: decimalText,
        productSupplierId: z.string().optional(),
      }),
    )
    .min(1),
});
const delivery = z.strictObject({
  items: z
    .array(z.strictObject({ purchaseOrderItemId: z.string(), quantity: quantityText }))
    .min(1),
  offlineId: z.uuid().optional(),
});
const config = z.strictObject({ approvalRequired: z.boolean() });
const confirmation = z.strictObject({
  items: z
    .array(z.strictObject({ purchaseOrderItemId: z.string(), confirmedQuantity: decimalText }))
    .optional(),
});

/**
 * The total is worked out on each call from the ordered quantities, not from those confirmed or
 * received: 2 at 24.00 and 3 at 1.50 give 52.50.
 */
function orderView(state: State, order: PurchaseOrder) {
  const { tenantId, lines, receiptIds, ...fields } = order;
  const total = lines.reduce(
    (sum, { quantityOrdered, unitCost }) => sum.plus(new Decimal(quantityOrdered).times(unitCost)),
    new Decimal(0),
  );
  return {
    ...fields,
    supplierName: state.suppliers.get(order.supplierId)?.name ?? null,
    totalAmount: total.toFixed(2),
    items: lines.map(({ productSupplierId, ...line }) => {
      // The unit follows the quantity. A line bought in packs shows the supplier's purchase unit,
      // and other lines show the unit of the stock item.
      const item = state.inventoryItems.get(line.inventoryItemId);
      const pack = state.productSuppliers.get(productSupplierId ?? '');
      return {
        ...line,
        inventoryItemName: item?.name ?? null,
        unit: pack?.purchaseUnit ?? item?.unit ?? null,
      };
    }),
  };
}

type Status = PurchaseOrder['status'];

/** What the business asks of its suppliers, from the draft to the last delivery. */
export const purchaseOrders: Flow = (api, service) => {
  const orderNamed = (c: Request): PurchaseOrder => {
    const order = service.state.purchaseOrders.get(c.req.param('id') ?? '');
    return found(order?.tenantId === c.get('caller').tenant.id ? order : null, 'la orden');
  };
  const view = (order: PurchaseOrder) => orderView(service.state, order);

  /** Who may take a step, and from where. */
  const step = (c: Request, permission: PermissionKey, ...from: Status[]): PurchaseOrder => {
    // Permission comes first, then ownership, then status, so only someone who may take the step
    // on this order learns that its status has changed.
    need(c.get('caller'), permission);
    const order = orderNamed(c);
    if (from.includes(order.status)) return order;
    throw new Refusal(409, null, `La orden ${order.poNumber} ya cambió de estado.`);
  };

  api.get('/purchase-orders', (c) => {
    need(c.get('caller'), 'PURCHASE_ORDER_VIEW');
    const { status, supplierId } = c.req.query();
    // reverse works on the new array that filter returns, so the stored orders keep their
    // sequence. Paging comes after the filters, and only the rows of the page are turned into
    // views.
    const orders = rowsOf(service.state.purchaseOrders, c.get('caller').tenant.id)
      .filter((order) => !status || order.status === status)
      .filter((order) => !supplierId || order.supplierId === supplierId)
      .reverse();
    const page = pageOf(c, orders);
    return c.json({ ...page, items: page.items.map(view) });
  });

  // Stands before the route with :id, whose pattern would also match the word config.
  api.get('/purchase-orders/config', (c) => {
    need(c.get('caller'), 'PURCHASE_ORDER_VIEW');
    return c.json({ approvalRequired: c.get('caller').tenant.purchaseOrderApprovalRequired });
  });

  api.patch('/purchase-orders/config', async (c) => {
    need(c.get('caller'), 'PURCHASE_ORDER_MANAGE');
    const { approvalRequired } = await readBody(c, config);
    // This touches the setting alone. Orders that already wait as DRAFT still need their approval.
    c.get('caller').tenant.purchaseOrderApprovalRequired = approvalRequired;
    return c.json({ approvalRequired });
  });

  api.get('/purchase-orders/:id', (c) => {
    need(c.get('caller'), 'PURCHASE_ORDER_VIEW');
    return c.json(view(orderNamed(c)));
  });

  api.post('/purchase-orders', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), 'PURCHASE_ORDER_MANAGE');
    const order = await readBody(c, newOrder);
    return c.json(view(openPurchaseOrder(service, { ...order, tenantId: tenant.id })), 201);
  });

  api.patch('/purchase-orders/:id', async (c) => {
    // Editing ends once the order is sent, because from then on the supplier can see it through
    // the link.
    const order = step(c, 'PURCHASE_ORDER_MANAGE', 'DRAFT', 'APPROVED');
    const { items, ...changes } = await readBody(c, newOrder.partial());
    Object.assign(order, changes);
    // The changes are already on the order, so the lines are checked against a supplier sent in
    // the same request. linesOf builds new lines with new ids and nothing received, which loses no
    // deliveries, as none can be booked in these two states without leaving them.
    if (items) order.lines = linesOf(service.state, { ...order, items });
    return c.json(view(order));
  });

  api.post('/purchase-orders/:id/approve', (c) => {
    const order = step(c, 'PURCHASE_ORDER_APPROVE', 'DRAFT');
    order.status = 'APPROVED';
    return c.json(view(order));
  });

  api.post('/purchase-orders/:id/send', (c) => {
    // SENT is allowed as a start so that an order can be sent again. The ??= below keeps the first
    // token, and a link that was already handed out goes on working.
    const order = step(c, 'PURCHASE_ORDER_MANAGE', 'APPROVED', 'SENT');
    order.status = 'SENT';
    order.publicToken ??= newId().replaceAll('-', '');
    return c.json(view(order));
  });

  api.post('/purchase-orders/:id/receive', async (c) => {
    const permission = 'INVENTORY_RECEIVE_PURCHASE_ORDER';
    const goods = await readBody(c, delivery);
    // Checked here as well as in step, because a repeated delivery does not pass through step.
    need(c.get('caller'), permission);
    // A device may repeat a delivery whose first copy already made the order RECEIVED, and step
    // would answer that with a 409. A known offlineId skips the status check; receive then returns
    // without booking, and the reply shows the order as it stands.
    const isBooked = orderNamed(c).receiptIds.includes(goods.offlineId ?? '');
    const order = isBooked
      ? orderNamed(c)
      : step(c, permission, 'APPROVED', 'SENT', 'CONFIRMED', 'PARTIALLY_RECEIVED');
    receive(service, order, goods, nameOf(c.get('caller')));
    return c.json(view(order));
  });

  api.post('/purchase-orders/:id/cancel', (c) => {
    // Once any goods have come in, the order can no longer be cancelled.
    const order = step(c, 'PURCHASE_ORDER_MANAGE', 'DRAFT', 'APPROVED', 'SENT', 'CONFIRMED');
    order.status = 'CANCELLED';
    return c.json(view(order));
  });
};

/** What the supplier opens from the link, without an account. */
export const publicPurchaseOrders: Flow = (api, service) => {
  const orderOfLink = (c: Request): PurchaseOrder => {
    const token = c.req.param('token') ?? '';
    // The token is the only key here, with no caller to give a business. Orders that were not sent
    // have a null token, which equals no string. A cancelled order is treated as if the link did
    // not exist.
    const order = findIn(service.state.purchaseOrders, (one) => one.publicToken === token);
    return found(order?.status === 'CANCELLED' ? null : order, 'la orden');
  };

  api.get('/public/purchase-orders/:token', (c) =>
    c.json(orderView(service.state, orderOfLink(c))),
  );

  api.post('/public/purchase-orders/:token/confirm', async (c) => {
    const order = orderOfLink(c);
    // Without items the map stays empty, and confirmOrder takes each line as it was ordered.
    const { items = [] } = await readBody(c, confirmation);
    const quantities = items.map((item) => [item.purchaseOrderItemId, item.confirmedQuantity]);
    // The cast is for the type checker, which sees the inner arrays as string[] and not as pairs.
    confirmOrder(service, order, new Map(quantities as [string, string][]));
    return c.json(orderView(service.state, order));
  });
};
