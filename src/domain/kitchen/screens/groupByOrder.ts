import { isServed } from '@/domain/orders/alreadyServed';
import { offlineMarkOf, orderedAt } from '@/domain/orders/offlineMark';
import type { KdsItem, KdsOrder } from './types';

/** Each ticket stands where its order's first line stood. */
export function groupByOrder(lines: readonly KdsItem[]): KdsOrder[] {
  const orders = new Map<string, KdsOrder>();
  for (const line of lines) {
    const order = orders.get(line.orderId);
    if (!order) {
      orders.set(line.orderId, ticketOf(line));
      continue;
    }
    // What was served already says nothing of how long its guests wait for the rest.
    if (order.items.every(isServed)) order.orderCreatedAt = waitingSince(line);
    order.items.push(line);
  }
  return [...orders.values()];
}

const ticketOf = (line: KdsItem): KdsOrder => ({
  orderId: line.orderId,
  orderNumber: line.orderNumber,
  tableCode: line.tableCode,
  diningMode: line.diningMode,
  orderCreatedAt: waitingSince(line),
  orderName: line.orderName,
  orderNotes: line.orderNotes,
  items: [line],
});

/** Guests whose order waited for the network wait longer than the service knows, unless its ticket was out before. */
function waitingSince({ notes, orderCreatedAt }: KdsItem) {
  const isOwed = offlineMarkOf(notes)?.isOnPaper === false && !isServed({ notes });
  if (!isOwed) return orderCreatedAt;
  const since = Math.min(orderedAt(notes, orderCreatedAt), Date.parse(orderCreatedAt));
  return new Date(since).toISOString();
}
