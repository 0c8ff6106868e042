import type { PurchaseOrder, PurchaseOrderStatus } from '@/domain/stock/purchases/types';
import { comingOf } from '../order/receiving';

const ENDED: ReadonlySet<PurchaseOrderStatus> = new Set(['RECEIVED', 'CANCELLED']);

/** The numbers of the orders that are still to bring an item, by its id. The latest comes first. */
export function ordersOnTheirWay(orders: readonly PurchaseOrder[]): ReadonlyMap<string, string[]> {
  const numbers = new Map<string, string[]>();
  for (const { status, poNumber, items = [] } of orders) {
    if (ENDED.has(status)) continue;
    for (const line of items) {
      if (!comingOf(line).greaterThan(0)) continue;
      numbers.set(line.inventoryItemId, [...(numbers.get(line.inventoryItemId) ?? []), poNumber]);
    }
  }
  return numbers;
}
