/*
 * Divides an order among several payers, item by item, and follows each part until it is paid or
 * cancelled. A division is checked to cover each line exactly once before sharesOf works out the
 * amounts. Parts are stored apart from the order and point to it by posOrderId, so the routes for
 * a single part find the order through it. Changes are then told through the order, and paying a
 * part may also close it.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { recordAsked } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Order, OrderSplit } from '../records/sales';
import { put } from '../state';
import { changed, closeIfSettled, isOpen, orderNamed } from './orderBook';
import { amountPaid } from './pricing';
import { liveSplitsOf, sharesOf, splitsOf } from './splitBook';

/**
 * One part would be no division, and a part without items would have nothing to pay.
 */
const division = z.strictObject({
  splits: z
    .array(z.strictObject({ label: z.string(), itemIds: z.array(z.string()).min(1) }))
    .min(2),
});

const splitView = ({ posOrderId, ...split }: OrderSplit) => split;

/**
 * The order of the checks matters. Once all ids are known to belong to the order and none repeats,
 * comparing the two lengths is enough to find a gap: 2 ids for 3 lines means one was left out.
 */
function checkItems(order: Order, itemIds: string[]): void {
  if (itemIds.some((id) => !order.items.some((item) => item.id === id))) {
    throw new Refusal(400, 'SPLIT_ITEM_NOT_IN_ORDER', 'El ítem no es de la orden.');
  }
  if (new Set(itemIds).size < itemIds.length) {
    throw new Refusal(400, 'SPLIT_ITEM_DUPLICATE', 'Un ítem está en dos partes.');
  }
  if (itemIds.length < order.items.length) {
    throw new Refusal(400, 'SPLIT_INCOMPLETE_COVERAGE', 'Faltan ítems por repartir.');
  }
}

function splitNamed(service: Service, c: Request): { split: OrderSplit; order: Order } {
  need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
  const split = found(service.state.orderSplits.get(c.req.param('id') ?? ''), 'la parte');
  // A part names no branch or business itself, so the caller's access is checked on its order.
  const order = recordAsked(c, service.state.orders.get(split.posOrderId), 'la parte');
  // Only a part still pending gets past here, so neither paying nor cancelling can happen twice.
  if (split.status === 'PAID') throw new Refusal(409, 'SPLIT_ALREADY_PAID', 'Ya está pagada.');
  if (split.status === 'CANCELLED') throw new Refusal(409, 'SPLIT_CANCELLED', 'Está cancelada.');
  return { split, order };
}

/** An order's lines are shared out to people who each pay their own part. */
export const orderSplits: Flow = (api, service) => {
  api.get('/pos-orders/:id/splits', (c) =>
    c.json(splitsOf(service.state, orderNamed(service, c)).map(splitView)),
  );

  api.post('/pos-orders/:id/splits', async (c) => {
    need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
    const order = orderNamed(service, c);
    const { splits } = await readBody(c, division);
    if (liveSplitsOf(service.state, order).length) {
      throw new Refusal(409, 'POS_ORDER_ALREADY_SPLIT', 'La orden ya está dividida.');
    }
    // Money already taken belongs to the order as a whole and to no part, so a division has to
    // come before the first payment.
    if (!isOpen(order) || amountPaid(order).greaterThan(0)) {
      throw new Refusal(409, 'POS_ORDER_NOT_SPLITTABLE', 'La orden no se puede dividir.');
    }
    checkItems(
      order,
      splits.flatMap(({ itemIds }) => itemIds),
    );
    // The shares come in the order of the parts, which is why the index pairs them below.
    const shares = sharesOf(order, splits);
    const made = splits.map((split, index) =>
      put<OrderSplit>(service.state.orderSplits, {
        ...split,
        id: newId(),
        posOrderId: order.id,
        total: (shares[index] ?? 0).toFixed(2),
        status: 'PENDING',
      }),
    );
    changed(service, order);
    return c.json(made.map(splitView), 201);
  });

  api.delete('/pos-orders/:id/splits', (c) => {
    need(c.get('caller'), PERMISSIONS.POS_CREATE_ORDER);
    const order = orderNamed(service, c);
    const splits = liveSplitsOf(service.state, order);
    // One paid part keeps the whole division in place. An order without live parts passes, and the
    // answer is 204 as well.
    if (splits.some(({ status }) => status === 'PAID')) {
      throw new Refusal(409, 'SPLIT_HAS_PAID', 'Ya se cobró una parte.');
    }
    // The parts stay stored as CANCELLED, and the order can then be divided anew.
    for (const split of splits) split.status = 'CANCELLED';
    changed(service, order);
    return c.body(null, 204);
  });

  api.post('/pos-order-splits/:id/mark-paid', (c) => {
    const { split, order } = splitNamed(service, c);
    // Must be set before closeIfSettled, which holds the order open while parts are unpaid. No
    // payment is added here: the order closes only if its own payments already settle it.
    split.status = 'PAID';
    closeIfSettled(service, order);
    return c.json(splitView(split));
  });

  api.post('/pos-order-splits/:id/cancel', (c) => {
    const { split, order } = splitNamed(service, c);
    split.status = 'CANCELLED';
    changed(service, order);
    return c.json(splitView(split));
  });
};
