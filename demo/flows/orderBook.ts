/*
 * Holds the rules for the life of an order: which status may follow which, when it closes, and
 * what happens to its table on the way. moveOrder makes the checked transitions and ends in
 * changed, which settles stock and tells the business. closeIfSettled and closeIfServed decide
 * whether an order is ready to complete and then go through moveOrder. Tables and orders are
 * shared state altered in place, so the order of steps matters: a table is freed only after its
 * order has moved or closed.
 */
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { PosOrder } from '@/domain/orders/types';
import type { Whole } from '@/domain/orders/Whole';
import { recordAsked, recordHere } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Actor, Request, Service } from '../engine/service';
import type { DiningTable, Order, OrderStatus, Till } from '../records/sales';
import { rowsOf, type State } from '../state';
import { endDelivery, wasDelivered } from './deliveries';
import { followOrder, isBeingCooked } from './kitchenLines';
import { waitsForReview } from './kitchenRules';
import { earnLoyalty, returnRedemption } from './loyaltyBook';
import { amountPaid, isBegunToPay, isSettled, lineDiscount, paidOff, totalsOf } from './pricing';
import { hasUnpaidParts } from './splitBook';
import { settleStock } from './stockBook';

/**
 * The statuses an order may move to from each one. Staying in the same status isn't a move and is
 * refused. READY can go back to PREPARING, a DELIVERED order can no longer be cancelled, and the
 * three empty lists are final.
 */
const NEXT: Record<OrderStatus, readonly OrderStatus[]> = {
  PENDING: ['PREPARING', 'COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED'],
  PREPARING: ['READY', 'COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED'],
  READY: ['PREPARING', 'DELIVERED', 'COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED'],
  DELIVERED: ['COMPLETED', 'VOIDED', 'REFUNDED'],
  AWAITING_PICKUP: ['COMPLETED', 'CANCELLED', 'REFUNDED'],
  AWAITING_DELIVERY: ['COMPLETED', 'CANCELLED', 'REFUNDED'],
  COMPLETED: ['REFUNDED'],
  CANCELLED: [],
  VOIDED: [],
  REFUNDED: [],
};
/**
 * Closed isn't the same as final: a COMPLETED order no longer holds its table but can still be
 * refunded.
 */
const CLOSED: readonly OrderStatus[] = ['COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED'];

export const isOpen = ({ status }: Order): boolean => !CLOSED.includes(status);

/** What was handed over takes no more products, nor what was paid before it is fetched. */
export const isEditable = (order: Order): boolean =>
  ['PENDING', 'PREPARING', 'READY'].includes(order.status) ||
  (order.status.startsWith('AWAITING') && amountPaid(order).isZero());

export const openOrdersAt = (state: State, tableId: string): Order[] =>
  [...state.orders.values()].filter((order) => order.tableId === tableId && isOpen(order));

/** At all that is joined to a table: it has one account. */
export function openAccountAt(state: State, tableId: string): Order[] {
  return tablesJoinedTo(state, tableId).flatMap(({ id }) => openOrdersAt(state, id));
}

export function tablesJoinedTo({ tables }: State, tableId: string): DiningTable[] {
  // With tables 2 and 3 merged into 1, asking for any of them gives mainId 1 and so all three:
  // table 1 by its own id, the others by mergedIntoTableId. A table on its own gives just itself.
  const mainId = tables.get(tableId)?.mergedIntoTableId ?? tableId;
  return [...tables.values()].filter((table) =>
    [table.id, table.mergedIntoTableId].includes(mainId),
  );
}

export function orderView(order: Order) {
  // The fields named here are internal or replaced below and don't reach the caller. New fields of
  // Order do, through the rest, unless they are added to this list.
  const {
    tenantId,
    taxRate,
    hasCentavos,
    payments,
    adjustments,
    awaitsReview,
    joinedAs,
    paidOnWeb,
    ...fields
  } = order;
  const items = order.items.map(({ isTaken, taxRate: _ownRate, ...item }) => ({
    ...item,
    discountTotal: lineDiscount(order, item).toFixed(2),
  }));
  const amounts = { ...totalsOf(order), amountPaid: paidOff(order).toFixed(2) };
  return { ...fields, items, ...amounts } satisfies Whole<Omit<PosOrder, 'paidOnWeb'>>;
}

export function orderNamed({ state }: Service, c: Request): Order {
  return recordAsked(c, state.orders.get(c.req.param('id') ?? ''), 'la orden');
}

/** Where guests can sit: a table that was deleted isn't there any more. */
export function tableAt({ tables }: State, id: string, locationId: string | null): DiningTable {
  const known = tables.get(id);
  // A deleted table is turned into null, so it is refused just like one that never existed.
  const table = found(known?.deletedAt ? null : known, 'la mesa');
  if (table.locationId === locationId) return table;
  throw new Refusal(400, 'TABLE_NOT_IN_BRANCH', 'La mesa es de otra sucursal.');
}

export function openTill(
  { state }: Service,
  actor: Actor,
  id: string,
  everywhere?: PermissionKey,
): Till {
  // The till must be within the actor's reach first, and only then does its status count.
  const till = recordHere(actor, state.tills.get(id), 'la caja', { everywhere });
  if (till.status === 'OPEN') return till;
  throw new Refusal(409, 'POS_SESSION_NOT_OPEN', 'La caja no está abierta.');
}

/**
 * Numbers run per branch. Taking the highest rather than the count keeps them from repeating:
 * after 4 and 7 comes 8, and the first order of a branch gets 1.
 */
export const nextOrderNumber = (state: State, tenantId: string, locationId: string): number =>
  1 +
  rowsOf(state.orders, tenantId)
    .filter((order) => order.locationId === locationId)
    .reduce((highest, order) => Math.max(highest, order.orderNumber), 0);

/** Joined tables are free together, once nobody there owes anything. */
function freeTable(state: State, tableId: string | null): void {
  const table = tableId ? state.tables.get(tableId) : undefined;
  // Another open order at this very table keeps it occupied.
  if (!table || openOrdersAt(state, table.id).length) return;
  // If a joined table still has an open order, only this one is freed; when the last order of the
  // group goes, all of them are.
  const isLast = openAccountAt(state, table.id).length === 0;
  for (const one of isLast ? tablesJoinedTo(state, table.id) : [table]) one.status = 'AVAILABLE';
}

export function seatOrder(state: State, order: Order, tableId: string | null): void {
  // The order must point to its new table before the old one is freed, or it would still count as
  // open there. Seating it again at the same table therefore leaves that table OCCUPIED. Null
  // takes the order off its table.
  const previous = order.tableId;
  order.tableId = tableId;
  const table = tableId ? state.tables.get(tableId) : undefined;
  if (table) table.status = 'OCCUPIED';
  freeTable(state, previous);
}

/** Tells everybody of the business, and gives the order as the caller gets it. */
export function changed(service: Service, order: Order) {
  // To be called after each alteration of an order, since the view sent out is taken from it as it
  // is now.
  order.updatedAt = service.clock.iso();
  settleStock(service, order);
  const view = orderView(order);
  service.realtime.emit(order.tenantId, 'order:updated', view);
  return view;
}

export function moveOrder(service: Service, order: Order, status: OrderStatus) {
  // Checked before the transition itself, so that the caller learns about the payments first.
  // Nothing is altered until all four checks have passed.
  if (['CANCELLED', 'VOIDED'].includes(status) && amountPaid(order).greaterThan(0)) {
    throw new Refusal(409, 'ORDER_HAS_COMPLETED_PAYMENTS', 'La orden tiene pagos.');
  }
  if (!NEXT[order.status].includes(status)) {
    throw new Refusal(
      409,
      'POS_ORDER_INVALID_TRANSITION',
      `La orden no puede pasar de ${order.status} a ${status}.`,
    );
  }
  if (status === 'COMPLETED' && !isSettled(order)) {
    throw new Refusal(409, 'ORDER_NOT_FULLY_PAID', 'La orden tiene saldo pendiente.');
  }
  if (status === 'COMPLETED' && hasUnpaidParts(service.state, order)) {
    throw new Refusal(409, 'SPLIT_NOT_FULLY_PAID', 'Faltan partes por cobrar.');
  }
  // Has to come before freeTable, which would otherwise still find this order open at its table.
  order.status = status;
  // A sale that falls through gives back what was redeemed for it. Any other move goes to
  // earnLoyalty, not just completion.
  if (['CANCELLED', 'VOIDED', 'REFUNDED'].includes(status)) returnRedemption(service, order);
  else earnLoyalty(service, order);
  if (!isOpen(order)) {
    freeTable(service.state, order.tableId);
    endDelivery(service.state, order);
  }
  followOrder(service, order);
  return changed(service, order);
}

const hasReachedGuest = (state: State, order: Order): boolean =>
  order.status === 'DELIVERED' || wasDelivered(state, order);

/** Paid or not, it is closed when its customer has it. */
function awaitsHandOver({ state, settings }: Service, order: Order): boolean {
  const { status, diningMode, channel } = order;
  // An order waiting for pickup is held in any case, before the setting for paid deliveries is
  // looked at.
  if (status === 'AWAITING_PICKUP') return true;
  if (settings.closesPaidDeliveries && completionMode(state, order) === 'AUTO_ON_PAYMENT')
    return false;
  // Deliveries rung up at the till don't count as sent out. They wait here only if their status is
  // AWAITING_DELIVERY.
  const isSentOut = diningMode === 'DELIVERY' && channel !== 'POS';
  return (status === 'AWAITING_DELIVERY' || isSentOut) && !hasReachedGuest(state, order);
}

const completionMode = ({ branches }: State, { locationId }: Order) =>
  branches.get(locationId)?.settings.posOrderCompletionMode;

/** Closes an order whose balance is paid, as the branch wants it. What guests order themselves is cooked first. */
export function closeIfSettled(service: Service, order: Order): void {
  const { state } = service;
  // Undefined for an unknown branch, which then closes orders on payment like one without a
  // special mode.
  const mode = completionMode(state, order);
  const isInKitchen = isBeingCooked(state, order) && !hasReachedGuest(state, order);
  // Under AUTO_ON_PAYMENT a paid sale of the till closes while it is still being cooked, but an
  // order from another channel waits for the kitchen.
  const waitsForKitchen = mode === 'AUTO_UNLESS_IN_KITCHEN' || order.channel !== 'POS';
  // One reason is enough to keep the order open, even when its balance is paid.
  const waits =
    mode === 'MANUAL' ||
    (isInKitchen && waitsForKitchen) ||
    waitsForReview(order) ||
    awaitsHandOver(service, order) ||
    hasUnpaidParts(state, order);
  // The order is announced either way, as moveOrder ends in changed too. Callers needn't do it
  // again.
  if (isSettled(order) && isOpen(order) && !waits) moveOrder(service, order, 'COMPLETED');
  else changed(service, order);
}

/** A sale of the till ends in the kitchen, and so does a table's. Whoever comes for an order has it last. */
function isServed(state: State, order: Order): boolean {
  if (hasReachedGuest(state, order)) return true;
  if (order.channel === 'POS') return !isBeingCooked(state, order);
  return order.tableId !== null && order.status === 'READY';
}

/** What was paid first is closed by its last step. */
export function closeIfServed(service: Service, order: Order): void {
  // An order without any payment is left alone here, with no event. The others still have to pass
  // closeIfSettled, so a part payment doesn't close them.
  if (isBegunToPay(order) && isOpen(order) && isServed(service.state, order))
    closeIfSettled(service, order);
}
