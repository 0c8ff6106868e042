/*
 * Reduces purchase orders to the lines that still have something to bring, then groups their
 * orders by item. The suggestion subtracts those lines from what is low, and the page lists the
 * grouped orders.
 */
import type { PurchaseOrder, PurchaseOrderStatus } from '@/domain/stock/purchases/types';
import { comingOf } from '../order/receiving';

const ENDED: ReadonlySet<PurchaseOrderStatus> = new Set(['RECEIVED', 'CANCELLED']);

/**
 * Each line keeps its order without the items, since supplier and status are needed later.
 */
export const linesOnTheirWay = (orders: readonly PurchaseOrder[]) =>
  orders
    .filter(({ status }) => !ENDED.has(status))
    .flatMap(({ items = [], ...order }) =>
      items.map((line) => ({ ...line, order, coming: comingOf(line) })),
    )
    .filter(({ coming }) => coming.greaterThan(0));

export type EarlierOrder = Pick<PurchaseOrder, 'poNumber' | 'orderDate' | 'status'>;

/** The orders that are still to bring an item, by its id. The latest comes first. */
export function ordersOnTheirWay(
  orders: readonly PurchaseOrder[],
): ReadonlyMap<string, EarlierOrder[]> {
  const found = new Map<string, EarlierOrder[]>();
  for (const { inventoryItemId, order } of linesOnTheirWay(orders)) {
    found.set(inventoryItemId, [...(found.get(inventoryItemId) ?? []), order]);
  }
  return found;
}
