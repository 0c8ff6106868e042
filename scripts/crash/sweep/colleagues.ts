import { newId } from '#demo/engine/ids';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { closeIfSettled, isOpen, seatOrder } from '#demo/flows/orderBook';
import { balanceOf, isReceived, isSettled } from '#demo/flows/pricing';
import { sharesOf, splitsOf } from '#demo/flows/splitBook';
import type { Order, OrderSplit, Refund, Till } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { orderAt, receive } from '#demo/seed/staff';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { Demo } from '#demo/startDemo';
import { findIn, put } from '#demo/state';
import type { Dishes } from '../cashRegister';
import type { Ask } from './desks/Desk';

/** What others do on their own devices. */

export function orderDishes(demo: Demo, dishes: Dishes, table: string | null = null): Order {
  const order = orderAt(demo, null, Object.entries(dishes));
  seatOrder(demo.state, order, table);
  return order;
}

export function splitInTwo({ state }: Demo, order: Order) {
  const parts = order.items.map(({ id }, index) => ({
    label: `Parte ${index + 1}`,
    itemIds: [id],
  }));
  const shares = sharesOf(order, parts);
  for (const [index, part] of parts.entries()) {
    const total = shares[index]?.toFixed(2) ?? '';
    const split = { ...part, id: newId(), posOrderId: order.id, total, status: 'PENDING' } as const;
    put<OrderSplit>(state.orderSplits, split);
  }
}

export function joinTables({ state }: Demo, first: string, second: string) {
  const table = state.tables.get(tableId(second));
  if (table) table.mergedIntoTableId = tableId(first);
}

/** A method that no cashier of these cases uses. */
const METHOD = 'Transferencia';

/** The guests pay at another device, or the next of them. Answers what, unless all is paid already. */
export function payElsewhere(demo: Demo, order: Order | undefined): Ask | null {
  if (!order || !isOpen(order) || balanceOf(order).isZero()) return null;
  const part = splitsOf(demo.state, order).find(({ status }) => status === 'PENDING');
  const amount = part?.total ?? balanceOf(order).toFixed(2);
  receive(demo, order, METHOD, amount);
  if (part) part.status = 'PAID';
  closeIfSettled(demo, order);
  return { from: part?.label ?? 'colleague', sum: Number(amount), method: METHOD };
}

/** The same for an order of which a part is paid. */
export function payRest(demo: Demo): Ask | null {
  const isBegun = (order: Order) =>
    isOpen(order) && !isSettled(order) && order.payments.some(isReceived);
  return payElsewhere(demo, findIn(demo.state.orders, isBegun));
}

/** Whoever has paid a part of an order gets it back in cash, and the order is closed. */
export function giveBackParts(demo: Demo) {
  const { state, clock } = demo;
  for (const order of state.orders.values()) {
    if (!isOpen(order) || isSettled(order)) continue;
    for (const payment of order.payments.filter(isReceived)) {
      const amount = String(Number(payment.amount) + Number(payment.tip));
      const reason = 'Cambió el pedido';
      const till = state.tills.get(payment.sessionId);
      if (till) bookCashMovement(demo, till, { type: 'CASH_OUT', amount, reason });
      put<Refund>(state.refunds, {
        id: newId(),
        tenantId: order.tenantId,
        posOrderId: order.id,
        paymentId: payment.id,
        sessionId: payment.sessionId,
        paymentMethodId: paymentMethodId('Efectivo'),
        amount,
        reason,
        evidenceUrls: [],
        items: [],
        offlineId: null,
        createdAt: clock.iso(),
      });
      order.status = 'REFUNDED';
    }
  }
}

export function changePrices({ state }: Demo, by: number) {
  for (const variant of state.variants.values()) {
    if (variant.sellBy === 'UNIT') variant.price = (Number(variant.price) + by).toFixed(2);
  }
}

/** The till that a cashier finds open at the branch. */
export function openTillId({ state }: Demo): string {
  const isOpen = ({ status, locationId }: Till) =>
    status === 'OPEN' && locationId === BRANCHES.center;
  return findIn(state.tills, isOpen)?.id ?? SAMPLE_TILL;
}

/** Answers the till of another cashier, who works beside this one. */
export function openSecondTill({ state }: Demo): string {
  const till = state.tills.get(SAMPLE_TILL);
  const id = 'till of a colleague';
  if (till) put(state.tills, { ...till, id, status: 'OPEN', closedAt: null });
  return id;
}
