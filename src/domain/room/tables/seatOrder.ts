import type { QueryClient } from '@tanstack/react-query';
import { showChange } from '@/core/cache/showChange';
import { isClosed } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { openOrdersQuery } from './tableQueries';

/**
 * Shows an order as the server has just told it on the account of its table. Answers whether it came to
 * a table or left one, which has another status then.
 */
export function seatOrder(client: QueryClient, order: PosOrder): boolean {
  const { queryKey } = openOrdersQuery(order.locationId);
  const known = client.getQueryData(queryKey);
  const before = known?.find(({ id }) => id === order.id);
  showChange(client, { queryKey }, (orders: PosOrder[]) => placeOrder(orders, order));
  const seat = isClosed(order.status) ? null : order.tableId;
  return !known || (before?.tableId ?? null) !== seat;
}

function placeOrder(orders: PosOrder[], order: PosOrder) {
  const known = orders.find(({ id }) => id === order.id);
  if (known && known.updatedAt > order.updatedAt) return orders;
  const others = orders.filter((one) => one !== known);
  return isClosed(order.status) ? others : [...others, order];
}
