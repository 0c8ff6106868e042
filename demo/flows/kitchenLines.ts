import type { KdsItem, KdsItemStatus } from '@/domain/kitchen/screens/types';
import { wishesOf } from '@/domain/orders/dishWishes';
import { newId } from '../engine/ids';
import { boardRoom, displayRoom } from '../engine/realtime';
import type { Service } from '../engine/service';
import type { KdsScreenRow } from '../records/kitchen';
import type { Order, OrderItem, OrderStatus } from '../records/sales';
import { put, rowsOf, type State } from '../state';
import { optionText } from './kitchenPapers';
import { isOnScreens } from './kitchenRules';

/** An order that was handed over or closed has left the kitchen. */
const IN_KITCHEN: readonly OrderStatus[] = [
  'PENDING',
  'PREPARING',
  'READY',
  'AWAITING_PICKUP',
  'AWAITING_DELIVERY',
];

/** With the signs that a link has to encode. */
export const newDisplayToken = (): string => `${newId()}+/=`;

/** Closes every display that was opened with the old token. */
export function renewDisplayToken({ realtime }: Service, screen: KdsScreenRow): string {
  screen.displayToken = newDisplayToken();
  realtime.refuse(displayRoom(screen.id));
  return screen.displayToken;
}

export const statusOfLine = (state: State, lineId: string): KdsItemStatus =>
  state.kitchenLines.get(lineId)?.status ?? 'PENDING';

export function setLineStatus(service: Service, lineId: string, status: KdsItemStatus): void {
  if (statusOfLine(service.state, lineId) === status) return;
  put(service.state.kitchenLines, { id: lineId, status, since: service.clock.iso() });
}

/** Without what guests have given back. */
function unitsLeft({ refunds }: State, order: Order, { id, quantity }: OrderItem): number {
  // Most orders have no refund, and there may be a year of them.
  if (order.payments.every(({ refundedAmount }) => Number(refundedAmount) === 0)) return quantity;
  return rowsOf(refunds, order.tenantId)
    .flatMap(({ items }) => items)
    .filter(({ posOrderItemId }) => posOrderItemId === id)
    .reduce((left, returned) => left - returned.quantity, quantity);
}

/** The lines of an order that a station makes. */
export const linesFor = (state: State, screen: KdsScreenRow, order: Order): OrderItem[] =>
  orderedFor(state, screen, order).filter((line) => unitsLeft(state, order, line) > 0);

function orderedFor(state: State, screen: KdsScreenRow, order: Order): OrderItem[] {
  const { filterCategoryIds: categories, filterDiningModes: modes } = screen;
  const isHere = [null, order.locationId].includes(screen.locationId);
  if (!isHere || !isOnScreens(state, order) || (modes.length && !modes.includes(order.diningMode)))
    return [];
  return order.items.filter(({ productId }) => {
    const categoryId = state.products.get(productId)?.categoryId;
    return !categories.length || categories.includes(categoryId ?? '');
  });
}

/** What the stations make of an order. The rest needs nobody to prepare it. */
export function cookedLines(state: State, order: Order): OrderItem[] {
  const screens = rowsOf(state.kdsScreens, order.tenantId).filter(
    ({ deletedAt, isActive }) => !deletedAt && isActive,
  );
  const lines = new Set(screens.flatMap((screen) => linesFor(state, screen, order)));
  return order.items.filter((line) => lines.has(line));
}

export const isBeingCooked = (state: State, order: Order): boolean =>
  cookedLines(state, order).some(({ id }) => statusOfLine(state, id) !== 'READY');

/** The oldest order first. */
export const ordersAt = (state: State, screen: KdsScreenRow): Order[] =>
  rowsOf(state.orders, screen.tenantId)
    .filter((order) => IN_KITCHEN.includes(order.status) && linesFor(state, screen, order).length)
    .sort((a, b) => a.createdAt.localeCompare(b.createdAt));

export const boardOf = (state: State, screen: KdsScreenRow): KdsItem[] =>
  ordersAt(state, screen).flatMap((order) =>
    linesFor(state, screen, order).map((line) => boardLine(state, order, line)),
  );

const boardLine = (state: State, order: Order, line: OrderItem): KdsItem => ({
  id: line.id,
  orderId: order.id,
  orderNumber: order.orderNumber,
  tableCode: (order.tableId && state.tables.get(order.tableId)?.code) || null,
  diningMode: order.diningMode,
  orderCreatedAt: order.createdAt,
  orderName: order.orderName,
  orderNotes: order.notes,
  kdsStatus: statusOfLine(state, line.id),
  quantity: unitsLeft(state, order, line),
  measureQuantity: line.measureQuantity,
  measureUnit: line.measureUnit,
  productNameSnapshot: line.productNameSnapshot,
  variantNameSnapshot: line.variantNameSnapshot,
  options: line.options.map((option) => ({
    quantity: option.quantity,
    optionNameSnapshot: optionText(option),
  })),
  components: line.components,
  ...wishesOf(line),
});

/** Tells the boards that make a part of the order, and the displays beside them. */
export function tellKitchen({ state, realtime }: Service, order: Order, event: string): void {
  for (const screen of rowsOf(state.kdsScreens, order.tenantId)) {
    if (screen.deletedAt || !orderedFor(state, screen, order).length) continue;
    realtime.emit(boardRoom(screen.id), event, { orderId: order.id });
    realtime.emit(displayRoom(screen.id), 'kds:display_changed', {});
  }
}

/** What the waiters call ready, the kitchen doesn't make any more, unless its screens go by their cooks alone. */
export function followOrder(service: Service, order: Order): void {
  if (order.status === 'READY') {
    if (service.settings.screensFollowWaiters) {
      for (const { id } of order.items) setLineStatus(service, id, 'READY');
    }
    tellKitchen(service, order, 'kds:order_ready');
  }
  if (!IN_KITCHEN.includes(order.status)) tellKitchen(service, order, 'kds:order_removed');
}
