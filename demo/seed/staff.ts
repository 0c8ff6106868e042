/*
 * Lets other seeds place and settle orders as the restaurant's staff would. `orderAt` sends the
 * waiter's order through `placeOrder`, `receive` adds a payment to an order, and `payInCash` does
 * that and completes it. People, catalog and tables have to be seeded before, since all are looked
 * up by name; orders and payments are booked on the sample till.
 */
import { newId } from '../engine/ids';
import { found } from '../engine/refusal';
import type { Actor, Service } from '../engine/service';
import { moveOrder } from '../flows/orderBook';
import { placeOrder } from '../flows/placeOrder';
import { balanceOf } from '../flows/pricing';
import { grantsOf } from '../flows/teamAccess';
import { PLAIN_PAYMENT } from '../records/plainPayment';
import type { Order } from '../records/sales';
import { BRANCHES, RESTAURANT } from './businesses';
import { optionId, paymentMethodId, productId } from './catalog';
import { tableId } from './floor';
import { memberId } from './people';
import { SAMPLE_TILL } from './tills';

/**
 * Prices are not given here: `orderAt` looks them up. The option names its group first, then the
 * choice within it.
 */
export type Line = [name: string, quantity: number, option?: [group: string, name: string]];

/** The waiter of the restaurant puts in an order: takeaway, or for a table. */
export function orderAt(service: Service, table: string | null, lines: Line[]): Order {
  const { state } = service;
  const member = found(state.members.get(memberId('garzon@boldo.test')), 'la garzona');
  // The flow expects somebody who acts, so the waiter's grants are worked out as for a real
  // member.
  const waiter: Actor = {
    member,
    grants: grantsOf(service, member),
    tenant: found(state.tenants.get(RESTAURANT), 'el negocio'),
    branchId: BRANCHES.center,
  };
  // A table decides two things at once: DINE_IN and the `tableId`. With null the order is TAKEAWAY
  // and the spread adds no `tableId` at all.
  return placeOrder(service, waiter, {
    sessionId: SAMPLE_TILL,
    waiterId: waiter.member.id,
    channel: 'POS',
    diningMode: table ? 'DINE_IN' : 'TAKEAWAY',
    offlineId: newId(),
    ...(table && { tableId: tableId(table) }),
    items: lines.map(([name, quantity, option]) => ({
      productId: productId(name),
      quantity,
      unitPrice: firstPrice(service, name),
      ...(option && { options: [{ modifierOptionId: optionId(...option) }] }),
    })),
  });
}

/**
 * The price of the first variant stands for the product, so a sample line cannot ask for another
 * size.
 */
function firstPrice({ state }: Service, name: string): string {
  return found(state.variants.of(productId(name))[0], name).price;
}

/**
 * Without an amount it takes the whole balance as it is at the time of the call; pass a smaller
 * one for a payment in part.
 */
export function receive(
  service: Service,
  order: Order,
  method: string,
  amount = balanceOf(order).toFixed(2),
): void {
  // Written straight onto the order, already COMPLETED. The status of the order does not change
  // here; that is left to the caller.
  order.payments.push({
    ...PLAIN_PAYMENT,
    id: newId(),
    posOrderId: order.id,
    sessionId: SAMPLE_TILL,
    offlineId: newId(),
    paymentMethodId: paymentMethodId(method),
    amount,
    status: 'COMPLETED',
    createdAt: service.clock.iso(),
  });
}

/**
 * The payment goes in first, so that the order is already paid when it moves to COMPLETED.
 */
export function payInCash(service: Service, order: Order): void {
  receive(service, order, 'Efectivo');
  moveOrder(service, order, 'COMPLETED');
}
