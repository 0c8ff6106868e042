import type { PurchaseOrder, PurchaseOrderStatus } from '@/domain/stock/purchases/types';
import { comingOf } from '../order/receiving';

const ENDED: ReadonlySet<PurchaseOrderStatus> = new Set(['RECEIVED', 'CANCELLED']);

export const linesOnTheirWay = (orders: readonly PurchaseOrder[]) =>
  orders
    .filter(({ status }) => !ENDED.has(status))
    .flatMap(({ poNumber, supplierId, items = [] }) =>
      items.map((line) => ({ ...line, poNumber, supplierId, coming: comingOf(line) })),
    )
    .filter(({ coming }) => coming.greaterThan(0));

/** The numbers of the orders that are still to bring an item, by its id. The latest comes first. */
export function ordersOnTheirWay(orders: readonly PurchaseOrder[]): ReadonlyMap<string, string[]> {
  const numbers = new Map<string, string[]>();
  for (const { inventoryItemId, poNumber } of linesOnTheirWay(orders)) {
    numbers.set(inventoryItemId, [...(numbers.get(inventoryItemId) ?? []), poNumber]);
  }
  return numbers;
}
