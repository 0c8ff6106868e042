import type { QueryClient } from '@tanstack/react-query';
import { catchUp } from '@/core/cache/catchUp';
import { tableKeys } from '@/core/cache/queryKeys';
import { showChange } from '@/core/cache/showChange';
import { isClosed } from './orderActions';
import type { PosOrder } from './types';
import { updatedOrder } from './updatedOrder';

/** Shows an order as the server has just told it on the account of its table. */
export function seatOrder(client: QueryClient, order: PosOrder) {
  const queryKey = tableKeys.openOrders(order.locationId);
  const known = client.getQueryData<PosOrder[]>(queryKey);
  const before = known?.find(({ id }) => id === order.id)?.tableId ?? null;
  showChange(client, { queryKey }, (orders: PosOrder[]) => placeOrder(orders, order));
  const seat = isClosed(order.status) ? null : (order.tableId ?? null);
  if (known && before === seat) return;
  // Only the server knows whether a table that guests have left is free, or has to be cleaned.
  const isTold = known && before === null && order.channel === 'POS' && takeTable(client, order);
  if (!isTold) catchUp(client, tableKeys.room(order.locationId));
}

function placeOrder(orders: PosOrder[], order: PosOrder) {
  const known = orders.find(({ id }) => id === order.id);
  if (known && known.updatedAt > order.updatedAt) return orders;
  const others = orders.filter((one) => one !== known);
  return isClosed(order.status) ? others : [...others, updatedOrder(known, order)];
}

type Table = { id: string; status: string };

/** Whether the status of a table at which guests have sat down needs no look at the server. */
function takeTable(client: QueryClient, { locationId, tableId }: PosOrder) {
  const queryKey = tableKeys.room(locationId);
  const table = client.getQueryData<Table[]>(queryKey)?.find(({ id }) => id === tableId);
  if (table?.status === 'CLEANING') return false;
  showChange(client, { queryKey }, (tables: Table[]) =>
    tables.map((one) => (one.id === tableId ? { ...one, status: 'OCCUPIED' } : one)),
  );
  return true;
}
