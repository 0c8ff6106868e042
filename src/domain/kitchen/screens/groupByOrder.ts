import type { KdsItem, KdsOrder } from './types';

/** Each ticket stands where its order's first line stood. */
export function groupByOrder(lines: readonly KdsItem[]): KdsOrder[] {
  const orders = new Map<string, KdsOrder>();
  for (const line of lines) {
    const order = orders.get(line.orderId);
    if (order) order.items.push(line);
    else orders.set(line.orderId, ticketOf(line));
  }
  return [...orders.values()];
}

const ticketOf = (line: KdsItem): KdsOrder => ({
  orderId: line.orderId,
  orderNumber: line.orderNumber,
  tableCode: line.tableCode,
  diningMode: line.diningMode,
  orderCreatedAt: line.orderCreatedAt,
  orderName: line.orderName,
  orderNotes: line.orderNotes,
  items: [line],
});
